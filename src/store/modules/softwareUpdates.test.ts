/*
 * Follows an update from the server's status to its end: no news, the way to the store, leaving
 * the app, or a package that is checked against its digest and installed. Server, download and
 * phone are simulated, while dialogs wait in `ui.dialogs`, so a test has to answer or dismiss them
 * before the call that opened them can end. The callbacks and the lists in `phone` show the
 * outcome.
 */
import type { Page } from '@/phone/pages'
import { createHash } from 'node:crypto'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { server } from '@/common/api/testing'
import { customModal } from '@/common/customModal'
import { app } from '@/phone/app'
import { download, phoneFile } from '@/phone/http'
import { pages } from '@/phone/pages'
import { phone } from '@/phone/simulate'
import { dismissTopmost, ui } from '@/phone/ui'
import { useSoftwareUpdatesStore } from './softwareUpdates'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))
// Replaces `download` alone; `phoneFile` from the same module stays real, as the package tests
// build their file with it.
vi.mock('@/phone/http', async original => ({ ...await original<object>(), download: vi.fn() }))

const quit = vi.spyOn(app, 'quit').mockResolvedValue()
const callbacks = { success: vi.fn(), noUpdate: vi.fn(), error: vi.fn() }
const check = (type?: 'appInit') => useSoftwareUpdatesStore().checkUpdate({ type, ...callbacks })
const offers = (status: unknown) => server.answers['/chat/version-control'] = { status, note: '更快了', url: 'https://store.example' }

/** Checks, and answers the question that comes. */
async function answer(reply: () => void, type?: 'appInit') {
  // Not awaited yet: the check ends after its question is answered, so awaiting it here would
  // hang.
  const done = check(type)
  await vi.waitFor(() => expect(ui.dialogs).toHaveLength(1))
  reply()
  await done
}
const cancel = () => ui.dialogs[0]!.answer(false)

beforeEach(() => {
  localStorage.clear()
  vi.clearAllMocks()
  server.reset()
  setActivePinia(createPinia())
  Object.assign(phone, { opened: [], installed: [], quiet: true })
})

it('tells when there is nothing new, and when nobody knows', async () => {
  offers(0)
  await check()
  server.answers['/chat/version-control'] = Promise.reject(new Error('no network'))
  await check()
  expect([callbacks.noUpdate, callbacks.error, callbacks.success].map(({ mock }) => mock.calls.length)).toEqual([1, 1, 0])
})

it('leads to the store, and asks again after five minutes or at the next launch', async () => {
  offers('1')
  await answer(() => ui.dialogs[0]!.answer(true))
  expect([phone.opened, callbacks.success.mock.calls.length]).toEqual([['https://store.example'], 0])
  // Dismissing and declining both let the app go on, which makes two calls of `success`; the way
  // to the store made none.
  await answer(dismissTopmost)
  await answer(cancel)
  expect(callbacks.success).toHaveBeenCalledTimes(2)

  const asked = server.sent.length
  // Less than five minutes after the last answer nothing is sent, while 'appInit' asks all the
  // same.
  await check()
  expect(server.sent).toHaveLength(asked)
  await answer(cancel, 'appInit')
  // The inner `Date.now()` is read before the spy replies, so the clock stands still exactly five
  // minutes ahead.
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 300_000)
  await answer(cancel)
  expect(quit).not.toHaveBeenCalled()
})

it('asks once, however often the server tells of the update', async () => {
  offers(1)
  const first = check()
  await vi.waitFor(() => expect(ui.dialogs).toHaveLength(1))
  // Ends while the first question is still open, and adds no second one.
  await check()
  expect(ui.dialogs).toHaveLength(1)
  cancel()
  await first
})

it('ends the app that must not go on', async () => {
  // With this status, declining quits the app and `success` isn't called.
  offers(3)
  await answer(cancel)
  expect([quit.mock.calls.length, callbacks.success.mock.calls.length]).toEqual([1, 0])
})

describe('a package', () => {
  const content = new Blob(['files'])
  const sha256 = createHash('sha256').update('files').digest('hex')
  const url = 'https://updates.example/app.zip'
  const restart = vi.spyOn(app, 'restart').mockReturnValue()
  /** Words that keep themselves when the app leaves the screen, like those of a talk. */
  const keep = vi.fn()
  app.onHide(keep)
  /** Goes through the dialogs that follow, and gives their words. */
  async function tellOf(done: Promise<void>) {
    const words: string[] = []
    // Runs while `done` is pending. The words are taken before the dialog is dismissed, and
    // dismissing it lets the update go on.
    const reader = setInterval(() => {
      words.push(...ui.dialogs.map(({ content }) => content))
      dismissTopmost()
    })
    await done
    clearInterval(reader)
    return words
  }

  it.each([
    ['without a digest', { url }],
    ['from an open line', { url: 'http://updates.example/app.zip', sha256 }],
    ['with another content', { url, sha256: sha256.replace(/^./, digit => digit === '0' ? '1' : '0') }],
  ])('%s is thrown away, and the person told', async (_, offer) => {
    vi.mocked(download).mockResolvedValue(phoneFile(content, 'app.zip'))
    expect(await tellOf(useSoftwareUpdatesStore().downloadWgt(offer))).toEqual(['更新包下载失败或未通过安全校验，已丢弃'])
    expect([phone.installed, restart.mock.calls]).toEqual([[], []])
  })

  it.each([
    ['the app starts anew', [], 1],
    ['waits for the next start when somebody goes on writing', [{ unsaved: new Set([() => true]) } as Page], 0],
  ])('that is the offered one is installed, and %s', async (_, stack, restarts) => {
    vi.spyOn(pages, 'stack', 'get').mockReturnValue(stack)
    vi.spyOn(customModal, 'showModal').mockRejectedValue(undefined)
    vi.mocked(download).mockResolvedValue(phoneFile(content, 'app.zip'))
    // The digest in capitals still matches, so its case doesn't matter.
    expect(await tellOf(useSoftwareUpdatesStore().downloadWgt({ url, sha256: sha256.toUpperCase() }))).toEqual(['应用资源更新完成！'])
    // `keep` is called as often as the app restarts: once when nothing is unsaved, so that drafts
    // are kept, and not at all when the restart is put off.
    expect([phone.installed.length, keep.mock.calls.length, restart.mock.calls.length]).toEqual([1, restarts, restarts])
  })
})
