import type { CallSignal } from '../../../contract'
import type { Signal } from './calls'
import { isConnected, push } from '../../sockets'
import { personOf } from '../people'
import { onReset } from '../table'
import { noteSignal } from './calls'
import { enter, leave } from './rooms'

/** How friends take a call while nobody is signed in as them: one person alone can try every ending. Everybody else lets it ring. */
const habits: Record<string, 'answers' | 'refuses' | 'busy' | 'leaves'> = {
  1003: 'refuses',
  1004: 'busy',
  1006: 'answers',
  1008: 'leaves',
  1010: 'answers',
  1012: 'leaves',
}

const timers = new Set<NodeJS.Timeout>()
/** In which rooms they are. */
const inRoom = new Map<string, string>()
onReset(() => {
  timers.forEach(clearTimeout)
  timers.clear()
  inRoom.clear()
})

function later(ms: number, job: () => void) {
  const timer = setTimeout(() => {
    timers.delete(timer)
    job()
  }, ms).unref()
  timers.add(timer)
}

/** Somebody has got a signal. */
export function play(user_id: string, signal: Signal) {
  const habit = habits[user_id]
  if (!habit || isConnected(user_id))
    return
  const { operator: caller, roomId } = signal
  if (signal.chatType === 'hangUp' && inRoom.get(user_id) === roomId)
    return go(user_id)
  if (signal.chatType !== 'call' || !roomId)
    return

  const say = (answer: object) => push(caller, { type: 'AudioVideo', operator: user_id, ...answer } as { type: 'AudioVideo' } & CallSignal)
  const hangUp = () => {
    go(user_id)
    say({ chatType: 'sendEndMsg', roomId, message: '', bz: '' })
    later(800, () => say({ chatType: 'hangUp', roomId, noResponse: 'false' }))
  }
  if (habit === 'busy' || inRoom.has(user_id))
    return later(1200, () => say({ chatType: 'busy', noResponse: 'false' }))
  say({ chatType: 'receivedReminder' })
  if (habit === 'refuses')
    return later(4000, hangUp)
  later(3000, () => {
    inRoom.set(user_id, roomId)
    enter(roomId, { user_id, audio: false, video: false, played: true })
    noteSignal({ chatType: 'answer', operator: user_id, roomId })
    say({ chatType: 'answer', roomId })
    if (habit === 'leaves')
      later(15_000, () => inRoom.get(user_id) === roomId && hangUp())
  })
}

function go(user_id: string) {
  leave(inRoom.get(user_id) ?? '', user_id)
  inRoom.delete(user_id)
}

/** Somebody else who takes calls from strangers; they take turns. */
export function partnerFor(user_id: string, turn: number) {
  const open = ['1010', '1012', '1008'].filter(id => id !== user_id)
  return personOf(open[turn % open.length]!)!
}
