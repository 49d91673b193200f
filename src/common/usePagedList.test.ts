/*
 * Checks how `usePagedList` walks through a server's pages: when it ends, which answers it drops,
 * and how it recovers from failures, logins and rows that leave the server. Some tests hold each
 * request open and answer out of order, others use a `load` that replies by page number. The page
 * numbers asked for matter as much as the rows, since a skipped or repeated page shows there
 * first.
 */
import type { PagedList, RowsPage } from '@/common/usePagedList'
import type { Page } from '@/phone/pages'
import { beforeEach, expect, it, vi } from 'vitest'
import { createApp, defineComponent, effectScope } from 'vue'
import { mapPage, neat } from '@/common/api/neat'
import { usePagedList } from '@/common/usePagedList'
import { pageKey } from '@/phone/page'
import { emitPage } from '@/phone/pages'
import { signals } from '@/phone/simulate'
import { ui } from '@/phone/ui'

/** A server whose answers come when the test says so. */
function server() {
  // Kept in the order of the requests, so a test can settle an older one after a newer one.
  const calls: { page: number, answer: (page: RowsPage<string>) => void, fail: (reason?: unknown) => void }[] = []
  const load = (page: number) => new Promise<RowsPage<string>>((answer, fail) => calls.push({ page, answer, fail }))
  return { calls, load }
}

beforeEach(() => ui.toast = undefined)

/**
 * Ten rows make a full page here; a bare array with fewer ends the list.
 */
const full = Array.from({ length: 10 }, (_, index) => `row ${index}`)

it.each<[string, RowsPage<string>[], number]>([
  ['a short page', [full, full, ['last']], 21],
  ['an empty page', [full, []], 10],
  ['nothing in place of one', [full, null as never], 10],
  ['the number of pages', [{ list: full, count: 2 }, { list: full, count: '2' }], 20],
  ['a record that tells of no further page', [{ list: full }], 10],
  ['a flag', [{ list: ['a'], more: true }, { list: ['b'], more: false }], 2],
  ['a record without rows', [{ count: 0 }], 0],
])('ends with %s', async (_, pages, rows) => {
  const load = vi.fn((page: number) => pages[page - 1]!)
  const list = usePagedList(load)
  // More calls than any case has pages, so a list that did not stop would ask for too many and
  // fail the check of page numbers.
  for (let i = 0; i < 5; i++)
    await list.next()
  expect(load.mock.calls.flat()).toEqual(pages.map((_, index) => index + 1))
  expect(list.rows).toHaveLength(rows)
  expect(list.state).toBe('ended')
})

it.each([
  ['as they came', (page: string[]) => page],
  ['as the app shows them', (page: string[]) => mapPage(page, row => `${row}!`)],
])('goes on after a page on which one row was null, with rows %s', async (_, show) => {
  // Without the null, page 1 has 9 rows and looks short, yet the list must go on: 9 + 10 + 5 = 24.
  // The second case shows that mapping the rows does not lose this.
  const pages = [[null, ...full.slice(1)], full, full.slice(5)]
  const list = usePagedList(page => show(neat(pages[page - 1]) as string[]))
  for (let i = 0; i < 5; i++)
    await list.next()
  expect(list).toMatchObject({ rows: { length: 24 }, state: 'ended', page: 3 })
})

it('keeps the rows while it reloads, and drops answers that come too late', async () => {
  const { calls, load } = server()
  const list = usePagedList(load)
  void list.next()
  calls[0]!.answer(full)
  await vi.waitFor(() => expect(list.state).toBe('idle'))

  void list.next()
  void list.next()
  // The second `next` adds no request while page 2 is on its way.
  expect(calls).toHaveLength(2)
  const first = list.reload()
  const second = list.reload()
  // Both belong to requests that the second reload has overtaken: neither the rows nor the failure
  // may touch the list.
  calls[1]!.answer(['late page 2'])
  calls[2]!.fail('late failure')
  await new Promise(resolve => setTimeout(resolve))
  expect(list).toMatchObject({ rows: full, state: 'loading', page: 1 })

  calls[3]!.answer(['new'])
  // The first reload has to resolve as well, though its own request failed and was dropped.
  await Promise.all([first, second])
  expect(list).toMatchObject({ rows: ['new'], state: 'ended' })

  void list.restart()
  // Checked without waiting: unlike `reload`, `restart` empties the rows at once.
  expect(list).toMatchObject({ rows: [], loaded: false })
})

it('after a step, news that come late bring nothing back, and news that fail say nothing', async () => {
  const { calls, load } = server()
  const list = usePagedList(load, { failure: '操作失败' })
  void list.next()
  calls[0]!.answer(['a', 'b'])
  await vi.waitFor(() => expect(list.state).toBe('ended'))

  const late = list.renew()
  list.remove(row => row === 'a')
  // Still holds 'a', as it was asked for before the step; taking it would bring the removed row
  // back.
  calls[1]!.answer(['a', 'b'])
  // The third request has to be out by now, before anything is awaited. Its failure shows in
  // `state`, but raises no toast despite `failure`.
  calls[2]!.fail({ msg: '服务器忙' })
  await late
  expect([list.rows, list.state, ui.toast]).toEqual([['b'], 'failed', undefined])
})

it('answers whoever asks while a page is on its way once that has come', async () => {
  const { calls, load } = server()
  const list = usePagedList(load)
  void list.next()
  const second = list.next()
  calls[0]!.answer(full)
  await second
  // The second call waited for page 1 and did not go on to page 2 by itself.
  expect([calls.length, list.rows.length]).toEqual([1, 10])
})

