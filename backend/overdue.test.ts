/*
 * Moves the clock six weeks ahead, one request a day, and then checks the ledger against the chat.
 * A coin request is booked and opened first; once the days have passed, each person's statements
 * and messages since the start are compared. Ledger, messages and people are read straight from
 * the world's modules, not through calls.
 */
import { expect, it, vi } from 'vitest'
import { useBackend } from './testClient'
import { messages } from './world/chat/chats'
import { ask } from './world/chat/requests'
import { seeded } from './world/content/contents'
import { balanceOf, book, heldFor, statementOf } from './world/money/ledger'
import { people } from './world/people/people'

const { call } = useBackend()

const DAY = 86_400_000
const sum = (numbers: number[]) => numbers.reduce((total, number) => total + number, 0)

it('six weeks later nothing is held for what is over, and whoever got money has heard of it, once', async () => {
  const begun = Date.now()
  const coins = balanceOf('1002', 'coins')
  ask({ from: '1002', to: '1013', circle: '206', content: '', remark: '', paid: book({ user_id: '1002', account: 'coins', amount: -20, title: '关注圈子' }), coins: 20 })
  // What is held for these tasks stays held to the end; whatever is above it has to be gone by
  // then.
  const rewards = sum(Array.from({ length: 20 }, (_, index) => heldFor(`task ${index}`)))
  const all = () => sum(people.map(({ user_id }) => balanceOf(user_id, 'held')))
  expect(all()).toBeGreaterThan(rewards)

  // Only Date is faked, so real timers still run and awaited calls can finish.
  vi.useFakeTimers({ toFake: ['Date'] })
  try {
    for (let day = 1; day <= 42; day++) {
      vi.setSystemTime(begun + day * DAY)
      await call('/public/get-user-agreement?code=1')
    }
  }
  finally {
    vi.useRealTimers()
  }
  expect([all(), balanceOf('1002', 'coins')]).toEqual([rewards, coins])

  // Whoever organises something without a date hears once of all who wanted to come that day.
  const cancelled = messages.filter(({ to, message }) => to === seeded('羽毛球拉线，两支一起穿').user_id && message === '「羽毛球拉线，两支一起穿」一直没有开始，报名已取消')
  expect(new Set(cancelled.map(({ at }) => at)).size).toBe(cancelled.length)

  for (const { user_id, name } of people) {
    const heard = messages.filter(({ to, at, message }) => to === user_id && at > begun && /(?:已退回|已原路退回|已转入余额)$/.test(message))
    // Payment and message are matched by an equal `at`, which works because the faked clock stands
    // still between two settings.
    const got = (['money', 'outside', 'coins'] as const).flatMap(account => statementOf(user_id, account)).filter(({ at, amount, title }) => at > begun && amount > 0 && title !== '教练团队分成')
    expect(got.filter(({ at }) => !heard.some(message => message.at === at)).map(({ title, amount }) => `${name}: ${title} ${amount}`)).toEqual([])
    expect(heard.filter(({ at }) => !got.some(movement => movement.at === at)).map(({ message }) => `${name}: ${message}`)).toEqual([])
    // One message may cover several payments of the same moment, so fewer messages are fine, but
    // not more.
    expect(heard.length, name).toBeLessThanOrEqual(got.length)
  }
})
