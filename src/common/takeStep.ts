import type { Loaded } from './useLoaded'
import { isUnanswered } from './feedback'

/**
 * Sends what can be done once, and loads again how things stand. `standOf` tells by what that shows: when no answer came,
 * it says whether the step was taken all the same.
 */
export async function takeStep<T>(from: Loaded<T>, standOf: (data: T) => string, send: () => Promise<unknown>): Promise<void> {
  const before = standOf(from.data!)
  try {
    await send()
  }
  catch (reason) {
    await from.reload()
    if (isUnanswered(reason) && standOf(from.data!) !== before)
      return
    throw reason
  }
  await from.reload()
  // What has been dealt with must not be sent again.
  if (from.state === 'failed')
    from.data = undefined
}
