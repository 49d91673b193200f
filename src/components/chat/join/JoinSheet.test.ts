/*
 * Mounts the join sheet against a fake server and a fake conversation, then checks what somebody
 * reads, what is asked before a payment and which requests go out. open starts afresh with a new
 * Pinia and a reset server; join walks once through the sheet and returns those steps as a list
 * for the table of cases. The other two tests work on the open sheet themselves. The fake
 * conversation is one shared object, so its reload has to be cleared before its calls are counted.
 */
import type { JoinTerms, MessageFrame } from '@contract'
import type { Page } from '@/phone/pages'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { createApp, nextTick } from 'vue'
import { server } from '@/common/api/testing'
import { events } from '@/phone/events'
import { pageKey } from '@/phone/page'
import { ui } from '@/phone/ui'
import { useUserStore } from '@/store/modules/user'
import JoinSheet from './JoinSheet.vue'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))
const conversation = { id: '7', type: 'room', record: { name: '夜跑' }, group: {}, info: {}, reload: vi.fn() }
vi.mock('../conversation', () => ({ useConversation: () => conversation }))

const months = [
  { title: '1个月', money: '60', money_str: '', button: '支付60金币', coiled: '', money_time: '1' },
  { title: '连续包月', money: '48', money_str: '', button: '支付48金币', coiled: '1', money_time: '1' },
]
const monthly = { circle_charges: '1', zv_currency: '60', zv_currency_type: '1', zv_currency_type_state: '1', zv_currency_time: [{ title: '月', value: '1' }], car_money: months }

function open(terms: Partial<JoinTerms>) {
  server.reset()
  setActivePinia(createPinia())
  const place = document.createElement('div')
  const app = createApp(JoinSheet, { wish: { is_member: 'no', ...terms } })
  app.provide(pageKey, { backHandlers: new Set(), listeners: {} } as unknown as Page)
  app.mount(place)
  return { place, app }
}

/** The way in that somebody sees, the question before it costs something, and what is sent. */
async function join(terms: Partial<JoinTerms>) {
  const { place, app } = open(terms)
  await nextTick()
  // The way in is the first button with a text other than 返回 and without a role; where there is
  // none, as with fees still looked at, way and question stay undefined.
  const way = [...place.querySelectorAll('button')].find(button => !['返回', ''].includes(button.textContent.trim()) && !button.role)
  way?.click()
  await nextTick()
  const question = ui.dialogs[0]?.content
  ui.dialogs[0]?.answer(true)
  await new Promise(resolve => setTimeout(resolve))
  app.unmount()
  // content and room_id are left out of the comparison, and a path keeps what follows its last
  // hyphen: /circle/apply-to-join-money becomes money.
  return [way?.textContent.trim(), question, ...server.sent.map(([path, { content, room_id, ...order }]: [string, any]) => [path.split('-').at(-1), order])]
}

it.each<[string, Partial<JoinTerms>, unknown[]]>([
  ['free', { circle_charges: '2' }, ['关注', undefined, ['join', {}]]],
  ['free, whatever price is left over from earlier', { circle_charges: '2', zv_currency: '66', zv_currency_type: '0' }, ['关注', undefined, ['join', {}]]],
  ['one payment', { circle_charges: '1', zv_currency: '66', zv_currency_type: '0' }, ['支付 66 金币', '确认支付 66 金币关注该圈子?', ['money', { money: '66', coiled: '' }]]],
  ['by the month: the first offer unless another is chosen', monthly, ['支付60金币', '确认支付60金币 关注该圈子?', ['money', { money: '60', coiled: '', num: '1' }]]],
  ['by the month, without offers', { ...monthly, car_money: [] }, ['关注', '确认支付60金币/月 关注该圈子?选择连续包月将更加优惠', ['money', { money: '60', coiled: '', num: '1' }]]],
  ['fees that are still looked at', { ...monthly, zv_currency_type_state: '3' }, [undefined, undefined]],
])('joins a circle: %s', async (_, terms, steps) => {
  expect(await join(terms)).toEqual(steps)
})

it('whoever has paid and got no answer pays once', async () => {
  const MONEY = '/circle/apply-to-join-money'
  const RECORD = '/live-chat/chat-record'
  const { place, app } = open({ circle_charges: '1', zv_currency: '66', zv_currency_type: '0' })
  // The empty catch keeps the rejection from counting as unhandled before a request uses it;
  // whoever awaits silence still gets the error.
  const silence = Promise.reject({ errMsg: 'request:fail timeout' })
  silence.catch(() => {})
  // Answers stay from one call to the next, so MONEY remains silent in the second and third. The
  // number returned is the total of payments sent so far.
  async function pay(answers: object) {
    Object.assign(server.answers, answers)
    ui.toast = undefined
    place.querySelector<HTMLElement>('.way')!.click()
    ui.dialogs[0]!.answer(true)
    await vi.waitFor(() => expect(ui.toast ?? ui.dialogs[0]).toBeTruthy())
    const question = ui.dialogs[0]?.content
    ui.dialogs[0]?.answer(false)
    await new Promise(resolve => setTimeout(resolve))
    return [question ?? ui.toast!.title, server.sentTo(MONEY).length]
  }
  await nextTick()
  // The total stays 1 through the three calls: the second and third depend on what RECORD answers,
  // and neither sends the payment again.
  expect(await pay({ [MONEY]: silence, [RECORD]: { is_member: 'no' } })).toEqual(['网络异常，请先查看金币余额，确认未扣款再支付', 1])
  expect(await pay({ [RECORD]: silence }), 'nobody can tell').toEqual([expect.stringContaining('是否再提交一次'), 1])
  expect(await pay({ [RECORD]: { is_member: 'yes' } })).toEqual(['刚才已经支付成功', 1])
  app.unmount()
})

it('opens the circle for somebody who was let in meanwhile', () => {
  const { app } = open({ circle_charges: '2' })
  // Set after open, which puts a new Pinia in place.
  useUserStore().SET_USER_INFO({ user_id: '2' })
  conversation.reload.mockClear()
  // The frame about '3' concerns somebody else; of the two, the one with the user's own id '2'
  // reloads.
  for (const send_id_people of ['3', '2'])
    events.emit('chatListenMessage', { type: 'room', status: '11', send_id_people } as MessageFrame)
  expect(conversation.reload).toHaveBeenCalledOnce()
  app.unmount()
})
