/*
 * Runs the companion's delayed answers on a fake clock: each test triggers one, moves time past
 * its delay, then checks what was logged or stored.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { advise, layOut } from './companion'
import { messagesOf } from './world/chat/chats'
import { balanceOf, book } from './world/money/ledger'
import { personOf } from './world/people/people'
import { reset } from './world/table'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  reset()
  vi.useRealTimers()
  vi.restoreAllMocks()
})

it('小米 without coins lays out no envelope, and everybody else goes on', () => {
  const errors = vi.spyOn(console, 'error').mockImplementation(() => {})
  book({ user_id: '1006', account: 'coins', amount: -balanceOf('1006', 'coins'), title: '送出礼物' })
  layOut({ receiver_id: '302', message: '来个红包' })
  // Her envelope is due after 1500 ms, so its failure has surfaced by now.
  vi.advanceTimersByTime(2000)
  expect(errors).toHaveBeenCalledOnce()
})

it('customer service begins with its menu, and shows it again only when it is asked for', () => {
  const lin = personOf('1001')!
  const answersTo = (message: string) => {
    const before = messagesOf('system', '901', '1001').length
    advise(lin, { receiver_id: '901', message })
    vi.advanceTimersByTime(2000)
    return messagesOf('system', '901', '1001').length - before
  }
  const menu = answersTo('你好')
  // Six menu messages are sent unconditionally, hence more than 5. Elements run in order: the
  // question finds the menu already known, then 菜单 makes `advise` forget that.
  expect([menu > 5, answersTo('订单怎么退款'), answersTo('菜单')]).toEqual([true, 1, menu])
})