it('asks again for the page that failed', async () => {
  const answers = [() => full, () => Promise.reject(new Error('offline')), () => Promise.reject({ msg: '服务器忙' }), () => ['last']]
  const load = vi.fn((_page: number) => answers.shift()!())
  // Keeps the expected `Error` out of the test output.
  const quiet = vi.spyOn(console, 'error').mockReturnValue()
  const list = usePagedList(load, { failure: '操作失败' })
  await list.next()
  await list.next()
  expect(list).toMatchObject({ rows: full, state: 'failed' })
  await list.next()
  expect(ui.toast?.title).toBe('服务器忙')
  await list.next()
  // A failure does not move the page on: page 2 is asked for until it comes, and the rows of page
  // 1 stay.
  expect(load.mock.calls.flat()).toEqual([1, 2, 2, 2])
  expect(list.rows).toEqual([...full, 'last'])
  quiet.mockRestore()
})

it('asks once for a burst of requests, and no more when its page has gone', async () => {
  vi.useFakeTimers()
  const load = vi.fn((_page: number) => full)
  const scope = effectScope()
  const list = scope.run(() => usePagedList(load, { wait: 200 }))!
  void list.reload()
  await vi.advanceTimersByTimeAsync(150)
  void list.restart()
  // The second request starts the wait anew: at 150 + 199 = 349 ms nothing has gone out, and at
  // 350 ms one request does.
  await vi.advanceTimersByTimeAsync(199)
  expect(load).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1)
  expect(load.mock.calls).toEqual([[1]])

  const pending = list.next()
  scope.stop()
  await vi.advanceTimersByTimeAsync(500)
  // Has to settle although its request is never sent, or whoever awaits it would hang.
  await pending
  expect(load).toHaveBeenCalledOnce()
  // Other tests here wait with real timers.
  vi.useRealTimers()
})

it('gets a failed page once the phone is connected again, while somebody looks', async () => {
  const { calls, load } = server()
  const page = effectScope()
  const list = page.run(() => usePagedList(load))!
  const first = list.next()
  calls[0]!.fail()
  await first
  signals.emit('network')
  signals.emit('network')
  // The first signal asks for page 1 again; the second finds that request under way and adds none.
  expect(calls.map(({ page }) => page)).toEqual([1, 1])
  calls[1]!.fail()
  // Failed once more, the list would answer another signal, so the silence after `stop` means
  // something.
  await vi.waitFor(() => expect(list.state).toBe('failed'))
  page.stop()
  signals.emit('network')
  expect(calls).toHaveLength(2)
})

it('brings all that a guest saw again for whoever has signed in, and to one\'s own page only what failed', async () => {
  // Only the listeners are needed: the list hooks into the page provided under `pageKey`, and
  // `emitPage` calls what it left there.
  const page = { listeners: {} } as Page
  let reader = 'guest'
  let list!: PagedList<string>
  const app = createApp(defineComponent(() => {
    list = usePagedList((number) => {
      if (!reader)
        throw { code: 530 }
      return { list: [`${reader} ${number}`], more: true }
    })
    return () => ''
  }))
  app.provide(pageKey, page).mount(document.createElement('div'))
  await list.next()
  await list.next()
  reader = 'user'
  // With `true` both loaded pages come again for the new reader, and the list stays at page 2.
  await Promise.all(emitPage(page, 'signIn', true))
  expect(list).toMatchObject({ rows: ['user 1', 'user 2'], page: 2, state: 'idle' })
  reader = ''
  await list.next()
  reader = 'again'
  // The first login fetches the failed page 3; the second finds nothing failed and must not load
  // or add anything.
  for (let login = 0; login < 2; login++)
    await Promise.all(emitPage(page, 'signIn', false))
  expect(list).toMatchObject({ rows: ['user 1', 'user 2', 'again 3'], page: 3, state: 'idle' })
})

it('skips nobody when rows leave the server\'s list: those on show stay, what was on its way is asked for anew', async () => {
  let orders = Array.from({ length: 25 }, (_, index) => index)
  // The slice is cut when the request arrives, so rows confirmed later are still in an answer on
  // its way.
  const load = vi.fn(async (page: number) => ({ list: orders.slice((page - 1) * 10, page * 10), count: Math.ceil(orders.length / 10) }))
  const list = usePagedList(load, { key: row => row })
  const confirm = (done: number) => {
    orders = orders.filter(order => order !== done)
    list.detach()
  }
  await list.next()
  confirm(3)
  // Without order 3, row 10 has moved up to the server's page 1 and page 2 starts at 11. Only
  // asking for page 1 again brings row 10, and `key` keeps the other nine from showing twice.
  await list.next()
  expect(list.rows).toEqual(Array.from({ length: 11 }, (_, index) => index))
  const late = list.next()
  // Order 5 leaves while a page is on its way, so that page's bounds no longer fit the server's
  // list.
  confirm(5)
  await late
  while (list.state !== 'ended')
    await list.next()
  // Orders 3 and 5 are still on show, and no row is missing or doubled.
  expect(list.rows).toEqual(Array.from({ length: 25 }, (_, index) => index))
  await list.reload()
  // Only a reload lets go of the confirmed ones: 0, 1, 2, 4, 6 and on to 11.
  expect(list.rows).toEqual(orders.slice(0, 10))
})
