import type { ReleaseRequest } from '@contract'
import type { ReleaseContent, ReleaseIdeaParams } from './record'
import { deepCopy } from '@/common/tool/data'
import { joinedUrls } from '@/components/media/uploads'
import { isSuggestion, kindOf, tagsOf } from './kinds'

/** Fields that a love card does not have. */
const notOfPeople = 'cover address_type address area bold content cycle deadline end_time frequency isType label lat lng money_code money num number payment_method province registration_deadline start_time title activity_day creation_time user_id message_id vip type_list annual_salary_list'.split(' ')

interface Target { room_id: string, SignUrl: string }

/** What the server gets of a room's item. `readItem` is the way back. */
export function itemRequest(content: ReleaseContent, { room_id, SignUrl }: Target): ReleaseRequest {
  const { record } = content
  const { media = 'file', drops = [], sends } = kindOf(record)
  return without(drops, {
    ...sent(record),
    [media]: joinedUrls([...record.image_list, ...record.video_list]),
    type_str: tagsOf(record.type_str).join(','),
    activity_day: record.activity_day.join(','),
    audio_file: joinedUrls(record.audio_file),
    ...sends?.(content),
    ...record.frequency === '3' && { cycle: record.hours },
    ...isSuggestion(record) && { isType: undefined },
    code: record.id ? '2' : '1',
    room_id,
    SignUrl,
    oss: '1',
  })
}

/** What the server gets of a love card. `readLoveCard` is the way back. */
export function loveCardRequest({ record }: ReleaseContent, { room_id, SignUrl }: Target): ReleaseRequest {
  return without(notOfPeople, {
    ...sent(record),
    file: joinedUrls([...record.image_list, ...record.video_list]),
    type_str: tagsOf(record.type_str).join(','),
    code: record.id ? '2' : '1',
    room_id,
    SignUrl,
    oss: '1',
  })
}

/** The record without what only the form needs. */
const sent = (record: ReleaseIdeaParams) => without(['tried', 'type', 'hours', 'arr_img', 'image_list', 'video_list'], record)

/** A copy: people may write on while it is under way. */
function without<T extends object>(names: string[], record: T): T {
  return deepCopy(Object.fromEntries(Object.entries(record).filter(([name]) => !names.includes(name))) as T)
}
