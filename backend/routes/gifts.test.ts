/*
 * Exercises gifts, envelopes and coin envelopes through the real routes, with several people
 * signed in and connected. Balances are read at the start of each test and compared as
 * differences, so the tests don't depend on anybody's starting wealth. Pushed frames are collected
 * per connection and show who is told what, and in which order.
 */
import { expect, it } from 'vitest'
import { useBackend } from '../testClient'
import { envelopes } from '../world/chat/envelopes'
import { expire, handCoins } from '../world/chat/giving'
import { balanceOf } from '../world/money/ledger'

const { call, signIn, connect } = useBackend()

/**
 * The mapped type returns a tuple as long as the list of ids, so destructured balances are numbers
 * rather than possibly undefined.
 */
const coins = <Ids extends string[]>(...ids: Ids) => ids.map(id => balanceOf(id, 'coins')) as { [I in keyof Ids]: number }
/**
 * With an empty group and no room, a gift goes straight to `receiver_id`; tests override what they
 * need.
 */
const between = { group_id: '', source: '', source_id: '' }

it('takes the price and hands the gift to everybody but the giver', async () => {
  const [lin, jie] = [await signIn(), await signIn(2)]
  const [mine, his] = [await connect(lin), await connect(jie)]
  const [giver, receiver] = coins('1001', '1002')
  expect((await call('/live-chat/giving-gifts', { ...between, id: '2', num: '3', receiver_id: '1002' }, lin)).code).toBe('200')
  // Gift 2 costs 10 coins, so three cost 30, and the receiver gets 70 percent of that, 21.
  expect(coins('1001', '1002')).toEqual([giver - 30, receiver + 21])
  expect(his.frames).toMatchObject([{ type: 'friend', status: '8', send_id: '1001', bz: expect.stringContaining('小红花 X3') }])
  expect(mine.frames).toEqual([])
  const { data: { list: [sent] } } = await call('/home/received-gifts?code=2&start_time=&end_time=&page=1&num=10', undefined, lin)
  expect(sent).toMatchObject({ name1: { name: '阿杰' }, num: 3 })
  // 70 percent of 90 coins are 63, not one less.
  await call('/live-chat/giving-gifts', { ...between, id: '2', num: '9', receiver_id: '1002' }, lin)
  expect(coins('1002')).toEqual([receiver + 21 + 63])
})

// Each row changes a valid gift in one respect or two. The third value is the expected `data`,
// empty unless the app needs a keyword to react to.
it.each([
  ['nothing', { num: '0' }],
  ['less than nothing', { num: '-3' }],
  ['half a gift', { num: '0.5' }],
  ['more than there are coins', { id: '16' }, 'kv_currency_insufficient'],
  ['a gift to a stranger of the group', { group_id: '301', receiver_id: '1003' }],
  ['a gift into a group of others', { group_id: '303', receiver_id: '1007' }],
  ['an envelope for one person', { status: '12' }],
])('refuses %s', async (_, fields, data = '') => {
  const lin = await signIn()
  const before = coins('1001')
  expect(await call('/live-chat/giving-gifts', { ...between, id: '1', num: '1', receiver_id: '1002', ...fields } as Record<string, string>, lin)).toMatchObject({ code: '2001', data })
  // A refusal must come before any coins move.
  expect(coins('1001')).toEqual(before)
})

it('gives each member one piece of an envelope, and the rest back', async () => {
  const [lin, jie, lei, peng] = [await signIn(), await signIn(2), await signIn(5), await signIn(9)]
  const [mine, his] = [await connect(lin), await connect(jie)]
  const [giver, first] = coins('1001', '1002')
  const lay = (num: string) => call('/live-chat/giving-gifts', { ...between, id: '2', num, receiver_id: '0', group_id: '301', status: '12' }, lin)
  // The newest envelope is looked up when the function is called, so the same helper serves the
  // second envelope further down.
  const take = (login: typeof lin) => call('/live-chat/gift-receive', { id: envelopes.at(-1)!.id, message_id: '', type: '1', sid: '301' }, login)
  await lay('2')
  const record = (login: typeof lin) => call('/live-chat/chat-record?id=301&code=group&page=1&num=20', undefined, login)
  const { data: { gift_ante: [calls] } } = await record(lei)
  expect(calls.record_id).toBe(envelopes.at(-1)!.message_id)
  await call('/live-chat/ante', { id: calls.id, gift: '1' }, lei)
  // Once marked as seen, the call to the envelope disappears from Lei's record.
  expect((await record(lei)).data.gift_ante).toEqual([])
  expect(await take(jie)).toMatchObject({ code: '200' })
  expect(await take(jie)).toMatchObject({ data: 'giftReceiveRepeat' })
  // Jie's own frames in order: the envelope laid, his success, the pieces left, and the notice of
  // his claim. The repeated attempt adds none.
  expect(his.frames.map(({ type }) => type)).toEqual(['group', 'giftReceiveSuccess', 'giftReceiveSurplusNum', 'group'])
  expect(mine.frames).toMatchObject([{ type: 'giftReceiveSurplusNum', surplus_num: 1 }, { type: 'group', status: '13' }])
  await take(lei)
  // Both pieces are taken by now, so Peng comes too late.
  expect(await take(peng)).toMatchObject({ data: 'giftReceiveEmpty' })
  // Two pieces cost the giver 20, and Jie's piece of 10 brings him 7.
  expect(coins('1001', '1002')).toEqual([giver - 20, first + 7])

  await lay('3')
  await take(jie)
  expire(envelopes.at(-1)!)
  // Expiring twice must refund once. Altogether 50 coins were laid and 2 unclaimed pieces of 10
  // come back, which leaves the giver 30 down.
  expire(envelopes.at(-1)!)
  expect(await take(lei)).toMatchObject({ data: 'giftReceiveExpired' })
  expect(coins('1001')).toEqual([giver - 30])
  const { data: { sql } } = await record(jie)
  expect(JSON.parse(sql.findLast((row: { status: string }) => row.status === '12').bz)).toMatchObject({ surplus_num: 2, gift_collection: '1', giftReceiveExpired: '1' })
})

it('an envelope of coins pays its owner once, however often it is opened', async () => {
  const [lin, jie] = [await signIn(), await signIn(2)]
  const [before] = coins('1001')
  handCoins('1001', 18)
  const open = (login: typeof lin) => call('/live-chat/gold-coins-red-envelope', { sid: '1' }, login)
  // The calls run in this order: a stranger is refused, and the owner's second opening succeeds
  // without paying again, as the balance then shows.
  expect([(await open(jie)).code, (await open(lin)).code, (await open(lin)).code]).toEqual(['2001', '200', '200'])
  expect(coins('1001')).toEqual([before + 18])
})
