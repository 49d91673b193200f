/*
 * Describes the coach's application to the code that all provider roles share: how to load it,
 * check it and send it. Stored data goes through formOf into a form of texts and lists, and bodyOf
 * turns that form back into what the server takes. The state of the application decides which
 * address receives it.
 */
import type { CoachFields, CoachOptions, CoachRequest, StoredCoach } from '@contract'
import type { Rule } from '@/components/forms/rules'
import type { UploadListItem } from '@/components/media/uploads'
import type { ProviderRole } from '@/components/providers/useApplication'
import { hasTimeForLesson } from '@contract'
import { $http } from '@/common/api/api'
import { listOf } from '@/common/tool/data'
import { phoneValidate } from '@/common/validators'
import { storedEntry } from '@/components/media/uploads'

/**
 * The keys also tell formOf which stored fields to copy, so a text field added here is read and
 * sent without further code.
 */
const texts = {
  name: '',
  sex: '',
  age: '',
  height: '',
  weight: '',
  address_str: '',
  lat: '',
  lng: '',
  tel: '',
  type: '',
  teaching_years: '',
  price: '',
  day_start_time: '',
  day_end_time: '',
  details_written_words: '',
} satisfies Partial<CoachFields>

/** The cover is a list of at most one, `label` holds specialities and `week_time` days by id. */
export type CoachForm = typeof texts & { cover: UploadListItem[], label: string[], qualifications: UploadListItem[], week_time: string[] }

/**
 * The lists are made anew on each call, so two forms never share one.
 */
const emptyForm = (): CoachForm => ({ ...texts, cover: [], label: [], qualifications: [], week_time: [] })

/**
 * An empty phone number has a message of its own ahead of the one for a wrong number. The price
 * has to be above 0; empty text counts as 0 and other words as NaN, and both fail.
 */
function rulesOf(form: CoachForm): Rule[] {
  const { is, msg } = phoneValidate(form.tel)
  return [
    ['cover', form.cover.length, '请先完善头像（封面图片）'],
    ['name', form.name, '请先完善昵称'],
    ['sex', form.sex, '请先选择性别'],
    ['age', form.age, '请先选择生日'],
    ['height', form.height, '请先输入身高'],
    ['weight', form.weight, '请先输入体重'],
    ['place', form.address_str, '请先选择所在位置'],
    ['tel', form.tel, '请先完善联系电话'],
    ['tel', is, msg],
    ['type', form.type, '请先选择教练类型'],
    ['label', form.label.length, '请先选择擅长'],
    ['teaching_years', form.teaching_years, '请先选择入行时间'],
    ['qualifications', form.qualifications.length, '请先上传教练证书'],
    ['week_time', form.week_time.length, '请先选择周教学时间'],
    ['day_time', form.day_start_time && form.day_end_time, '请先选择日时间'],
    ['day_time', hasTimeForLesson(form), '每天至少要有30分钟的教学时间'],
    ['price', Number(form.price) > 0, '请输入课时费用'],
  ]
}

/**
 * The keys are the states that `send` can be given; the numeric ones are matched by '1' and '2'
 * just as well.
 */
const paths = { not_settleIn: '/home/coaches-stationed', 1: '/home/coach-info-modify', 2: '/home/coach-information-again' } as const

export const coach: ProviderRole<StoredCoach, CoachOptions, CoachForm, Omit<CoachRequest, 'city'>> = {
  status: 'audit_status_coach',
  load: () => $http.get('/home/coach-information', {}),
  options: () => $http.get('/home/coaches-stationed-param', {}),
  emptyForm,
  // Null and undefined become '', while a stored 0 stays '0'. Splitting an empty `week_time` gives
  // [''], which the filter drops, so no day is chosen rather than a nameless one.
  formOf: stored => ({
    ...Object.fromEntries(Object.keys(texts).map(name => [name, String(stored[name as keyof typeof texts] ?? '')])) as typeof texts,
    cover: stored.cover ? [storedEntry(stored.cover)] : [],
    label: listOf(stored.label).map(String),
    qualifications: listOf(stored.qualifications).map(storedEntry),
    week_time: (stored.week_time || '').split(',').filter(Boolean),
  }),
  rulesOf,
  filesOf: ({ cover, qualifications }) => [cover, qualifications],
  // Days ['1', '3'] go out as '1,3' and labels likewise, but the qualifications stay a list of
  // addresses. Without a cover its field is ''.
  bodyOf: ({ cover, label, qualifications, week_time, ...told }) => ({
    ...told,
    cover: cover[0]?.url ?? '',
    label: label.join(),
    qualifications: qualifications.map(({ url }) => url),
    week_time: week_time.join(),
  }),
  send: (state, body) => $http.post(paths[state], body),
}
