/*
 * Checks that an activity can be written through two forms, that of the circle and that of the
 * activity itself, without either losing what only the other knows. The tests read a form, change
 * some of it, send it back and read it again through both routes. `said` is a complete, valid
 * form, which tests send whole or with single fields replaced.
 */
import { beforeEach, expect, it } from 'vitest'
import { useBackend } from './testClient'

const { call, signIn } = useBackend()

type Login = Awaited<ReturnType<typeof signIn>>
let lin: Login, jie: Login
beforeEach(async () => {
  [lin, jie] = await Promise.all([signIn(1), signIn(2)])
})

const get = async (path: string, params: Record<string, string>, login = lin) => (await call(`${path}?${new URLSearchParams(params)}`, undefined, login)).data
/**
 * Code '0' asks for the record as the form shows it for editing; `path` chooses which of the two
 * forms.
 */
const read = async (id: string, path = '/lug-activity/operate') => (await get(path, { code: '0', id, circle_type: '' })).details
const newest = async () => (await get('/circle/circle-card-mode', { search: '1', activeTab: '1', keyword: '夜场双打', page: '1', num: '1' })).list[0].id as string

const said = { title: '夜场双打', content: '', type: '1', cover: 'a.png', arr_img: 'b.png,c.png', frequency: '0', start_time: '2030-01-01 19:30', end_time: '2030-01-01 21:30', cycle: '1', number: '8', sex: '0', deadline: '3', address: '滨江体育馆', payment_method: '4', money: '25', bonus: '5', bonus_code: '1', note: '备注' }
/**
 * Turns a record that was read into fields that can be sent. Null and undefined are dropped, since
 * they would arrive as the words "null" and "undefined"; a list such as ['b.png', 'c.png'] becomes
 * 'b.png,c.png'.
 */
const fields = (record: Record<string, unknown>) => Object.fromEntries(Object.entries(record).filter(([, value]) => value !== undefined && value !== null).map(([name, value]) => [name, String(value)]))

it('an activity of a circle is edited in both forms and loses nothing', async () => {
  await call('/circle/release', { code: '1', label: '1', room_id: '201', title: '夜场双打', content: '来就打', cover: 'a.png,b.mp4', type_str: '双打,新手', channel: '2', frequency: '4', number: '2', sex: '0', payment_method: '4', money: '25', SignUrl: '' }, lin)
  const id = await newest()
  // Kept so that its field names can be compared after the edit through the other form.
  const circle = await read(id, '/circle/release')

  const own = await read(id)
  // Later spreads win: `said` replaces what was read, then the cover is put back, as the single
  // 'a.png' of `said` would drop the film.
  expect((await call('/lug-activity/operate', { ...fields(own), ...said, content: '来就打', cover: own.cover.join(','), code: '2', id }, lin)).msg).toBe('修改成功')
  const edited = await read(id, '/circle/release')
  // `said` contains neither `type_str` nor `channel`, so both must have survived the edit.
  expect(edited).toMatchObject({ label_id: '1', type_str: '双打,新手', channel: '2', cover: ['a.png', 'b.mp4'], frequency: '0', address: '滨江体育馆' })
  expect(Object.keys(edited)).toEqual(expect.arrayContaining(Object.keys(circle)))

  // Now the other way round: the edit goes through the circle's form, and the activity's form must
  // still show its pictures, bonus and note.
  await call('/circle/release', { ...fields(edited), cover: edited.cover.join(','), title: '夜场混双', code: '2', room_id: '201', label: '1', SignUrl: '' }, lin)
  expect(await read(id)).toMatchObject({ ...said, title: '夜场混双', content: '来就打', cover: ['a.png', 'b.mp4'], arr_img: ['b.png', 'c.png'] })
  expect((await get('/lug-activity/details', { id })).details.room_id).toBe('201')
})

it('a new one stands in no circle; only its organiser changes it or takes it down', async () => {
  const publish = async () => (await call('/lug-activity/operate', { ...said, code: '1' }, lin)).msg
  // The same form sent twice is published once.
  expect([await publish(), await publish()]).toEqual(['发布成功', '该活动已发布，请勿重复发布'])
  const id = await newest()
  // Pictures are sent as one string and come back as a list of files; the type is sent as a number
  // and shown as a word.
  expect((await get('/lug-activity/details', { id })).details).toMatchObject({ room_id: '', type: '羽毛球', bonus: '5', file_arr: [{ code: '1', url: 'b.png' }, { code: '1', url: 'c.png' }] })
  for (const code of ['2', '3'])
    expect((await call('/lug-activity/operate', { ...said, code, id }, jie)).code).toBe(2001)
  expect((await call('/lug-activity/operate', { code: '3', id }, lin)).code).toBe(200)
  // `call` instead of `get`, because what counts is the code, not the data.
  expect((await call(`/lug-activity/details?id=${id}`, undefined, lin)).code).toBe(2001)
})

it('an idea becomes an activity', async () => {
  const { details } = await get('/lug-activity/operate', { code: '0', activity_idea_id: '1' })
  expect(details).toMatchObject({ title: '每月最后一周打友谊赛', number: '16', cover: [expect.any(String)] })
  // The form itself is valid, so the refusal can only come from the unknown idea.
  expect((await call('/lug-activity/operate', { ...said, code: '1', activity_idea_id: '99' }, lin)).msg).toBe('创意不存在或已删除')
})

// Each row spoils one field of a valid form and names the refusal it causes.
it.each([
  [{ type: '' }, '请先选择活动类型'],
  [{ bonus: '-5' }, '请正确填写奖金'],
  [{ arr_img: '' }, '请输入内容'],
])('refuses %o', async (change, words) => {
  expect((await call('/lug-activity/operate', { ...said, ...change, code: '1' }, lin)).msg).toBe(words)
})
