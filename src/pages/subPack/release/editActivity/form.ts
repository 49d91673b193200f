import type { ActivityRequest, ActivityTexts, StoredActivity } from '@contract'
import type { UploadListItem } from '@/components/media/uploads'
import { listOf } from '@/common/tool/data'
import { isFilm, stillOf } from '@/common/tool/media'
import { joinedUrls, storedEntry } from '@/components/media/uploads'

export interface ActivityForm extends ActivityTexts {
  cover: UploadListItem[]
  arr_img: UploadListItem[]
  /** A single activity: start and end, "yyyy-MM-dd hh:mm". */
  times: string[]
  activity_day: string[]
}

export type ActivityPlace = Pick<ActivityTexts, 'province' | 'city' | 'area' | 'address' | 'lat' | 'lng'>

const nothing: ActivityTexts = {
  title: '',
  content: '',
  type: '',
  province: '',
  city: '',
  area: '',
  address: '',
  lat: '',
  lng: '',
  number: '',
  sex: '0',
  deadline: '',
  frequency: '0',
  cycle: '1',
  start_time: '',
  end_time: '',
  payment_method: '',
  money: '',
  money_code: '',
  per_capita_consumption: '',
  bonus: '',
  bonus_code: '',
  note: '',
}

export const newActivity = (place: ActivityPlace): ActivityForm => ({ ...nothing, ...place, cover: [], arr_img: [], times: [], activity_day: [] })

/** The uploader knows pictures only. */
const coverEntry = (url: string) => isFilm(url) ? { ...storedEntry(url), path: stillOf(url) } : storedEntry(url)

/** An activity for its organiser to go on with. `activityRequest` is the way back. */
export function readActivity({ cover, arr_img, activity_day, ...stored }: StoredActivity): ActivityForm {
  const said = Object.fromEntries(Object.entries(nothing).map(([name, empty]) => [name, String(stored[name as keyof ActivityTexts] ?? '') || empty])) as unknown as ActivityTexts
  const { frequency, start_time, end_time } = said
  return {
    ...said,
    // Circles know more rhythms than this form; one of them keeps hours in `cycle`.
    ...frequency !== '1' && { frequency: '0', start_time: '', end_time: '' },
    ...frequency === '3' && { cycle: '1' },
    times: frequency === '0' ? [start_time, end_time].filter(Boolean) : [],
    activity_day: (activity_day || '').split(',').filter(Boolean),
    cover: listOf(cover).map(coverEntry),
    arr_img: listOf(arr_img).map(storedEntry),
  }
}

/** Per person, where everybody pays for themselves. */
export const isShared = ({ payment_method }: Pick<ActivityForm, 'payment_method'>) => ['1', '3'].includes(payment_method)

/** What the server gets of it. `readActivity` is the way back. */
export function activityRequest({ times, activity_day, cover, arr_img, ...form }: ActivityForm, { id, activity_idea_id }: Partial<Pick<ActivityRequest, 'id' | 'activity_idea_id'>>): ActivityRequest {
  return {
    ...form,
    ...form.frequency === '1' ? { activity_day: activity_day.join(',') } : { start_time: times[0]!, end_time: times.at(-1)! },
    money: form.payment_method === '4' && Number(form.money) > 0 ? form.money : '0',
    per_capita_consumption: isShared(form) ? form.per_capita_consumption : '0',
    cover: joinedUrls(cover),
    arr_img: joinedUrls(arr_img),
    ...id ? { code: '2', id } : { code: '1' },
    ...activity_idea_id && { activity_idea_id },
  }
}
