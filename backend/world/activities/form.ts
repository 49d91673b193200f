import type { ActivityRequest, ActivityTexts, Form, StoredActivity } from '../../../contract'
import type { ideas } from '../circles/ideas'
import type { Content } from '../content/content'
import { toCents } from '../../../contract/money'
import { only } from '../../form'
import { filesFrom } from '../content/form'
import { typeName } from './types'

/** What is taken from the form as it stands. */
const texts = Object.keys({ title: '', content: '', type: '', province: '', city: '', area: '', address: '', lat: '', lng: '', number: '', sex: '', deadline: '', frequency: '', cycle: '', start_time: '', end_time: '', payment_method: '', money: '', money_code: '', per_capita_consumption: '', bonus: '', bonus_code: '', note: '' } satisfies Record<keyof ActivityTexts, ''>) as (keyof ActivityTexts)[]

/** What the organiser's form says of an activity; the rest of it stays. `activityFormOf` is the way back. */
export function readActivity(sent: Partial<Form<ActivityRequest>>): Partial<Content> {
  return {
    ...only(sent, ...texts),
    ...typeof sent.activity_day === 'string' && { days: sent.activity_day.split(',').filter(Boolean) },
    files: filesFrom(sent.cover),
    illustrations: filesFrom(sent.arr_img),
  }
}

export function activityFormOf(activity: Content): StoredActivity {
  const { files, illustrations = [], days } = activity
  return {
    ...Object.fromEntries(texts.map(name => [name, activity[name]])),
    cover: files.map(({ url }) => url),
    arr_img: illustrations.map(({ url }) => url),
    activity_day: days.join(','),
  }
}

/** What an outing that somebody has proposed says of the activity that it becomes, which knows no emoji of ours. */
export function formOfIdea({ id, room_id, user_id, cover, content = '', ...said }: typeof ideas[number]): StoredActivity {
  return { ...said, content: content.replace(/face\[[^\]]+\]/g, ''), cover: [cover] }
}

/** What is wrong with it besides what all forms look at, or ''. */
export function activityFault({ type, bonus, bonus_code }: Content): string {
  if (!typeName(type))
    return '请先选择活动类型'
  if (bonus && !(toCents(bonus) >= 0))
    return '请正确填写奖金'
  return bonus && !bonus_code ? '请先选择奖励范围' : ''
}
