/*
 * Turns what the server keeps, or the assistant suggests, into the record that the form edits.
 * Each reader starts from the empty record and spreads values over it, so what comes later wins:
 * plain fields first, then those whose shape differs. On the way null becomes an empty string,
 * numbers become text, and file addresses become finished upload entries. All three readers sort
 * their files through mediaOf.
 */
import type { MediaEntry, StoredLoveCard, StoredRelease, Suggestion } from '@contract'
import type { ReleaseContent, ReleaseIdeaParams, ReleaseTasks } from './record'
import type { UploadListItem } from '@/components/media/uploads'
import { contentKind } from '@contract'
import { listOf } from '@/common/tool/data'
import { FilterText, IsBasicUrl } from '@/common/tool/media'
import { isEvent } from './kinds'
import { emptyTask } from './record'

/**
 * A suffix that is neither image nor video matches neither list, so such a file, a PDF for
 * instance, drops out of the form's media.
 */
const isOf = (kind: 'image' | 'video') => (Works: string) => FilterText('ImageToFormat', { Works }).suffix === kind

/** Files that the server keeps, as uploaders show them. */
const entries = (addresses: unknown): UploadListItem[] => listOf<string>(addresses).map(url => ({ id: '', online: 1, path: IsBasicUrl(url), url, progress: 100 }))

function mediaOf(addresses: unknown) {
  const all = listOf<string>(addresses)
  return { image_list: entries(all.filter(isOf('image'))), video_list: entries(all.filter(isOf('video'))) }
}

/**
 * Empty pieces go: '双打,,夜场' gives two tags, and null or '' gives none.
 */
const split = (text: unknown) => String(text || '').split(',').filter(Boolean)
const text = (value: unknown) => String(value ?? '')

/** What people did not set may come as null, what they chose as a number. */
function texts(record: object) {
  return Object.fromEntries(Object.entries(record).map(([name, value]) => [name, value === null || typeof value === 'number' ? text(value) : value]))
}

/** An item of a room, for its author to go on with. `itemRequest` is the way back. */
export function readItem(details: StoredRelease, empty: ReleaseIdeaParams): Pick<ReleaseContent, 'record'> & Partial<ReleaseTasks> {
  const fields = texts(details) as StoredRelease & Partial<ReleaseIdeaParams>
  const label = fields.label_id === '0' ? '' : text(fields.label_id)
  const { frequency, start_time = '', end_time = '', cycle = '', scheduled_release, massage_category, taskTemplate } = fields
  // The order of the spreads matters. For frequency '0' the two stored ends move into times, and
  // only as a pair; for '3' the stored cycle holds the hours. The fields they came from are
  // emptied, or they would also count as daily times or as a cycle. Without a label, media are
  // read as for kind '1'.
  return {
    record: {
      ...empty,
      ...fields,
      ...frequency === '0' && { times: start_time && end_time ? [start_time, end_time] : [], start_time: '', end_time: '' },
      ...frequency === '3' && { hours: cycle, cycle: '' },
      ...mediaOf(isEvent(label || '1') ? fields.cover : fields.file),
      ...feeOf(label, fields),
      label,
      id: text(fields.id),
      cover: listOf(fields.cover),
      audio_file: entries(fields.audio_file),
      certificate_image_list: entries(fields.file_certificate_image_list),
      specifications: listOf(fields.specifications),
      activity_day: split(fields.activity_day),
      // Home services have no tags, and send this field as it came.
      type_str: label === contentKind.massage ? text(fields.type_str) : split(fields.type_str).join('#'),
      ServicePeriodMorning: listOf(fields.ServicePeriodMorning),
      ServicePeriodAfternoon: listOf(fields.ServicePeriodAfternoon),
      ServicePeriodEvening: listOf(fields.ServicePeriodEvening),
      scheduledRelease: text(scheduled_release),
    },
    ...label === contentKind.task && { taskTemplate: '2', gold_task_customize: orOne(taskTemplate) },
    ...label === contentKind.massage && { massage_category: orOne(massage_category) },
  }
}

/**
 * A missing or empty list becomes one empty task, so there is something to fill in.
 */
const orOne = (tasks: unknown) => listOf<ReturnType<typeof emptyTask>>(tasks).length ? tasks as ReturnType<typeof emptyTask>[] : [emptyTask()]

function feeOf(label: string, { money, payment_method }: Partial<ReleaseIdeaParams>): Partial<ReleaseIdeaParams> {
  // '0', '0.0' and '0.00' are free; an unset fee is tested as '' and is not.
  const free = /^0(?:\.0{1,2})?$/.test(money ?? '')
  // Whose turn it is to pay is the author's choice, whatever the amount.
  if (label === contentKind.order)
    return { money: money ?? '', payment_method: payment_method === '1' || payment_method === '2' ? payment_method : money === '商议' ? '2' : '' }
  // An empty object leaves the stored fee as readItem has already spread it. A free event without
  // a payment method gets '4'.
  return free ? { money: '0', ...isEvent(label) && { payment_method: payment_method || '4' } } : {}
}

/** What the assistant has written, for somebody to go on with. */
export function readSuggestion(suggestion: Suggestion, empty: ReleaseIdeaParams): ReleaseIdeaParams {
  const { label, title, content, type_str, address, province, city, area, lat, lng, start_time, end_time, file } = suggestion
  // The full list goes into file_old, including files that mediaOf leaves out.
  const addresses = listOf<MediaEntry>(file).map(({ url }) => url)
  // With one end missing, times is empty, and checkTime then asks for the start.
  return {
    ...empty,
    ...Object.fromEntries(Object.entries({ label, title, content, type_str, address, province, city, area, lat, lng }).map(([name, value]) => [name, text(value)])),
    ...mediaOf(addresses),
    isType: 'suggestion',
    file_old: addresses.join(','),
    frequency: '0',
    times: start_time && end_time ? [start_time, end_time] : [],
    deadline: '0',
    number: '0',
    sex: '0',
    money: '0',
  }
}

/** One's own card in a love circle. `loveCardRequest` is the way back. */
export function readLoveCard({ type_list, annual_salary_list, ...card }: StoredLoveCard, empty: ReleaseIdeaParams): Pick<ReleaseContent, 'record'> {
  const fields = texts(card) as Partial<ReleaseIdeaParams> & { label_id?: string }
  // The card's own label wins; otherwise it is the id of the first type, or '' where there is
  // none.
  return {
    record: {
      ...empty,
      ...fields,
      ...mediaOf(split(card.file)),
      label: fields.label_id || text(listOf<{ id: string }>(type_list)[0]?.id),
      isType: 'iconLove',
      type_str: split(fields.type_str).join('#'),
      scheduledRelease: text(fields.scheduled_release),
    },
  }
}
