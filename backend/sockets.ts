import type { IncomingMessage } from 'node:http'
import type { Duplex } from 'node:stream'
import type { Frame } from '../contract'
import { randomUUID } from 'node:crypto'
import { WebSocket, WebSocketServer } from 'ws'

const clients = new Map<string, { socket: WebSocket, user_id?: string }>()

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
export function bind(client_id: string, user_id: string) {
  const client = clients.get(client_id)
  if (client)
    client.user_id = user_id
  return !!client
}

function openApps(user_id: string) {
  return [...clients.values()].filter(client => client.user_id === user_id && client.socket.readyState === WebSocket.OPEN)
}

export const isConnected = (user_id: string) => openApps(user_id).length > 0

/** Sends a frame to every open app of a person, and says how many there were. */
export function push(user_id: string, frame: Frame) {
  const open = openApps(user_id)
  open.forEach(client => client.socket.send(JSON.stringify(frame)))
  return open.length
}
