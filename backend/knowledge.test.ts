/*
 * Checks who may read a text that is for sale, for members or for followers, and what paying
 * changes about it. The same text is read as guest, reader and author, and `buy_static` and
 * `buy_vip` are compared before and after a purchase, a membership or a follow. `wallets` and
 * `change` show what a payment moved. Further tests cover what lasts after leaving or deleting,
 * passing a text on, and having it read aloud, which follow the same rules of access.
 */
import { beforeEach, expect, it } from 'vitest'
import { useBackend } from './testClient'
import { balanceOf } from './world/money/ledger'

const { call, signIn } = useBackend()

/** By title: 小林 (1001) reads what 陈教练 (1003) sells. */
const found = { paid: '反手总是下网？先看脚', both: '半马最后五公里，别再看表', members: '会员周计划：樱花季的四次晨跑', followers: '野餐垫不打滑的四个办法', elsewhere: '第一次上四千米，包里放什么' }
let ids: Record<keyof typeof found, string>
let lin: { auth: string }

/**
 * Without a login the text is read as a guest, which this endpoint allows.
 */
const read = async (id: string, who?: typeof lin) => (await call(`/knowledge/details?id=${id}`, undefined, who)).data
/**
 * In this order: the reader's money in cents, the reader's coins, the author's money in cents.
 */
const wallets = () => [balanceOf('1001', 'money'), balanceOf('1001', 'coins'), balanceOf('1003', 'money')]
const change = (before: number[]) => wallets().map((now, index) => now - before[index]!)

beforeEach(async () => {
  // Finds the ids by title. If a seeded title changes, `find` gives undefined and the hook fails
  // here, before any test body runs.
  const { contents } = await import('./world/content/contents')
  ids = Object.fromEntries(Object.entries(found).map(([name, title]) => [name, contents.find(content => content.title === title)!.id])) as typeof ids
  lin = await signIn(1)
})

it('shows the beginning until it is paid for, once, in money or coins', async () => {
  const closed = await read(ids.paid)
  // The two prices match at ten coins to the yuan: 9.90 is 99 coins.
  expect(closed).toMatchObject({ buy_static: '0', money: '9.90', gold_coins: 99, vip_money: '0' })
  const author = await read(ids.paid, await signIn(3))
  expect(author).toMatchObject({ buy_static: '1', buy_vip: '1' })
  // What a guest gets is a true beginning of the whole text, not a separate summary.
  expect(author.content.startsWith(closed.content)).toBe(true)
  expect(closed.content.length).toBeLessThan(author.content.length)

  // Of the 990 cents paid below, a fifth is 198 and a tenth is 99, which leaves 990 - 198 - 99 =
  // 693 for the author.
  const before = wallets()
  const pay = () => call('/pay/payment', { WIDtotal_amount: '9.9', s_id: ids.paid, purpose: '11', pay_code: '0', pwd: '123456', app: '1' }, lin)
  expect(await call('/knowledge/buy', { id: ids.paid, money: '1' }, lin)).toMatchObject({ code: 2001 })
  expect(await pay()).toMatchObject({ code: 200 })
  // Once unlocked, neither money nor coins are taken again, whichever way was used first.
  expect([await pay(), await call('/knowledge/buy', { id: ids.paid, money: '99' }, lin)]).toMatchObject([{ msg: '您已解锁该内容' }, { msg: '您已解锁该内容' }])
  // The app keeps a fifth and the circle's owner, who buys it here, a tenth.
  expect(change(before)).toEqual([-990, 0, 693])
  expect(await read(ids.paid, lin)).toMatchObject({ buy_static: '1', buy_vip: '1', content: author.content })

  expect(await call('/knowledge/buy', { id: ids.both, money: '120' }, lin)).toMatchObject({ code: 200 })
  // Compares the reader's two wallets and leaves out the author's share of this sale.
  expect(change(before).slice(0, 2)).toEqual([-990, -120])
  expect(await read(ids.both, lin)).toMatchObject({ buy_static: '1', buy_vip: '1' })
  // The two flags are separate conditions. `buy_static` is '1' although this text was not bought,
  // but `buy_vip` stays '0', since buying single texts makes nobody a paying member.
  expect(await read(ids.members, lin)).toMatchObject({ buy_static: '1', buy_vip: '0' })
})

it('opens all of a circle to its paying members, who pay what it asks', async () => {
  const buy = (plan: Record<string, string>, id = '202') => call('/circle/buy-vip', { id, ...plan }, lin)
  expect(await read(ids.both, lin)).toMatchObject({ buy_static: '0', buy_vip: '0', vip_zv_currency_type: '1', vip_money: '30', vip_money_coiled: '25', vip_currency_half_year: '150', vip_currency_year: '268' })
  // Refused in turn: a sum that is no price, the renewal price without renewal, an unknown kind of
  // renewal, seven months for nothing, and the plan of another circle.
  for (const [plan, circle] of [[{ money: '3' }, '202'], [{ money: '25' }, '202'], [{ money: '30', coiled: '2' }, '202'], [{ money: '0', num: '7' }, '202'], [{ money: '30' }, '201']] as const)
    expect(await buy(plan, circle)).toMatchObject({ code: 2001 })
  const before = wallets()
  expect(await buy({ money: '25', coiled: '1' })).toMatchObject({ code: 200 })
  expect(await buy({ money: '25', coiled: '1' })).toMatchObject({ msg: '您已是该圈子的付费会员' })
  // One purchase of 25 coins; the repeated one was refused before it cost anything.
  expect(change(before)[1]).toBe(-25)
  // Membership opens both the text with a price of its own and the one for members.
  expect([await read(ids.both, lin), await read(ids.members, lin)]).toMatchObject([{ buy_static: '1', buy_vip: '1' }, { buy_static: '1', buy_vip: '1' }])
  const { data } = await call('/home/continuous-payment?code=0', undefined, lin)
  expect(JSON.stringify(data)).toContain('西湖晨跑团 · 25金币/月')
})

