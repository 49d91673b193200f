/*
 * Drives a Socket from the server's side on a faked clock. The replaced openSocket records each
 * opened line in a list, newest last, and the tests call its handlers by hand to open, break or
 * close it. They then count the lines, the pings, the requests that bind a client_id and the calls
 * to the owner, which show when it connects again, loads again or keeps still.
 */
import type { SocketHandlers } from '@/phone/socket'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { server } from '@/common/api/testing'
import { phone } from '@/phone/simulate'
import { openSocket } from '@/phone/socket'
import { loading, ui } from '@/phone/ui'
import { Socket } from './socket'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))
// Vitest lifts these mocks above the imports, so Socket gets the replaced modules.
vi.mock('@/phone/socket', () => ({ openSocket: vi.fn() }))

/** One line to the server, played by the test. */
interface Line extends SocketHandlers { sent: string[], closing?: () => void }

let lines: Line[]
const chat = { refreshChatData: vi.fn(async () => {}), receiveMessage: vi.fn() }
/**
 * No hook resets this, so a test that sets it has to set it back.
 */
let away = false
let own: Socket
const client = () => own
const line = () => lines.at(-1)!
/**
 * A broken line reports the error first and the close after it, and both must lead to a single new
 * try.
 */
function drop(of = line()) {
  of.error()
  of.close()
}
/**
 * The async form also lets waiting promises settle, so zero seconds is enough to run what follows
 * an answer.
 */
const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1000)

beforeEach(() => {
  vi.useFakeTimers()
  server.reset()
  lines = []
  vi.mocked(openSocket).mockImplementation((_, handlers) => {
    const opened: Line = { ...handlers, sent: [] }
    lines.push(opened)
    return {
      send: text => opened.sent.push(text),
      // The close stays pending until the test calls closing, which leaves room to stop and
      // connect in the meantime.
      close: () => new Promise<void>(resolve => opened.closing = () => {
        opened.close()
        resolve()
      }),
    }
  })
  chat.refreshChatData.mockReset()
  chat.receiveMessage.mockReset()
  own = new Socket({ url: 'ws://server', owner: { refresh: chat.refreshChatData, receive: chat.receiveMessage, isAway: () => away } })
})
// Dialogs and the loading notice are shared by all tests and would leak into the next one.
afterEach(() => {
  ui.dialogs.length = 0
  ui.loading = undefined
  vi.useRealTimers()
})

it('loads the lists once with every connection, after binding it, and keeps it alive', async () => {
  await client().connectSocket()
  line().open()
  expect(chat.refreshChatData).not.toHaveBeenCalled()
  line().message('{"type":"init","client_id":"a"}')
  await seconds(0)
  expect([server.sent.length, chat.refreshChatData.mock.calls.length]).toEqual([1, 1])
  await seconds(61)
  // One ping at 30 seconds and one at 60.
  expect(line().sent).toEqual(['ping', 'ping'])
  line().close()
  await seconds(3)
  line().open()
  await seconds(31)
  // The closed line gets no further ping, and the new one starts its own 30 seconds.
  expect(lines.map(({ sent }) => sent.length)).toEqual([2, 1])
})

it('binds each new connection to the login and hands on everything else', async () => {
  await client().connectSocket()
  const message = '{"type":"friend","message":"\\"init\\""}'
  // A repeated client_id is not bound twice and an empty one not at all. The last message has init
  // only inside its text, so it is handed on unchanged.
  for (const text of ['{"type":"init","client_id":"a"}', '{"type":"init","client_id":"a"}', '{"type":"init","client_id":""}', message])
    line().message(text)
  expect(server.sent).toEqual([['/live-chat/bin-user', { client_id: 'a' }]])
  expect([client().client_id, vi.mocked(chat.receiveMessage).mock.calls]).toEqual(['a', [[message]]])
})

it('binds and loads again what failed, with the next heartbeat', async () => {
  vi.spyOn(console, 'warn').mockReturnValue()
  const loads = vi.mocked(chat.refreshChatData)
  const counts = async (time: number) => {
    await seconds(time)
    return [server.sent.length, loads.mock.calls.length]
  }
  await client().connectSocket()
  line().open()
  server.answers['/live-chat/bin-user'] = Promise.reject(new Error('offline'))
  line().message('{"type":"init","client_id":"a"}')
  expect(await counts(29)).toEqual([1, 0])
  server.answers = {}
  loads.mockRejectedValueOnce(new Error('offline'))
  // The heartbeat at 30 seconds binds again and its load fails, the one at 60 only loads again,
  // and later ones find nothing left to do.
  expect([await counts(2), await counts(30), await counts(60)]).toEqual([[2, 1], [2, 2], [2, 2]])
})

