/*
 * Follows links and presses tip buttons against a simulated phone and a fake server, and checks
 * both whether the user was asked and what was opened. The phone, the server and the spy on
 * `pages.open` are shared by all tests, so they are emptied before each one.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { server } from '@/common/api/testing'
import { pages } from '@/phone/pages'
import { phone } from '@/phone/simulate'
import { ui } from '@/phone/ui'
import { $config } from '@/settings'
import { openLink, pressTipButton } from './links'

// Vitest lifts this above the imports, so `links` already loads with the fake api.
vi.mock('@/common/api/api', () => import('@/common/api/testing'))

const own = $config.baseUrl
const open = vi.spyOn(pages, 'open').mockResolvedValue(true)
phone.quiet = true

beforeEach(() => {
  server.reset()
  phone.opened = []
  open.mockClear()
})

/** Follows a link, says yes if there is a question, and tells whether there was one. */
async function follow(link: string) {
  // Not awaited: the promise may hang on the dialog that the next lines answer, and awaiting it
  // here would never end.
  void openLink(link)
  const [question] = ui.dialogs
  question?.answer(true)
  // A turn of the timer queue lets the pending promises finish before the results are read.
  await new Promise(resolve => setTimeout(resolve))
  // Addresses for the browser and pages of the app are recorded in different places; joined, a row
  // can show that a link went to one and not also to the other.
  return { asked: !!question, opened: [...phone.opened, ...open.mock.calls.flat()] }
}

// Each row gives a name, the link, whether a question is expected, and what opens after a yes. An
// empty list means that even a yes opens nothing.
it.each<[string, string, boolean, string[]]>([
  ['a web page', 'https://a.example/x?y=1', true, ['https://a.example/x?y=1']],
  ['a stranger who wants no question', 'https://a.example/?Popup=no', true, ['https://a.example/?Popup=no']],
  ['a stranger who dresses up as us', `https://${new URL(own).host}@a.example/?Popup=no`, true, [`https://${new URL(own).host}@a.example/?Popup=no`]],
  ['our own page', `${own}/help?Popup=no`, false, [`${own}/help?Popup=no`]],
  ['a page of the app', '/pages/util/agreement?code=2&jumpMethod=local', true, ['/pages/util/agreement?code=2']],
  ['a page of the app without a question', '/pages/util/agreement?code=2&jumpMethod=local&Popup=no', false, ['/pages/util/agreement?code=2&Popup=no']],
  ['a script', 'javascript:alert(1)//?jumpMethod=local&Popup=no', true, []],
  ['another app', 'weixin://pay?Popup=no', true, []],
])('follows %s', async (_, link, asked, opened) => {
  expect(await follow(link)).toEqual({ asked, opened })
})

it('posts for a button, and does nothing for buttons of later versions', async () => {
  pressTipButton({ btn_text: '同意', btn_type: '4', btn_url: '/live-chat/agree', data: { id: '7' } })
  // Its address is the same as above, so a wrongly sent request would appear as a second entry in
  // `server.sent`.
  pressTipButton({ btn_text: '新', btn_type: '9', btn_url: '/live-chat/agree' })
  await vi.waitFor(() => expect(server.sent).toEqual([['/live-chat/agree', { id: '7' }]]))
})
