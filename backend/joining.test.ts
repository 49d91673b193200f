/*
 * Checks the ways into a circle, free, by the owner's consent and by payment, and what the owner
 * pins for those inside. `enter` opens the room as a given person and is used before and after
 * each step, so that a test sees the change from outside to inside. Payments are also compared
 * with the ledger, and pins with the frames that a connected member receives.
 */
import { expect, it } from 'vitest'
import { useBackend } from './testClient'
import { balanceOf } from './world/money/ledger'

const { call, signIn, connect } = useBackend()

type Login = Awaited<ReturnType<typeof signIn>>

/** What a person gets when they open a circle's room. */
async function enter(room: string, login: Login, more = '') {
  const { code, data } = await call(`/live-chat/chat-record?id=${room}&code=room&page=1&num=20${more}`, undefined, login)
  // This endpoint gives its code as a string, while the circle endpoints give numbers; compared
  // with the number 200, `open` would be false for everybody.
  return { open: code === '200' && data.is_member === 'yes', ...data }
}

const ask = (room_id: string) => ({ room_id, 'content[type]': '3', 'content[content]': '申请关注圈子', 'content[from]': '1001' })

it('lets people into a free circle at once, after they looked around in it', async () => {
  const lin = await signIn()
  // Without the extra parameter the room stays shut but says that visitors may look; asking again
  // with `tourists_visible=1` shows it to them.
  expect(await enter('204', lin)).toMatchObject({ open: false, is_member: 'no', tourists_visible: '1' })
  expect(await enter('204', lin, '&tourists_visible=1')).toMatchObject({ is_member: 'no', application: '0', circle_charges: '2' })
  await call('/circle/apply-to-join', ask('204'), lin)
  const { open, sql } = await enter('204', lin)
  // Joining leaves a line of its own as the last one in the room, with status '11'.
  expect([open, sql.at(-1)]).toMatchObject([true, { status: '11', content: '小林 关注了圈子' }])
})

it('lets people in when the owner agrees', async () => {
  const [lin, han] = [await signIn(), await signIn(13)]
  await call('/circle/apply-to-join', ask('206'), lin)
  expect(await enter('206', lin)).toMatchObject({ open: false, application: '1' })
  // The owner finds the request among their messages, and its `type` must go back as `type_` with
  // the answer.
  const { sql: [request] } = (await call('/live-chat/message?id=1&page=1&num=15', undefined, han)).data
  await call('/live-chat/message-operation', { id: request.id, type: 'agree', type_: request.type }, han)
  expect((await enter('206', lin)).open).toBe(true)
})

// The last column is the whole sum in coins: six months for 240 come to 40 each, less than the 48
// for a single month that renews itself.
it.each([
  ['one payment', '207', { coiled: '' }, 66],
  ['six months', '205', { coiled: '', num: '6' }, 240],
  ['months that renew themselves', '205', { coiled: '1', num: '1' }, 48],
])('takes the price of the circle for %s, and only when that is what the person has agreed to', async (_, room_id, way, price) => {
  const order = { ...way, money: String(price) }
  const lin = await signIn()
  const before = balanceOf('1001', 'coins')
  // Asking to join without paying is refused here, although the same call opens a free circle.
  expect((await call('/circle/apply-to-join', ask(room_id), lin)).code).toBe(2001)
  expect((await call('/circle/apply-to-join-money', { room_id, ...order }, await signIn(14))).data).toBe('kv_currency_insufficient')
  // The price is checked against what the person believed it to be; one coin less is answered with
  // a notice that the fee has changed, and nothing is taken.
  expect((await call('/circle/apply-to-join-money', { room_id, ...order, money: String(price - 1) }, lin)).msg).toContain('费用已调整')
  expect((await call('/circle/apply-to-join-money', { room_id, ...order }, lin)).code).toBe(200)
  // Measured from before the refused attempts, so it also shows that none of them cost anything.
  expect(before - balanceOf('1001', 'coins')).toBe(price)
  expect((await enter(room_id, lin)).open).toBe(true)
  // What renews itself can be ended in the settings.
  const { list } = (await call('/home/continuous-payment?page=1&num=10', undefined, lin)).data
  // The entry must be there in the renewing case and missing in the other two.
  expect(list.some(({ text }: { text: string }) => text.startsWith('下班瑜伽一小时 · 48金币/月'))).toBe(way.coiled === '1')
})

it('shows what the owner pins to everybody, until it is taken down', async () => {
  const [lin, jie] = [await signIn(), await signIn(2)]
  const app = await connect(jie)
  // Takes the last row with status '0', passing over lines such as the one about a new follower,
  // which has '11'.
  const { id: mess_id, content } = (await enter('201', lin)).sql.findLast((row: { status: string }) => row.status === '0')
  const pin = (code: string, login: Login) => call('/live-chat/message-top', { code, type: '2', sid: '201', mess_id }, login)
  // The member's attempt is refused and sends no frame: the list at the end allows exactly two,
  // one for pinning and one for taking down.
  expect((await pin('1', jie)).code).toBe('2001')
  await pin('1', lin)
  expect((await enter('201', jie)).mess_top).toMatchObject({ mess_id, content })
  await pin('2', lin)
  expect((await enter('201', jie)).mess_top).toBe('')
  expect(app.frames).toMatchObject([{ type: 'messageTop', res_record: { receiver_id: '201', id: mess_id } }, { type: 'unMessageTop' }])
})
