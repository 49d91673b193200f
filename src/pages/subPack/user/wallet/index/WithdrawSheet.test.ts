/*
 * Checks that a withdrawal whose answer was lost is not sent again by mistake. The sheet is
 * mounted anew for each attempt, so what it knows of earlier ones has to outlive it. The fake
 * server shares one balance between attempts, and the sheet can only judge by how that has moved.
 */
import type { Balance } from '@contract'
import { expect, it, vi } from 'vitest'
import { createApp, h, nextTick, reactive, ref } from 'vue'
import { server } from '@/common/api/testing'
import { ui } from '@/phone/ui'
import WithdrawSheet from './WithdrawSheet.vue'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))
vi.mock('@/components/pay/ZvPayPassword.vue', () => ({
  default: { emits: ['onComplete'], setup: (_: object, { emit, expose }: any) => expose({ open: () => setTimeout(emit, 0, 'onComplete', '123456') }), render: () => null },
}))

/**
 * A question in a dialog goes before a toast.
 */
const words = () => ui.dialogs[0]?.content ?? ui.toast?.title
const WITHDRAW = '/home/user-withdraw'

it('withdraws once what was lost, also on the next page, and asks where other sums have come since', async () => {
  const balance = reactive({ currency: '500.00', circle: '0.00', limit: '20000.00', real_name: '1' } as Balance)
  let isOffline = false
  let isLostOnTheWay = false
  const lost = () => Promise.reject({ errMsg: 'request:fail' })
  // The balance is text: 500.00 less 100 becomes '400'.
  const move = (yuan: number) => balance.currency = String(Number(balance.currency) + yuan)
  server.reset()
  // Getters, so that every request sees the balance and the flags as they are at that moment.
  server.answers = {
    get '/home/user-balance'() { return isOffline ? lost() : balance },
    get [WITHDRAW]() {
      // The money leaves although the answer is lost, unless the request itself never arrived.
      if (!isLostOnTheWay)
        move(-Number((server.sentTo(WITHDRAW).at(-1) as { money: string }).money))
      // Nobody can look at the balance either, until `withdraw` sets this back after the message
      // has come.
      isOffline = true
      return lost()
    },
  }

  /** The wallet is opened anew for each of these. */
  async function withdraw(money: string, account = 'lin') {
    const sheet = ref<InstanceType<typeof WithdrawSheet>>()
    const place = document.createElement('div')
    const app = createApp(() => h(WithdrawSheet, { ref: sheet, balance }))
    app.mount(place)
    sheet.value!.open()
    // The fields are looked up only after the opened sheet has rendered.
    await nextTick()
    const [amount, number] = place.querySelectorAll('input')
    for (const [field, text] of [[amount!, money], [number!, account]] as const) {
      field.value = text
      field.dispatchEvent(new Event('input'))
    }
    ui.toast = undefined
    ;[...place.querySelectorAll('button')].find(({ textContent }) => textContent.trim() === '确认')!.click()
    const told = await vi.waitUntil(words)
    isOffline = false
    // Says no to a question, so being asked never leads to another request.
    ui.dialogs[0]?.answer(false)
    app.unmount()
    // The count covers all attempts so far: an unchanged number means that nothing was sent.
    return [told, server.sentTo(WITHDRAW).length]
  }
  const silence = '网络异常，请先查看余额，确认未提现再试'

  expect(await withdraw('100')).toEqual([silence, 1])
  expect(await withdraw('100', 'jie'), 'another account').toEqual([silence, 2])
  // The balance went from 400 to 300 with the last request, just the 100 asked for, so it counts
  // as done.
  expect(await withdraw('100', 'jie')).toEqual(['上次的提现已经成功，这次没有重复提现', 2])
  expect(await withdraw('150')).toEqual([silence, 3])
  // 150 left of 300, but 30 came in: 180 fits neither outcome, so the person is asked.
  move(30)
  const question = expect.stringContaining('可能已经提交成功')
  expect(await withdraw('150')).toEqual([question, 3])

  // As much has left for another account, and the first request never arrived.
  Object.assign(balance, { currency: '500' })
  // This 50 never leaves, and the balance stays at 500.
  isLostOnTheWay = true
  expect(await withdraw('50')).toEqual([silence, 4])
  isLostOnTheWay = false
  expect(await withdraw('50', 'jie')).toEqual([silence, 5])
  expect(await withdraw('50', 'jie')).toEqual(['上次的提现已经成功，这次没有重复提现', 5])
  // The balance did fall from 500 to 450, but through the other account's 50. That can't prove the
  // first request, so the person is asked.
  expect(await withdraw('50')).toEqual([question, 5])
})
