/*
 * Translates between the form that the app sends and the item that the world keeps. Plain texts
 * pass through by name, while lists arrive as text joined with "," or as arrays and are brought
 * into one shape. The names in texts are checked against ContentTexts by the compiler, so a new
 * text field has to be added there before this compiles. formOf and loveFormOf lead back to what
 * an author edits.
 */
import type { ContentTexts, Form, MediaEntry, ReleaseRequest, StoredLoveCard, StoredRelease } from '../../../contract'
import type { Content } from './content'
import { eventKinds } from '../../../contract'
import { only } from '../../form'

/** What is taken from a form as it stands. */
const texts = Object.keys({ title: '', content: '', frequency: '', cycle: '', start_time: '', end_time: '', deadline: '', number: '', leader: '', channel: '', address: '', province: '', city: '', area: '', lat: '', lng: '', sex: '', payment_method: '', money: '', money_code: '', consultingServicePay: '', registration_deadline: '', free_shipping: '', return_without_reason: '', expected_shipment: '', num: '', vip: '', height: '', weight: '', three_dimensional: '', shoe_size: '', introduction: '', occupation: '', annual_salary: '', hobby: '', age: '', wechat: '', tel: '', address_type: '', bold: '' } satisfies Record<keyof ContentTexts, ''>) as (keyof ContentTexts)[]

/**
 * The ending has to stand at the end of the address or right before "?": "a.MP4?x=1" is a film,
 * "a.mp4.jpg" is a picture.
 */
const isFilm = (url: string) => /\.(?:mp4|mov|avi|flv|mkv)(?:\?|$)/i.test(url)
/**
 * Splitting '' gives one empty piece, which the filter drops, so an empty field becomes an empty
 * list. Anything but a string does too.
 */
const split = (value: unknown) => typeof value === 'string' ? value.split(',').filter(Boolean) : []
/** Addresses joined with ",". */
export const filesFrom = (...joined: unknown[]) => joined.flatMap(split).map((url): MediaEntry => ({ code: isFilm(url) ? '2' : '1', url }))
const list = <T>(value: T[] | undefined) => Array.isArray(value) ? value : []

/** What the form of a circle says of an item. `formOf` is the way back. */
export function readForm(sent: Partial<Form<ReleaseRequest>>): Partial<Content> {
  // A list that the form leaves out comes back as [], not as undefined. The id, kind, circle and
  // author are not among the texts, so the caller has to supply them.
  return {
    ...only(sent, ...texts),
    tags: split(sent.type_str),
    days: split(sent.activity_day),
    files: filesFrom(sent.file, sent.cover),
    recordings: split(sent.audio_file),
    certificates: split(sent.certificate_image_list),
    specifications: list(sent.specifications),
    taskTemplate: list(sent.taskTemplate),
    massage_category: list(sent.massage_category),
    ServicePeriodMorning: list(sent.ServicePeriodMorning),
    ServicePeriodAfternoon: list(sent.ServicePeriodAfternoon),
    ServicePeriodEvening: list(sent.ServicePeriodEvening),
    appears: sent.scheduledRelease ?? '',
  }
}

/** An item as its author goes on with it. */
export function formOf(content: Content): StoredRelease {
  const { id, label_id, tags, days, files, recordings, certificates, appears, specifications, taskTemplate, massage_category, ServicePeriodMorning, ServicePeriodAfternoon, ServicePeriodEvening } = content
  // Only the addresses of files go back; filesFrom works out their code again from the ending.
  // Event kinds find them under cover, the others under file, and readForm accepts both. is_del is
  // set only while the item waits for its time.
  return {
    ...Object.fromEntries(texts.map(name => [name, content[name]])),
    id,
    label_id,
    type_str: tags.join(','),
    activity_day: days.join(','),
    [eventKinds.includes(label_id) ? 'cover' : 'file']: files.map(({ url }) => url),
    audio_file: recordings,
    file_certificate_image_list: certificates,
    specifications,
    taskTemplate,
    massage_category,
    ServicePeriodMorning,
    ServicePeriodAfternoon,
    ServicePeriodEvening,
    scheduled_release: appears,
    ...appears && { is_del: '2' },
  }
}

/** The same of a card in a love circle, whose form knows no lists. */
export function loveFormOf(content: Content): StoredLoveCard {
  const { id, label_id, type_str, scheduled_release, is_del, ...fields } = formOf(content)
  // Picking by texts drops the arrays that formOf adds. The files become one string joined with
  // ",", which filesFrom can split again.
  return { ...Object.fromEntries(texts.map(name => [name, fields[name]])), id, label_id, type_str, scheduled_release, is_del, file: content.files.map(({ url }) => url).join(',') }
}
