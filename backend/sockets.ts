import type { IncomingMessage } from 'node:http'
import type { Duplex } from 'node:stream'
import type { Frame } from '../contract'
import { randomUUID } from 'node:crypto'
import { WebSocket, WebSocketServer } from 'ws'
import { onReset } from './world/table'

interface Client { socket: WebSocket, user_id?: string, /** Its login. */ token?: string }
const clients = new Map<string, Client>()

const server = new WebSocketServer({ noServer: true })

export function upgrade(request: IncomingMessage, stream: Duplex, head: Buffer) {
  server.handleUpgrade(request, stream, head, welcome)
}

/** The app's heartbeats need no answer: nothing listens for messages. */
function welcome(socket: WebSocket) {
  const client_id = randomUUID()
  clients.set(client_id, { socket })
  socket.on('error', () => socket.terminate())
  socket.on('close', () => clients.delete(client_id))
  socket.send(JSON.stringify({ type: 'init', client_id } satisfies Frame))
}

/** From now on the connection hears what is pushed to this person. */
export function bind(client_id: string, user_id: string, token: string) {
  const client = clients.get(client_id)
  if (client)
    Object.assign(client, { user_id, token })
  return !!client
}

function openApps(user_id: string) {
  return [...clients.values()].filter(client => client.user_id === user_id && client.socket.readyState === WebSocket.OPEN)
}

export const isConnected = (user_id: string) => openApps(user_id).length > 0

/** What becomes of frames on their way to somebody's phones: every so many are lost or come twice, each up to `delay` late. */
export interface Line { lose?: number, repeat?: number, delay?: number }
const lines = new Map<string, Line>()
let sent = 0
onReset(() => {
  lines.clear()
  sent = 0
})

export const setLine = (user_id: string, line: Line) => lines.set(user_id, line)

/** Sends a frame to every open app of a person, and says how many there were. */
export function push(user_id: string, frame: Frame) {
  const open = openApps(user_id)
  open.forEach(client => send(client, frame))
  return open.length
}

/** Tells a person's other phones what they have just done on this one. */
export function pushToOthers(user_id: string, token: string, frame: Frame) {
  openApps(user_id).filter(client => client.token !== token).forEach(client => send(client, frame))
}

/** Answers the one app that has asked for something. */
export function answerTo(client_id: string, frame: Frame) {
  const client = clients.get(client_id)
  if (client)
    send(client, frame)
}

function send({ socket, user_id = '' }: Client, frame: Frame) {
  const line = lines.get(user_id)
  const text = JSON.stringify(frame)
  if (!line)
    return socket.send(text)
  const nth = (every = 0) => every > 0 && sent % every === 0
  sent++
  for (let copies = nth(line.lose) ? 0 : nth(line.repeat) ? 2 : 1; copies > 0; copies--)
    setTimeout(() => socket.send(text), (sent + copies) * 7919 % ((line.delay ?? 0) + 1))
}