it('leaves the mask of an action alone, whenever it began', async () => {
  await client().connectSocket()
  line().open()
  drop()
  await seconds(3)
  drop()
  expect(ui.loading?.title).toContain('2')
  // The action's mask replaces the notice of the second try. From here neither a further drop nor
  // the successful open may change or hide it.
  loading.show('', { mask: true })
  await seconds(3)
  drop()
  expect(ui.loading).toMatchObject({ title: '', mask: true })
  await seconds(3)
  line().open()
  expect(ui.loading).toMatchObject({ title: '', mask: true })
})

it('tries nine times, says so from the second try on, then asks', async () => {
  await client().connectSocket()
  line().open()
  drop()
  const shown = []
  for (let turn = 0; turn < 10; turn++) {
    shown.push(ui.loading?.title.match(/\d+/)?.[0])
    await seconds(3)
    // Ten lines are the first one and nine tries. The tenth wait opens none and ends in the
    // question, so there is nothing to drop.
    if (turn < 9)
      drop()
  }
  expect(shown).toEqual([undefined, '2', '3', '4', '5', '6', '7', '8', '9', '10'])
  expect([lines.length, ui.loading, ui.dialogs[0]?.content]).toEqual([10, undefined, '网络连接失败，是否尝试重连？'])

  ui.dialogs[0]!.answer(true)
  // Saying yes starts another wait of three seconds instead of connecting at once.
  await seconds(2)
  expect([lines.length, ui.loading]).toEqual([10, undefined])
  await seconds(1)
  line().open()
  drop()
  // The successful open has set the count back, so this drop is a first one again and shows no
  // notice.
  expect(ui.loading).toBeUndefined()

  for (let turn = 0; turn < 10; turn++) {
    await seconds(3)
    if (turn < 9)
      drop()
  }
  expect(ui.dialogs).toHaveLength(1)
  // The network returns before the user has answered.
  await client().connectSocket()
  line().open()
  expect(ui.dialogs).toHaveLength(0)
})

it('leaves a dropped line alone in the background and after a stop', async () => {
  await client().connectSocket()
  line().open()
  away = true
  drop()
  await seconds(10)
  away = false
  await client().connectSocket()
  line().open()
  line().close()
  await client().stop()
  await seconds(10)
  // Each call of connectSocket opened one line. Neither the drop while away nor the close just
  // before the stop led to another.
  expect(lines).toHaveLength(2)
})

it.each([['wifi', 2], ['none', 1]] as const)('after a stop, with %s, opens %i lines when the first one fails', async (network, count) => {
  phone.networkType = network
  await client().stop()
  await client().connectSocket()
  // The network is back before the drop in both rows, so the difference comes from what it was
  // during the stop and the connect.
  phone.networkType = 'wifi'
  drop()
  await seconds(3)
  expect(lines).toHaveLength(count)
})

it('has one live line, however fast it is stopped and connected', async () => {
  await client().connectSocket()
  line().open()
  const first = line()
  for (let reset = 0; reset < 3; reset++) {
    void client().stop()
    void client().connectSocket()
  }
  // While the first line is still closing, three rounds of stop and connect open nothing; once it
  // has closed, they add one line together.
  expect(lines).toHaveLength(1)
  first.closing!()
  await seconds(0)
  expect(lines).toHaveLength(2)
  line().open()

  // Late news of the first line.
  drop(first)
  first.message('{"type":"init","client_id":"old"}')
  await seconds(31)
  // The old line's drop starts no new try, its client_id is not bound, and the live line keeps its
  // own heartbeat.
  expect([lines.length, line().sent, server.sent]).toEqual([2, ['ping'], []])

  void client().connectSocket()
  // The last call wins: a stop right after a connect leaves no line to come.
  void client().stop()
  line().closing!()
  await seconds(10)
  expect(lines).toHaveLength(2)
})
