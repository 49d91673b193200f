/*
 * Holds the guests of each call room and passes messages between their sockets. A phone comes in
 * through `upgradeRoom`, a played person straight through `enter`; both end in `leave`. Entries
 * and exits are reported to the calls, which count the shared time from them. After each change
 * `watch` sets a timer anew for whoever is left alone.
 */
import type { IncomingMessage } from 'node:http'
import type { Duplex } from 'node:stream'
import type { RoomAnswer, RoomMessage, RoomPerson } from '../../../contract/rooms'
import { createHmac } from 'node:crypto'
import { WebSocket, WebSocketServer } from 'ws'
import { local } from '../../../contract/local'
import { later } from '../../later'
import { push } from '../../sockets'
import { onReset } from '../table'
import { isPair, mayEnter, noteEntry, noteExit } from './calls'

// The local real-time service: brings the phones of a room together, which then talk to each other directly.

interface Guest { person: RoomPerson, socket?: WebSocket }
interface Room { guests: Map<string, Guest>, /** Somebody went without a word. */ lost?: boolean, alone?: NodeJS.Timeout }

const rooms = new Map<string, Room>()
const server = new WebSocketServer({ noServer: true })
/** Everybody is in one network: no address has to be found out. */
const iceServers: RTCIceServer[] = []
/** So long a phone may be away. */
const PATIENCE = 6000
/** So long somebody may still ring, or be on the way. */
const RING = 35_000

// The close events arrive after the map is cleared, so their handlers find no guest and do not run
// `leave` on a room of the next round.
onReset(() => {
  rooms.forEach(({ guests, alone }) => {
    clearTimeout(alone)
    guests.forEach(({ socket }) => socket?.close())
  })
  rooms.clear()
})

export const signatureOf = (user_id: string) => createHmac('sha256', local.signAppKey).update(`rooms-${user_id}`).digest('hex')

export function upgradeRoom(request: IncomingMessage, stream: Duplex, head: Buffer) {
  const query = new URL(`http://local${request.url}`).searchParams
  const read = (name: string) => query.get(name) ?? ''
  const [id, user_id, signature] = [read('room'), read('user'), read('signature')]
  server.handleUpgrade(request, stream, head, (socket) => {
    socket.on('error', () => socket.terminate())
    // Checked after the upgrade, so that the phone gets a close code instead of a failed
    // connection. The signature proves the person, `mayEnter` the room.
    if (signature !== signatureOf(user_id) || !mayEnter(id, user_id))
      return socket.close(4003)
    enter(id, { user_id, audio: false, video: false }, socket)
    // Kept to tell this entry from a later one of the same person. When a phone reconnects,
    // `enter` replaces the guest and closes the old socket; its close event must not throw out the
    // new one.
    const guest = rooms.get(id)!.guests.get(user_id)
    socket.on('message', (text) => {
      try {
        hear(id, user_id, JSON.parse(String(text)))
      }
      catch {
        socket.terminate()
      }
    })
    socket.on('close', code => rooms.get(id)?.guests.get(user_id) === guest && leave(id, user_id, code === 1001 || code === 1006))
  })
}

/** Without a socket the person is played. */
export function enter(id: string, person: RoomPerson, socket?: WebSocket) {
  const room = rooms.get(id) ?? { guests: new Map() }
  rooms.set(id, room)
  const people = [...room.guests.values()].map(({ person }) => person).filter(({ user_id }) => user_id !== person.user_id)
  room.guests.get(person.user_id)?.socket?.close()
  room.guests.set(person.user_id, { person, socket })
  // Somebody who enters again before leaving keeps the first time of entry, as `noteEntry` skips
  // people who are already in.
  noteEntry(id, person.user_id)
  if (socket)
    say(socket, { type: 'welcome', people, iceServers })
  tellOthers(id, person.user_id, { type: 'entered', person, iceServers })
  watch(id, room, RING)
}

export function leave(id: string, user_id: string, lost = false) {
  const room = rooms.get(id)
  // A second `leave` for the same person stops here, so the exit is noted and told once.
  if (!room?.guests.delete(user_id))
    return
  noteExit(id, user_id)
  room.lost ||= lost
  tellOthers(id, user_id, { type: 'left', user_id })
  // Nobody is played for an empty room.
  if ([...room.guests.values()].some(({ socket }) => socket))
    return watch(id, room, room.lost || isPair(id) ? PATIENCE : RING)
  clearTimeout(room.alone)
  rooms.delete(id)
}

/** Nobody talks, or pays, alone: the other phone is gone, or has never come. */
function watch(id: string, room: Room, patience: number) {
  // Every change starts the wait afresh, and a second guest ends it. A phone is then told that the
  // call dropped and stays until its socket closes; a played person just leaves.
  clearTimeout(room.alone)
  const [last, ...others] = room.guests.values()
  if (last && !others.length) {
    room.alone = later(() => {
      if (last.socket)
        push(last.person.user_id, { type: 'DroppedCall', message: '对方已离线，通话结束' })
      else
        leave(id, last.person.user_id)
    }, patience)
  }
}

export const isInRoom = (user_id: string) => [...rooms.values()].some(({ guests }) => guests.has(user_id))

function hear(id: string, user_id: string, message: RoomMessage) {
  const guests = rooms.get(id)?.guests
  const guest = guests?.get(user_id)
  if (!guests || !guest)
    return
  if (message.type === 'signal') {
    // Goes to one guest only, and is dropped if that one is gone or played. `from` is the id of
    // the socket, not something the message claims.
    const { to, description, candidate } = message
    const socket = guests.get(to)?.socket
    return socket && say(socket, { type: 'signal', from: user_id, description, candidate })
  }
  // Changes the stored person, so that whoever enters later sees the present state in `people`.
  Object.assign(guest.person, { audio: message.audio, video: message.video })
  tellOthers(id, user_id, { type: 'media', person: guest.person })
}

const say = (socket: WebSocket, message: RoomAnswer) => socket.readyState === WebSocket.OPEN && socket.send(JSON.stringify(message))

function tellOthers(id: string, user_id: string, message: RoomAnswer) {
  rooms.get(id)?.guests.forEach(({ person, socket }) => person.user_id !== user_id && socket && say(socket, message))
}
