/*
 * Checks how users are bound to an inviter and released again, and what a bond with a merchant
 * allows. A request goes out with ask, the other side answers by pressing a button that reaches it
 * as a frame, and people shows the bonds that result. The second test also calls the world's own
 * functions directly, as it moves the clock.
 */
import { expect, it, vi } from 'vitest'
import { useBackend } from './testClient'
import { agree, askFor } from './world/people/promotion'

const { call, signIn, connect } = useBackend()

type Login = Awaited<ReturnType<typeof signIn>>
const people = async (login: Login, fields: Record<string, string>) => (await call(`/agent-home/subordinate-list?${new URLSearchParams({ search: '', page: '1', num: '10', ...fields })}`, undefined, login)).data.list
/**
 * Code 1 asks for a bond, code 2 asks to end one.
 */
const ask = (login: Login, user_id: string, code: string, more: Record<string, string> = {}) => call('/home/invitation-bin', { user_id, code, ...more }, login)
/**
 * Gives frames 50 ms to come in, since they travel apart from the answer to a request.
 */
const arrived = () => new Promise(resolve => setTimeout(resolve, 50))

/** Somebody presses the buttons that customer service has sent them. */
async function agreeing(login: Login) {
  // The connection has to be open before anything is asked, so this is called at the start of a
  // test and the returned function later.
  const { frames } = await connect(login)
  return async () => {
    await arrived()
    // Taking the frames out of the list means that a later call presses only newer buttons.
    const buttons = frames.splice(0).flatMap(frame => 'btnArr' in frame ? frame.btnArr ?? [] : [])
    return Promise.all(buttons.map(({ btn_url, data }) => call(btn_url!, data as Record<string, string>, login)))
  }
}

it('whoever works for a merchant publishes home services, in the circles of that merchant only', async () => {
  const [lin, su] = [await signIn(1), await signIn(10)]
  // Within this test the name hides the imported agree, which the next test uses.
  const agree = await agreeing(su)
  const service = (room_id: string) => call('/circle/release', { 'code': '1', 'label': '15', room_id, 'title': '', 'content': '上门放松', 'file': 'Im/a.png', 'SignUrl': '', 'massage_category[0][txt]': '肩颈', 'massage_category[0][gold_coins]': '88', 'massage_category[0][upper_limit]': '40' }, lin)
  expect((await service('201')).msg).toBe('您还不是商家，成为商家或绑定商家后才能发布')
  expect((await people(lin, { code: '1', massage: '1' })).map(({ name }: { name: string }) => name)).toEqual(['雷子', '老王', '大鹏', '苏苏'])

  // An answer may be lost: asking again asks once.
  expect([(await ask(lin, '1010', '1')).code, (await ask(lin, '1010', '1')).code]).toEqual([200, 200])
  // Asking alone gives no rights: publishing is still refused until the other side has agreed.
  expect((await service('201')).code).toBe(2001)
  // One result and no more, which proves that the repeated request above sent no second button.
  expect(await agree()).toMatchObject([{ code: 200, msg: '绑定成功' }])
  expect(await people(lin, { code: '1' })).toMatchObject([{ user_id: '1010', relationship: '1' }])
  const { list, clubs } = (await call('/circle/list?suggest=5&release=2&page=1&num=10', undefined, lin)).data
  expect([list.map(({ id }: { id: string }) => id), clubs]).toEqual([['205', '216'], '1010'])
  // The same service is refused in circle 201 and accepted in 205, one of the two circles just
  // listed.
  expect([(await service('201')).msg, (await service('205')).code]).toEqual(['您当前只能在商家的圈子中发布内容', 200])
})

it('has one inviter for everybody, and frees whoever hears nothing for seven working days', async () => {
  const [lin, jie] = [await signIn(1), await signIn(2)]
  expect([await people(jie, { code: '1' }), (await people(lin, {})).length]).toMatchObject([[{ name: '小林' }], 4])
  // The requests run one after another, as each is awaited inside the list, and the messages below
  // follow that order.
  const refused = [await ask(jie, '1003', '1'), await ask(lin, '1002', '1'), await ask(lin, '1005', '1', { identity: '1' }), await ask(lin, '1001', '1'), await ask(lin, '1004', '2', { identity: '1' })]
  expect(refused.map(({ msg }) => msg)).toEqual(['该用户已有邀请人，请先解除关系', '对方是您邀请的用户，不能互相绑定', '该用户已有邀请人，请先解除关系', '用户不存在', '您和对方没有绑定关系'])

  expect((await ask(jie, '1001', '2')).code).toBe(200)
  // The bond lasts while the request to end it is unanswered.
  expect((await people(jie, { code: '1' })).length).toBe(1)
  // Only Date is faked, so real timers go on working for the requests. Twelve days hold at least
  // eight weekdays wherever they start, which is more than the seven that are needed.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 12 * 86_400_000 })
  const later = await signIn(2)
  const left = await people(later, { code: '1' })
  // What was never answered is settled, too: a new bond can be left like the first.
  agree(askFor('1002', '1001', '1', false)!.id, '1001')
  const next = askFor('1002', '1001', '2', false)
  // The real clock is back before the expectations, so a failure there does not leave later tests
  // in the future.
  vi.useRealTimers()
  expect([left, next]).toMatchObject([[], { code: '2' }])
})