it('stays with whoever has bought it, out of its circle and deleted, at the price they paid', async () => {
  const coach = await signIn(3)
  await call('/circle/follow-circle', { id: '212' }, lin)
  await call('/knowledge/buy', { id: ids.paid, money: '99' }, lin)
  const { room_id, content } = await read(ids.paid, lin)
  // The reader leaves the circle before the author deletes the text, so what still opens it below
  // is the purchase alone.
  await call('/live-chat/quit-room-chat', { room_id }, lin)
  await call('/circle/release', { id: ids.paid, label: '4', code: '3' }, coach)
  // The buyer gets the same full text as before, while somebody who has not bought it is told that
  // it no longer exists.
  expect([await read(ids.paid, lin), await call(`/knowledge/details?id=${ids.paid}`, undefined, await signIn(2))]).toMatchObject([{ content, buy_static: '1' }, { msg: '内容不存在或已删除' }])
  const { list } = (await call('/home/lug-activity-recruit?code=0&search=反手&num=10&page=1', undefined, lin)).data
  // Paid with 99 coins, the purchase is listed at its price in money.
  expect(list).toMatchObject([{ code: '8', money: '9.90' }])
})

it('keeps for paying members what has no agreed price yet', async () => {
  const coach = await signIn(3)
  await call('/circle/circle-fees', { id: '202', circle_charges: '2', charging_method: '2', zv_currency_type: '1', money: '40', zv_currency_coiled: '30', zv_currency_half_year: '', zv_currency_year: '', reason: '' }, coach)
  // The 40 just asked for has not been agreed to, so readers are still offered the earlier 30 and
  // the text stays shut to those who are not members.
  expect(await read(ids.members, lin)).toMatchObject({ buy_vip: '0', vip_money: '30' })
})

it('shows some things to followers alone, and a guest only what others publish', async () => {
  // 'yes' means that following is still required, for a guest as for somebody signed in; it turns
  // to 'no' after the follow.
  expect([(await read(ids.followers)).visible_after_following, (await read(ids.followers, lin)).visible_after_following]).toEqual(['yes', 'yes'])
  await call('/circle/follow-circle', { id: '212' }, lin)
  expect((await read(ids.followers, lin)).visible_after_following).toBe('no')
  // Buying, leaving a footprint and commenting all need a login and answer 530 without one;
  // reading the comments does not.
  expect([await call('/knowledge/buy', { id: ids.paid, money: '99' }), await call(`/circle/footprint?sid=${ids.paid}&label_id=4`), await call('/circle/idea-comments', { id: ids.paid, content: 'a', label: '4' })]).toMatchObject([{ code: 530 }, { code: 530 }, { code: 530 }])
  expect(await call(`/circle/idea-comment-list?id=${ids.paid}&label=4&page=1&num=10`)).toMatchObject({ code: 200 })
})

it('is passed on by whoever has found it, as long as they may see it', async () => {
  // Tries both ways of passing a text on, to a friend and to the feed, and reports them beside the
  // membership, since not being a member is no obstacle.
  const pass = async (id: string) => {
    const { message_id, room_id, room_info } = await read(id, lin)
    const toFriend = await call('/live-chat/send-card-information', { receiver_id: '1002', message_id }, lin)
    const toFeed = await call('/dynamic/room-share-to-dynamic', { room_id, 'value[0][message_id]': message_id, 'value[0][label_id]': '4' }, lin)
    return [room_info.is_member, toFriend.msg, toFeed.msg]
  }
  // A text that the person may not see is reported as a message that does not exist, even though
  // they know its ids.
  expect([await pass(ids.elsewhere), await pass(ids.followers)]).toEqual([['0', '分享成功', '已分享到动态'], ['0', '消息不存在', '消息不存在']])
})

it('reads aloud after a while, and only what its listener may see', async () => {
  const speak = (id: string, who: typeof lin) => call('/bai-ai/bai-ai-voice', { code: '0', id, label: '4', voice: '111' }, who)
  // The reader has not paid, so no job is begun; the author can have the same text read.
  expect(await speak(ids.paid, lin)).toMatchObject({ code: 2001 })
  const { data: job } = await speak(ids.paid, await signIn(3))
  const ask = async () => (await call(`/bai-ai/response-voice?${new URLSearchParams(job)}`, undefined, lin)).data
  // The job starts without an address for the sound. Two questions are answered with 'wait', and
  // the third brings the result.
  expect([job.url, (await ask()).code, (await ask()).code]).toEqual(['', 'wait', 'wait'])
  expect(await ask()).toMatchObject({ code: '0', title: found.paid, name: '陈教练' })
})
