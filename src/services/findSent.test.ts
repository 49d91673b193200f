/*
 * Checks that hasArrived finds one message among thousands without reading them all. A simulated
 * chat record answers page by page, and each case sets when the message left, when it appeared and
 * for which hour it was scheduled. The hit and the miss count towards the same limit of requests.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { server } from '@/common/api/testing'
import { writeSignUrl } from '@/common/chat/signUrl'
import { formatDate2 } from '@/common/tool/dates'
import { signIn } from '@/store/modules/chat/testing'
import { useUserStore } from '@/store/modules/user'
import { hasArrived } from './findSent'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))

const RECORD = '/live-chat/chat-record'
const HOUR = 3_600_000
const now = Date.now()
const circle = { type: 'room', id: '201' } as const
const left = (at: number) => writeSignUrl({ uid: '1', ChatId: '201', ChatCode: 'room', raiseID: at.toString(36) })

beforeEach(signIn)

/** A circle where somebody has said something every three minutes for two weeks, and the person this. */
function busy(SignUrl: string, at: number) {
  const row = { user_id: '2', content: '', status: '0', bz: '' }
  // At 20 messages an hour a page of 20 covers about one hour, and 7000 reach back 350 hours, past
  // the oldest case at 300.
  const said = [
    ...Array.from({ length: 7000 }, (_, index) => ({ ...row, id: String(index), send_time: (now - index * HOUR / 20) / 1000 })),
    { ...row, id: 'mine', user_id: useUserStore().userInfo.user_id, send_time: at / 1000, SignUrl },
  ].sort((a, b) => b.send_time - a.send_time)
  server.answers = {
    // A getter, so that each request gets the page it has just asked for. Rows are reversed
    // because the search takes the first as the oldest.
    get [RECORD]() {
      const { page, num } = server.sentTo(RECORD).at(-1) as { page: number, num: number }
      return { sql: said.slice((page - 1) * num, page * num).reverse() }
    },
  }
}

it.each<[string, tried: number, appeared: number, scheduled?: number]>([
  ['at once', 300, 300],
  ['at its hour', 300, 100, 100],
  ['after its hour, which had passed', 200, 200, 300],
  ['just now', 0, 0],
])('finds in a busy circle, without reading all of it, what has come there long ago: %s', async (_, tried, appeared, scheduled) => {
  const SignUrl = left(now - tried * HOUR)
  busy(SignUrl, now - appeared * HOUR)
  const hour = scheduled && formatDate2(now - scheduled * HOUR, 'yyyy-MM-dd hh:mm')
  expect(await hasArrived(circle, SignUrl, hour || '')).toBe(true)
  // One millisecond later makes a raiseID that no row carries, so the search has to stop at its
  // lower bound.
  expect(await hasArrived(circle, left(now - tried * HOUR + 1), hour || ''), 'what has not').toBe(false)
  expect(server.sentTo(RECORD).length).toBeLessThan(150)
})
