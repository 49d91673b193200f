import { Refusal } from '../handler'
import { startDue } from './activities/running'
import { closeEnded } from './circles/dissolving'
import { overdue } from './money/overdue'
import { endUnanswered } from './partners/operations'
import { payEnded } from './recruits/recruits'
import { endHours } from './reservations/steps'

/** What time alone brings about happens before anything else is answered. An error there stops nobody's request. */
export function keepTime() {
  [closeEnded, endUnanswered, startDue, payEnded, endHours].forEach(attempt)
  overdue().forEach(attempt)
}

function attempt(duty: () => void) {
  try {
    duty()
  }
  catch (error) {
    // Who has to give money back may have none today.
    if (!(error instanceof Refusal))
      console.error(error)
  }
}
