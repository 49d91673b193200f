import type { CallSignal } from '../../../contract'
import type { Signal } from './calls'
import { later } from '../../later'
import { isConnected, push } from '../../sockets'
import { personOf } from '../people/people'
import { onReset } from '../table'
import { callOf } from './calls'
import { enter, isInRoom, leave } from './rooms'

/** How friends take a call while nobody is signed in as them: one person alone can try every ending. Everybody else lets it ring. */
const habits: Record<string, 'answers' | 'refuses' | 'busy' | 'leaves'> = {
  1003: 'refuses',
  1004: 'busy',
  1006: 'answers',
  1008: 'leaves',
  1010: 'answers',
  1012: 'leaves',
}

/** Whose call each of them is about to answer, or to end. */
const plans = new Map<string, { caller: string, timer: NodeJS.Timeout }>()
onReset(() => [...plans.keys()].forEach(giveUp))

function giveUp(user_id: string) {
  clearTimeout(plans.get(user_id)?.timer)
  plans.delete(user_id)
}

function plan(user_id: string, caller: string, ms: number, job: () => void) {
  const timer = later(() => {
    plans.delete(user_id)
    job()
  }, ms)
  plans.set(user_id, { caller, timer })
}

/** Somebody has got a signal. */
export function play(user_id: string, signal: Signal) {
  const habit = habits[user_id]
  if (!habit || isConnected(user_id))
    return
  const { operator: caller, roomId } = signal
  if (signal.chatType === 'hangUp' && plans.get(user_id)?.caller === caller)
    return giveUp(user_id)
  if (signal.chatType !== 'call' || !roomId)
    return

  const say = (answer: object, to = [caller]) => to.forEach(id => push(id, { type: 'AudioVideo', operator: user_id, ...answer } as { type: 'AudioVideo' } & CallSignal))
  // The same invitation once more.
  if (plans.get(user_id)?.caller === caller)
    return say({ chatType: 'receivedReminder' })
  const hangUp = () => {
    leave(roomId, user_id)
    say({ chatType: 'sendEndMsg', roomId, message: '', bz: '' })
    plan(user_id, caller, 800, () => say({ chatType: 'hangUp', roomId, noResponse: 'false' }, callOf(signal.identification)?.people))
  }
  if (habit === 'busy' || plans.has(user_id) || isInRoom(user_id))
    return void later(() => say({ chatType: 'busy', noResponse: 'false' }), 1200)
  say({ chatType: 'receivedReminder' })
  if (habit === 'refuses')
    return plan(user_id, caller, 4000, hangUp)
  plan(user_id, caller, 3000, () => {
    enter(roomId, { user_id, audio: false, video: false, played: true })
    say({ chatType: 'answer', roomId })
    if (habit === 'leaves')
      plan(user_id, caller, 15_000, hangUp)
  })
}

/** Somebody else who takes calls from strangers; they take turns. */
export function partnerFor(user_id: string, turn: number) {
  const open = ['1010', '1012', '1008'].filter(id => id !== user_id)
  return personOf(open[turn % open.length]!)!
}
