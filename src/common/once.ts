import { isUnanswered, sent } from './feedback'

/**
 * For what the server would do twice: one for each form or purchase. `hasWorked` tells a new thing from what was there
 * before, and rejects while nobody can tell. Where an answer was lost, the next try asks that first: `earlier` says that
 * nothing has been sent, and what is written now may be something else.
 */
export function once() {
  /** How to find out about the last try, while nobody has heard of it. */
  let look: (() => Promise<boolean>) | undefined

  return async <T>(send: () => Promise<T>, hasWorked: () => Promise<boolean>): Promise<{ answer?: T, earlier?: true }> => {
    if (look && await look()) {
      look = undefined
      return { earlier: true }
    }
    look = hasWorked
    const request = send().catch((reason) => {
      // Without a reason nobody has said no: the login may have ended meanwhile.
      if (reason !== undefined && !isUnanswered(reason))
        look = undefined
      throw reason
    })
    const answer = await sent(request, async () => !!await look?.())
    look = undefined
    return { answer }
  }
}
