/*
 * Loses a gift and gives it again, with a different chat record on the server in each row, to see
 * whether the second call finds the earlier gift, gives anew or asks. The rows vary the id, title
 * and receiver of the recorded gift, and whether `after` is known.
 */
import { messageKind } from '@contract'
import { expect, it, vi } from 'vitest'
import { server } from '@/common/api/testing'
import { newMessage } from '@/common/chat/message'
import { ui } from '@/phone/ui'
import { signIn } from '@/store/modules/chat/testing'
import { giveOnce } from './giveOnce'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))

const people = { 大鹏: { user_id: '9', name: '大鹏', picture: '' }, 阿杰: { user_id: '2', name: '阿杰', picture: '' } }
const present = (title: string, to: keyof typeof people) => ({ title, gift_url: '', money: 10, name2: people[to] })

// An id equal to `after`, as in the second row, belongs to a gift that was there before this one.
it.each<[string, id: string, there: object, after: string | undefined, outcome: 'found' | 'given' | 'asked']>([
  ['has arrived, by a clock an hour behind this phone\'s', '12', present('小红花', '大鹏'), '11', 'found'],
  ['looks like one from before', '11', present('小红花', '大鹏'), '11', 'given'],
  ['never arrived, but another gift has', '12', present('热咖啡', '大鹏'), '11', 'given'],
  ['never arrived, but one for somebody else has', '12', present('小红花', '阿杰'), '11', 'given'],
  ['may be one from before', '12', present('小红花', '大鹏'), undefined, 'asked'],
])('a lost gift that %s', async (_, id, there, after, outcome) => {
  await signIn()
  const lost = { errMsg: 'request:fail' }
  const give = (post: () => Promise<string>) => giveOnce({ to: '301', after, message: newMessage({ status: messageKind.gift, bz: present('小红花', '大鹏') }, { type: 'group', me: { user_id: 'me' } }) }, post, outcome)
  server.answers['/live-chat/chat-record'] = Promise.reject(lost)
  // The record can't be read either, so the first call ends with the error and the gift stays in
  // doubt.
  await expect(give(() => Promise.reject(lost))).rejects.toBe(lost)

  // With `after` known the record is dated 3700 seconds back, over an hour, so the times alone
  // would not show that gift 12 came after 11.
  const send_time = Date.now() / 1000 - (after ? 3700 : 0)
  server.answers['/live-chat/chat-record'] = { sql: [{ id, user_id: 'me', status: messageKind.gift, bz: JSON.stringify(there), send_time }] }
  const again = give(async () => 'given').then(({ answer, earlier }) => answer ?? (earlier && 'found'), () => 'asked')
  // There is a match but no `after`, so `giveOnce` can't tell and a dialog opens; answering false
  // makes the call reject, which counts as 'asked'.
  if (outcome === 'asked') {
    await vi.waitFor(() => expect(ui.dialogs).toHaveLength(1))
    ui.dialogs[0]!.answer(false)
  }
  expect(await again).toBe(outcome)
})
