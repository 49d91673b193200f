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

const WITHDRAW = '/home/user-withdraw'

it('withdraws once what was lost, and the next sum as well', async () => {
  const balance = reactive({ currency: '500.00', circle: '0.00', limit: '20000.00', real_name: '1' } as Balance)
  const record: Record<string, object[]> = { 周日: [] }
  let isOffline = false
  const lost = () => Promise.reject({ errMsg: 'request:fail' })
  server.reset()
  server.answers = {
    get '/home/user-balance-log'() { return isOffline ? lost() : { record } },
    get [WITHDRAW]() {
      const { money } = server.sentTo(WITHDRAW).at(-1) as { money: string }
      record.周日!.push({ bal_code: '提现', balance_record: `-${money}` })
      balance.currency = String(Number(balance.currency) - Number(money))
      isOffline = true
      return lost()
    },
  }

  /** The wallet is opened anew for each of these. */
  async function open() {
    const sheet = ref<InstanceType<typeof WithdrawSheet>>()
    const place = document.createElement('div')
    const app = createApp(() => h(WithdrawSheet, { ref: sheet, balance }))
    app.mount(place)
    sheet.value!.open()
    await nextTick()
    async function withdraw(money: string, account = 'lin') {
      const [amount, number] = place.querySelectorAll('input')
      for (const [field, text] of [[amount!, money], [number!, account]] as const) {
        field.value = text
        field.dispatchEvent(new Event('input'))
      }
      ui.toast = undefined
      ;[...place.querySelectorAll('button')].find(({ textContent }) => textContent.trim() === '确认')!.click()
      await vi.waitFor(() => expect(ui.toast).toBeTruthy())
      isOffline = false
      return [ui.toast!.title, server.sentTo(WITHDRAW).length]
    }
    return { app, withdraw }
  }
  const silence = '网络异常，请先查看余额，确认未提现再试'
  const other = expect.stringContaining('这次的还没有提交')
  const same = '上次的提现已经成功，这次没有重复提现'

  const first = await open()
  expect(await first.withdraw('100')).toEqual([silence, 1])
  expect(await first.withdraw('100', 'jie'), 'another account').toEqual([other, 1])
  expect(await first.withdraw('100', 'jie')).toEqual([silence, 2])
  first.app.unmount()

  const second = await open()
  expect(await second.withdraw('100', 'jie'), 'the same on another page').toEqual([same, 2])
  second.app.unmount()

  const third = await open()
  expect(await third.withdraw('300')).toEqual([silence, 3])
  expect(await third.withdraw('300'), 'nothing is left because it worked').toEqual([same, 3])
  third.app.unmount()
})
