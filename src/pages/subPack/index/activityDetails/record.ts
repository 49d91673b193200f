import type { ActivityDetails, Cover } from '@contract'
import type { Shown } from '@/store/modules/things'
import { listOf } from '@/common/tool/data'
import { FilterText } from '@/common/tool/media'
import { useThingsStore } from '@/store/modules/things'

/** Films are known by their names. */
const isFilm = (Works: string) => FilterText('ImageToFormat', { Works }).suffix === 'video'

/** An activity as `content-frame` shows it, with all that the server has said of it as `activity`. */
export function framed(activity: ActivityDetails) {
  const { details, user_info, room_info } = activity
  return {
    ...details,
    type_str: '',
    file_arr: listOf<string>(details.cover).map((url): Cover => ({ code: isFilm(url) ? '2' : '1', url })),
    /** Pictures that belong to its text. */
    illustrations: listOf(details.file_arr),
    author_info: useThingsStore().person({ ...user_info, follow: user_info.collect }),
    room_info,
    activity: { ...activity, participants: listOf(activity.participants), selected: listOf(activity.selected), invite_list: listOf(activity.invite_list) },
  }
}
export type FramedActivity = Shown<ReturnType<typeof framed>>

const words: Record<string, string> = { 2: '团购', 3: '约课' }
/** What its page calls it, by the kind that it was opened with. */
export const wordFor = (code = '') => words[code] ?? '活动'
