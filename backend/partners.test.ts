/*
 * Checks through the API how partners are dealt as cards, invited to an activity and found by
 * filters. The invitation test is one chain: an activity is released, its id goes into each
 * invitation, and then the chat, the coins and the price are read from both sides, host and guest.
 */
import { expect, it } from 'vitest'
import { messageKind } from '../contract'
import { useBackend } from './testClient'

const { call, signIn } = useBackend()

it('deals another card each time, and the love cards of a circle', async () => {
  const lin = await signIn(1)
  const first = (await call('/zv/lug-matching-init?lat=30&lng=120', undefined, lin)).data.list
  const more = await Promise.all([1, 2, 3].map(async () => (await call('/zv/lug-matching?lat=30&lng=120', undefined, lin)).data.details))
  const ids = [...first, ...more].map(({ user_id }) => user_id)
  // Three cards were dealt singly, so at least five of the eight different people come from the
  // first list.
  expect(new Set(ids).size).toBe(8)
  expect(ids).not.toContain('1001')
  expect((await call('/zv/lug-matching-init?lat=&lng=&room_id=211', undefined, lin)).data.list.map(({ name }: { name: string }) => name)).toEqual(['莫莉', '苏苏', '佳佳', '小米'])
})

it('asks all guests to an activity or none, for five coins each', async () => {
  const lin = await signIn(1)
  const said = { title: '夜场双打', content: '来就打', cover: 'a.png', type_str: '双打', channel: '2', frequency: '4', number: '9', sex: '0', payment_method: '4', money: '25', SignUrl: '' }
  const { sid: id } = (await call('/circle/release', { code: '1', label: '1', room_id: '201', ...said }, lin)).data
  // Gives the last entry of a conversation as the reader sees it, so it has to be called before
  // anything newer arrives there.
  const talkWith = async (other: string, reader: { auth: string }, code: string) => (await call(`/live-chat/chat-record?id=${other}&page=1&num=20&code=${code}`, undefined, reader)).data.sql.at(-1)
  // Whoever has published one hears where to find them.
  expect((await talkWith('901', lin, 'system')).btnArr[0].btn_url).toContain(`/invite/partner?jumpMethod=local&Popup=no&id=${id}`)

  const coins = async () => Number((await call('/home/user-balance', undefined, lin)).data.kv_currency)
  // Each pair becomes two form fields: 1010 with '1' is sent as value[0][user_id]=1010 and
  // value[0][money]=1.
  const invite = (people: [user_id: string, money: string][], login = lin) => call('/lug-activity/invite', { activity_id: id, ...Object.fromEntries(people.flatMap(([user_id, money], index) => [[`value[${index}][user_id]`, user_id], [`value[${index}][money]`, money]])) }, login)
  const before = await coins()
  expect((await invite([['1010', '1'], ['1011', '2']])).code).toBe(200)
  expect(await coins()).toBe(before - 10)
  expect((await talkWith('901', lin, 'system')).btnArr[0].btn_url).toContain('&invite_user=1010,1011')
  // Nobody at all, somebody already invited, a guest without a choice of money, and an unknown
  // person. One bad entry refuses the whole list, so 1012 isn't charged for either, as the balance
  // below confirms.
  for (const wrong of [[], [['1012', '1'], ['1010', '1']], [['1012', '']], [['1012', '1'], ['nobody', '1']]] as [string, string][][])
    expect((await invite(wrong)).code).toBe(2001)
  expect((await invite([['1012', '1'], ['1010', '1']])).msg).toBe('已邀请过苏苏，请勿重复邀请')
  expect((await invite([['1012', '1']], await signIn(4))).code).toBe(2001)
  expect(await coins()).toBe(before - 10)

  const card = await talkWith('1001', await signIn(10), 'friend')
  expect([card.status, JSON.parse(card.bz).id]).toEqual([messageKind.invitation, id])
  const price = async (person: number) => (await call(`/lug-activity/get-event-registration-price?id=${id}`, undefined, await signIn(person))).data.money
  const shown = async (person: number) => (await call(`/lug-activity/details?id=${id}`, undefined, await signIn(person))).data.details.money
  // 1010 was invited with '1' and comes for nothing; 1011 with '2' pays the full 25. Both the
  // price and the details depend on who asks.
  expect([await price(10), await price(11), await shown(10), await shown(11)]).toEqual(['0.00', '25.00', '0', '25'])
})

it('finds who comes for nothing and who wants to be booked, by what was chosen', async () => {
  const lin = await signIn(1)
  const found = async (query: string) => (await call(`/lug/list?inv_active_id=1&page=1&num=20&lat=&lng=&${query}`, undefined, lin)).data.list.map(({ name }: { name: string }) => name)
  expect(await found('type=6&cost=1')).toEqual(['周舟', '莫莉', '韩队'])
  expect(await found('type=6&cost=2')).toEqual(['陈教练', '佳佳'])
  // Each further filter narrows the lists above: sex and height pick one of the three, the hourly
  // wage one of the two.
  expect(await found('type=6&cost=1&sex=2')).toEqual(['莫莉'])
  expect(await found('type=6&cost=1&height=180,190')).toEqual(['韩队'])
  expect(await found('type=6&cost=2&hourly_wage=50,100')).toEqual(['陈教练'])
})
