/*
 * Checks what leaders of a circle can do: read its figures, have content published again, set how
 * earnings are split, and what others send in to become leaders. Each test acts through the routes
 * as an owner and an ordinary member of circle 201, then compares answers or looks straight into
 * messages and ledger. Since the data is not empty at the start, much is measured as a difference
 * between before and after.
 */
import type { CircleStats, ShareEntry } from '../contract'
import { beforeEach, expect, it, vi } from 'vitest'
import { useBackend } from './testClient'
import { messages } from './world/chat/chats'
import { shareOut } from './world/circles/shares'
import { contents } from './world/content/contents'
import { book, earnedBy } from './world/money/ledger'

const { call, signIn } = useBackend()

/**
 * A number, as `toBe` is strict and these routes do not answer with a string.
 */
const REFUSED = 2001

let owner: { auth: string }
let member: { auth: string }
beforeEach(async () => {
  [owner, member] = await Promise.all([signIn(1), signIn(8)])
})

/**
 * The local date some days ago, as 2024-03-01. `setDate` takes values below 1 and goes back into
 * the month before: on 2 March, `day(3)` sets -1, the last day but one of February.
 */
function day(before = 0) {
  const date = new Date()
  date.setDate(date.getDate() - before)
  return [date.getFullYear(), date.getMonth() + 1, date.getDate()].map(part => String(part).padStart(2, '0')).join('-')
}

async function figures(from: string, to: string, login = owner): Promise<CircleStats[]> {
  return (await call(`/home/circle-data?start_time=${from}&end_time=${to}&tab=1&page=1&num=10`, undefined, login)).data.list
}

it('counts what happens in a circle, for any days and for those who lead it', async () => {
  // Read before anything happens, so that the messages and likes of the initial data do not matter
  // below.
  const [before] = await figures(day(), day())
  await call('/live-chat/room-chat', { receiver_id: '201', message: '今晚见', status: '0' }, member)
  const { id, label_id } = contents.find(({ room_id }) => room_id === '201')!
  await call('/circle-love/collection', { id, room_id: '201', label_id }, member)
  // The ledger counts in hundredths: 1250 is shown as 12.50.
  book({ user_id: '1001', account: 'circle', amount: 1250, title: '圈子成员付费', circle: '201' })
  const [after] = await figures(day(), day())
  expect(after).toMatchObject({ id: '201', name: '周三羽毛球夜场', master: '小林', income: '12.50', messages: Number(before!.messages) + 1, likes: Number(before!.likes) + 1 })

  // Whatever way a time is cut, its parts add up.
  const keys = ['newUsers', 'messages', 'posts', 'views', 'comments', 'likes'] as const
  // Both ends count, so from `day(6)` to today are the same seven days that are fetched singly
  // below.
  const [week] = await figures(day(6), day())
  const days = await Promise.all(Array.from({ length: 7 }, (_, index) => figures(day(index), day(index))))
  for (const key of keys)
    expect(days.reduce((sum, [circle]) => sum + Number(circle![key]), 0), key).toBe(Number(week![key]))

  // Who leads no circle gets an empty list and no refusal; a date that cannot be read is refused.
  expect(await figures(day(), day(), await signIn(14))).toEqual([])
  expect((await call(`/home/circle-data?start_time=${day()}&end_time=gestern&tab=1&page=1&num=10`, undefined, owner)).code).toBe(REFUSED)
})

