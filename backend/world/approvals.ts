import { later } from '../later'
import { onReset } from './table'

interface Whose { user_id: string, subject: 'person' | 'coach' | 'venue' | 'merchant' | 'complaint' }

/** What somebody has sent to be looked at. `decide` hears why it is refused; without a reason it passes. */
interface Approval extends Whose { decide: (refusal: string) => void }

const REVIEW = 60_000
const waiting = new Map<Approval, NodeJS.Timeout>()
onReset(() => forget(find({})))

/** It passes after a minute, unless `decide` decides before. What is sent again takes the place of what waits. */
export function askApproval(sent: Approval) {
  forget(find(sent))
  waiting.set(sent, later(() => end(sent, ''), REVIEW))
}

/** Decides at once, on all that waits or on that of one person or subject, and tells how many that were. */
export function decide({ reason = '', ...whose }: Partial<Whose> & { reason?: string }) {
  const decided = find(whose)
  decided.forEach(sent => end(sent, reason))
  return { decided: decided.length }
}

function find({ user_id, subject }: Partial<Whose>) {
  return [...waiting.keys()].filter(sent => (!user_id || sent.user_id === String(user_id)) && (!subject || sent.subject === subject))
}

function forget(approvals: Approval[]) {
  for (const sent of approvals) {
    clearTimeout(waiting.get(sent))
    waiting.delete(sent)
  }
}

function end(sent: Approval, refusal: string) {
  forget([sent])
  sent.decide(refusal)
}
