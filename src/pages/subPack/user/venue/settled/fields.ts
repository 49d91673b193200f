/*
 * Turns a stored venue into a form and the form into a request, and checks it in between. `venue`
 * bundles these steps for the shared provider application, which gets its loading, rules, files
 * and sending from here. Opening hours travel as one text: `readHours` takes it apart,
 * `writeHours` joins it again and `hoursText` makes the line to be read.
 */
import type { StoredVenue, VenueFields, VenueOptions, VenueRequest } from '@contract'
import type { Rule } from '@/components/forms/rules'
import type { UploadListItem } from '@/components/media/uploads'
import type { ProviderRole } from '@/components/providers/useApplication'
import { $http } from '@/common/api/api'
import { listOf } from '@/common/tool/data'
import { phoneValidate } from '@/common/validators'
import { storedEntry } from '@/components/media/uploads'

/**
 * Serves twice: as the empty values of a new form, and as the list of names that `formOf` copies
 * from a stored venue.
 */
const texts = { name: '', tel: '', address_str: '', lat: '', lng: '' } satisfies Partial<VenueFields>

/** On which days a venue is open, by name, and when. All day, its times rest. */
export interface Hours { days: string[], allDay: boolean, from: string, to: string }

export type VenueForm = typeof texts & { cover: UploadListItem[], type: string[], hours: Hours, images: UploadListItem[], videos: UploadListItem[] }

/**
 * A function, so that each form gets arrays of its own and nothing written in one shows up in
 * another.
 */
const emptyForm = (): VenueForm => ({ ...texts, cover: [], type: [], hours: { days: [], allDay: false, from: '', to: '' }, images: [], videos: [] })

const ALL_DAY = '全天'
/**
 * The filter matters for '': splitting it gives one empty string, which would count as a chosen
 * entry.
 */
const split = (text = '') => text.split(',').filter(Boolean)

/** "周一,周二+09:00-22:00", or with the words for all day behind the "+". */
export function readHours(text = ''): Hours {
  // Without a "+" everything is taken as days, and the times stay empty.
  const [days, times = ''] = text.split('+')
  const allDay = times === ALL_DAY
  // "09:00-22:00" gives both times; "09:00" alone gives `from` and leaves `to` empty.
  const [from = '', to = ''] = allDay ? [] : times.split('-')
  return { days: split(days), allDay, from, to }
}

/**
 * Days keep the order they were chosen in. Empty hours become "+-", which reads back as empty.
 */
export const writeHours = ({ days, allDay, from, to }: Hours, words: string) => `${days.join()}+${allDay ? words : `${from}-${to}`}`

/** What its line says, '' while nothing is set. */
export function hoursText({ days, allDay, from, to }: Hours, week: string[]) {
  const times = allDay ? ALL_DAY : [from, to].filter(Boolean).join(' ')
  // Going through the week puts the days in its order; a day that `week` doesn't name is left out.
  return [week.filter(day => days.includes(day)).join(), times].filter(Boolean).join(' ')
}

function rulesOf({ name, type, cover, address_str, tel, images, videos, hours }: VenueForm): Rule[] {
  // The number has two rules below: the first asks for one at all, the second gives the
  // validator's own message.
  const { is, msg } = phoneValidate(tel)
  return [
    ['name', name, '请先完善场馆名称'],
    ['type', type.length, '请先选择场馆类型'],
    ['cover', cover.length, '请先完善头像（封面图片）'],
    ['place', address_str, '请先选择所在位置'],
    ['tel', tel, '请先完善联系电话'],
    ['tel', is, msg],
    ['media', images.length + videos.length, '轮播图片/视频中图片或视频至少完善一项'],
    ['hours', hours.allDay || (hours.days.length && hours.from && hours.to), '请完善营业时间'],
  ]
}

/**
 * The address depends on the state of the application: a first one, a change or another try each
 * have their own.
 */
const paths = { not_settleIn: '/home/venue-settlement', 1: '/home/venue-info-modify', 2: '/home/venue-information-again' } as const

export const venue: ProviderRole<StoredVenue, VenueOptions, VenueForm, Omit<VenueRequest, 'city'>> = {
  status: 'audit_status_venue',
  load: () => $http.get('/home/venue-information', {}),
  options: () => $http.get('/home/venue-settlement-param', {}),
  emptyForm,
  // Missing texts become '' and numbers become strings, so the fields hold strings only.
  formOf: stored => ({
    ...Object.fromEntries(Object.keys(texts).map(name => [name, String(stored[name as keyof typeof texts] ?? '')])) as typeof texts,
    cover: stored.cover ? [storedEntry(stored.cover)] : [],
    type: split(stored.type),
    hours: readHours(stored.business_hours),
    images: listOf(stored.rotation_display_img_arr).map(storedEntry),
    videos: listOf(stored.rotation_display_video_arr).map(storedEntry),
  }),
  rulesOf,
  // The same lists that `bodyOf` reads its addresses from: a new kind of file has to be added to
  // both.
  filesOf: ({ cover, images, videos }) => [cover, images, videos],
  // What remains in `told` are the plain texts. The words for all day come from the options, while
  // `readHours` knows only `ALL_DAY`; other words would be read as times.
  bodyOf: ({ cover, type, hours, images, videos, ...told }, { business_hours }) => ({
    ...told,
    cover: cover[0]?.url ?? '',
    type: type.join(),
    rotation_display_img: images.map(({ url }) => url),
    rotation_display_video: videos.map(({ url }) => url),
    business_hours: writeHours(hours, business_hours.time),
  }),
  send: (state, body) => $http.post(paths[state], body),
}