it('publishes what the leaders chose again, the oldest first, one at a time', async () => {
  const list = async (kind: string) => (await call(`/circle/content-cycle?get=1&content_cycle=${kind}&page=1&num=100&label_id=&room_id=201&cycle_time=`, undefined, member)).data
  // The list has the newest first and is saved in that order, while publishing has to begin with
  // the older one.
  const [newest, older] = (await list('0')).list
  const save = (fields: object, login = owner) => call('/circle/content-cycle', {
    'content_cycle': '0',
    'cycle_time': '3',
    'room_id': '201',
    'value[0][id]': newest.id,
    'value[0][label_id]': newest.label_id,
    'value[1][id]': older.id,
    'value[1][label_id]': older.label_id,
    ...fields,
  }, login)
  expect((await save({}, member)).code).toBe(REFUSED)
  for (const cycle_time of ['2', '', 'x'])
    expect((await save({ cycle_time })).code).toBe(REFUSED)

  // Faked before saving, so that the timer set by the save obeys the test. Only these three are
  // replaced; the request itself still needs the rest to run.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
  try {
    const saved = save({})
    await vi.waitFor(async () => expect((await saved).code).toBe(200))
    const cards = () => messages.filter(({ status }) => status === '21').map(({ message }) => message)
    const before = cards().length
    // One minute short of the three hours nothing may appear. Nine hours more make 11:59, which
    // covers 3, 6 and 9 hours but not 12: three cards, starting over with the older one after both
    // had their turn.
    vi.advanceTimersByTime(3 * 3_600_000 - 60_000)
    expect(cards()).toHaveLength(before)
    vi.advanceTimersByTime(9 * 3_600_000)
    expect(cards().slice(before)).toEqual([older.title, newest.title, older.title])
  }
  finally {
    // Has to happen even after a failure, or the tests that follow would run on a stopped clock.
    vi.useRealTimers()
  }
  expect((await list('1')).cycle_time).toBe('3')
  // The ids sent with kind 1 are the newest one and '0'; what stays in that list is the older one.
  await save({ 'content_cycle': '1', 'value[1][id]': '0' })
  expect((await list('1')).list.map(({ id }: { id: string }) => id)).toEqual([older.id])
})

it('splits what members earn as the owner says, and never more than there is', async () => {
  const shares = async (): Promise<ShareEntry[]> => (await call('/circle/sharing-ration?room_id=201', undefined, owner)).data.list
  const form = (entries: ShareEntry[]) => Object.fromEntries(entries.flatMap((entry, index) => Object.entries(entry).map(([key, value]) => [`value[${index}][${key}]`, String(value)])))
  // Reads the current shares first and sends all of them back with only the leader's part
  // replaced. A `user_id` in `more` chooses the route that sets the shares of a single member.
  const submit = (circle_leader: string, login = owner, more = {}) => shares().then(entries =>
    call(`/circle/sharing-ration-${'user_id' in more ? 'member-' : ''}submit`, { room_id: '201', ...form(entries.map(entry => ({ ...entry, circle_leader }))), ...more }, login))

  expect((await call('/circle/sharing-ration?room_id=201', undefined, member)).code).toBe(REFUSED)
  expect((await submit('10', member)).code).toBe(REFUSED)
  for (const wrong of ['-1', '51', 'x', ''])
    expect((await submit(wrong)).code).toBe(REFUSED)
  expect((await submit('10')).code).toBe(200)
  expect((await submit('0', owner, { user_id: '1004' })).data.text).toContain('%')

  const [knowledge] = await shares()
  const earned = earnedBy('201', 0, Infinity)
  // Of 999, 10 percent are 99.9, rounded down to 99. For 1004 the share was set to 0 above, so the
  // circle earns 99 in all, and the rounding never gives out more than came in.
  book(...shareOut('201', '1002', 'knowledge', 999), ...shareOut('201', '1004', 'knowledge', 999))
  // The three parts add up to 100: what the leader takes comes off the member's part.
  expect(knowledge).toMatchObject({ sys: 20, circle_leader: 10, member: 70 })
  expect(earnedBy('201', 0, Infinity) - earned).toBe(99)
})

it('takes applications of leaders for up to five circles of their city', async () => {
  const words = { age: '30', edu: '本科', city: '杭州市', circle_str: '', resources: '场地', scheme: '每周一次', reward: '', floors: '2000', tel: '13800000004' }
  // Fields in `more` replace the usual words, and the circles go out as a numbered list.
  const apply = (ids: string[], more = {}) => call('/circle/circle-leader-enroll', Object.fromEntries([
    ...Object.entries({ ...words, ...more }).map(([key, value]) => [`params[${key}]`, value]),
    ...ids.map((id, index) => [`params[circle_id][${index}]`, id]),
  ]), member)
  const { list } = (await call('/circle/list?suggest=7&city=%E6%9D%AD%E5%B7%9E%E5%B8%82', undefined, member)).data
  const ids = list.map(({ id }: { id: string }) => id)
  expect(ids).toContain('201')
  expect(ids).not.toContain('214')
  // Refused are no circle, six circles, one that is not in the city's list, and an empty telephone
  // number. The list has to hold at least six, since a shorter one would make the second case a
  // valid application.
  for (const [circles, more] of [[[], {}], [ids.slice(0, 6), {}], [['214'], {}], [['201'], { tel: '' }]] as const)
    expect((await apply(circles as string[], more)).code).toBe(REFUSED)
  expect((await apply(ids.slice(0, 5))).code).toBe(200)
})
