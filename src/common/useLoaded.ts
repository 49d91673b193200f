import { getCurrentScope, onScopeDispose, shallowReactive } from 'vue'
import { network } from '@/phone/network'
import { onSignIn } from '@/phone/page'
import { failToast, isUnanswered } from './feedback'

/** What a page shows, as it comes from the server. */
export interface Loaded<T> {
  /** The last answer; it stays while the next one is fetched, and when that fails. */
  data: T | undefined
  state: 'loading' | 'ready' | 'failed'
  /** Why the last request failed, as the client rejects. */
  reason: unknown
  /** Asks again. Resolves in every case, once this or a newer request has ended. */
  reload: () => Promise<void>
}

/**
 * Fetches at once, and again on `reload`. The last request wins: an answer to an earlier one is dropped. What never came
 * does so once the phone is connected again, and what a guest saw comes again for whoever has signed in. A failure shows in place of the data; with `failure` it is told as well, in
 * the server's words or else in these.
 */
export function useLoaded<T>(request: () => Promise<{ data: T }>, { failure }: { failure?: string } = {}): Loaded<T> {
  const loaded: Loaded<T> = shallowReactive({ data: undefined, state: 'loading', reason: undefined, reload })
  let turn = 0
  let latest = Promise.resolve()

  function reload(): Promise<void> {
    return latest = run(++turn)
  }

  async function run(mine: number): Promise<void> {
    loaded.state = 'loading'
    try {
      const { data } = await request()
      // A page can't be drawn from nothing.
      if (data === null)
        throw { msg: '' }
      if (mine === turn)
        Object.assign(loaded, { state: 'ready', reason: undefined, data })
    }
    catch (reason) {
      if (mine === turn) {
        Object.assign(loaded, { state: 'failed', reason })
        if (failure)
          failToast(reason, failure)
      }
      if (reason instanceof Error)
        console.error(reason)
    }
    if (mine !== turn)
      await latest
  }

  onSignIn(isNew => (isNew || loaded.state === 'failed') && reload())
  if (getCurrentScope()) {
    const stop = network.onChange(({ isConnected }) => {
      if (isConnected && loaded.state === 'failed' && loaded.data === undefined && isUnanswered(loaded.reason))
        void reload()
    })
    onScopeDispose(() => {
      stop()
      turn++
      latest = Promise.resolve()
    })
  }
  void reload()
  return loaded
}
