// @vitest-environment node
import { expect, it } from 'vitest'
import { messageKind } from '../contract'
import { useBackend } from './testClient'
import { seeded } from './world/content/contents'

const { call, signIn } = useBackend()

it('deals another card each time, and the love cards of a circle', async () => {
  const lin = await signIn(1)
  const first = (await call('/zv/lug-matching-init?lat=30&lng=120', undefined, lin)).data.list
  const more = await Promise.all([1, 2, 3].map(async () => (await call('/zv/lug-matching?lat=30&lng=120', undefined, lin)).data.details))
  const ids = [...first, ...more].map(({ user_id }) => user_id)
  expect(new Set(ids).size).toBe(8)
  expect(ids).not.toContain('1001')
  expect((await call('/zv/lug-matching-init?lat=&lng=&room_id=211', undefined, lin)).data.list.map(({ name }: { name: string }) => name)).toEqual(['莫莉', '苏苏', '佳佳', '小米'])
})

it('asks all guests to an activity or none, for five coins each', async () => {
  const { id, user_id } = seeded('西湖半马陪跑，配速六分')
  const organiser = await signIn(Number(user_id) - 1000)
  const coins = async () => Number((await call('/home/user-balance', undefined, organiser)).data.kv_currency)
  const guests = (...people: [user_id: string, money: string][]) => Object.fromEntries(people.flatMap(([user_id, money], index) => [[`value[${index}][user_id]`, user_id], [`value[${index}][money]`, money]]))
  const invite = (people: Record<string, string>, login = organiser) => call('/lug-activity/invite', { activity_id: id, ...people }, login)
  const before = await coins()

  // 1008 has been asked before.
  for (const wrong of [{}, guests(['1010', '1'], ['1008', '1']), guests(['1010', '']), guests(['1010', '1'], ['nobody', '1'])])
    expect((await invite(wrong)).code).toBe(2001)
  expect((await invite(guests(['1010', '1']), await signIn(4))).code).toBe(2001)
  expect(await coins()).toBe(before)

  expect((await invite(guests(['1010', '1'], ['1011', '2']))).code).toBe(200)
  expect(await coins()).toBe(before - 10)
  const { sql } = (await call(`/live-chat/chat-record?id=${user_id}&page=1&num=20&code=friend`, undefined, await signIn(10))).data
  expect(sql.at(-1)).toMatchObject({ status: messageKind.invitation })
  expect(JSON.parse(sql.at(-1).bz)).toMatchObject({ id })
})

it('finds who comes for nothing and who wants to be booked, by what was chosen', async () => {
  const lin = await signIn(1)
  const found = async (query: string) => (await call(`/lug/list?inv_active_id=1&page=1&num=20&lat=&lng=&${query}`, undefined, lin)).data.list.map(({ name }: { name: string }) => name)
  expect(await found('type=6&cost=1')).toEqual(['周舟', '莫莉', '韩队'])
  expect(await found('type=6&cost=2')).toEqual(['陈教练', '佳佳'])
  expect(await found('type=6&cost=1&sex=2')).toEqual(['莫莉'])
  expect(await found('type=6&cost=1&height=180,190')).toEqual(['韩队'])
  expect(await found('type=6&cost=2&hourly_wage=50,100')).toEqual(['陈教练'])
})
