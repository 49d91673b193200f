/*
 * These tests run openSocket against a real echo server on the loopback address. Each test
 * collects its callbacks, in order, in a `heard` list, so order, absence and repetition of reports
 * can all be checked by comparing arrays.
 */
import type { AddressInfo } from 'node:net'
import { afterAll, afterEach, beforeAll, expect, it, vi } from 'vitest'
import { WebSocket, WebSocketServer } from 'ws'
import { phone } from './simulate'
import { openSocket } from './socket'

// openSocket takes the global WebSocket, both to connect and for its OPEN constant.
vi.stubGlobal('WebSocket', WebSocket)
const server = new WebSocketServer({ port: 0, host: '127.0.0.1' })
let url = ''

beforeAll(() => {
  url = `ws://127.0.0.1:${(server.address() as AddressInfo).port}`
  server.on('connection', line => line.on('message', text => line.send(`echo ${text}`)))
})
// A test that fails while the network is 'none' would otherwise leave the next one offline.
afterEach(() => phone.network('wifi'))
afterAll(() => server.close())

function open(address = url) {
  const heard: string[] = []
  const socket = openSocket(address, {
    open: () => heard.push('open'),
    message: text => heard.push(text),
    close: () => heard.push('close'),
    error: () => heard.push('error'),
  })
  return { socket, heard }
}

it('talks, and has reported the close when close() resolves', async () => {
  const { socket, heard } = open()
  // Still connecting, so this is dropped: no 'echo too early' turns up below.
  socket.send('too early')
  await vi.waitFor(() => expect(heard).toEqual(['open']))
  socket.send('ping')
  await vi.waitFor(() => expect(heard).toContain('echo ping'))
  await socket.close()
  await socket.close()
  expect(heard).toEqual(['open', 'echo ping', 'close'])
})

it('does not wait for ever for a dead line', async () => {
  const { socket, heard } = open()
  await vi.waitFor(() => expect(heard).toEqual(['open']))
  // A paused line reads no close frame and so answers none; only the one-second limit in close()
  // ends the wait.
  for (const line of server.clients)
    line.pause()
  await socket.close()
  expect(heard).toEqual(['open', 'close'])
})

it('reports a failure once: no server, no address, network gone', async () => {
  const lost = open()
  await vi.waitFor(() => expect(lost.heard).toEqual(['open']))
  phone.network('none')
  expect(lost.heard).toEqual(['open', 'error', 'close'])
  const offline = open()
  await vi.waitFor(() => expect(offline.heard).toEqual(['error', 'close']))
  phone.network('wifi')
  // The first address fails through the socket's events, the second already in its constructor.
  for (const address of ['ws://127.0.0.1:1', 'not an address']) {
    const { heard } = open(address)
    await vi.waitFor(() => expect(heard).toEqual(['error', 'close']))
  }
})
