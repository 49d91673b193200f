import type { InDialog } from './feedback'
import { shallowReactive } from 'vue'
import { loading, toast } from '@/phone/ui'
import { isUnanswered, tellFailure } from './feedback'

/** What the person reads when an action cannot even begin. */
class Unmet extends Error {}

/** Ends the action with `words` unless the value is there. */
export function check(value: unknown, words: string): asserts value {
  if (!value)
    throw new Unmet(words)
}

interface Options<A extends unknown[]> {
  /** Told when the server gives no words of its own. */
  failure?: string
  inDialog?: InDialog
  /** Told when no answer came and nothing tells how it went: that it may have worked, and where to look. */
  unheard?: string
  /** Beside the loading mark. */
  text?: string
  /** False: no mark and no mask, for what must not hold the person up. */
  mask?: boolean
  /** For the rows of a list: by what their actions are known. Each runs once at a time, beside the others. */
  each?: (...args: A) => unknown
}

/** What a tap asks of the server: one at a time, behind a mask, and a failure is told. `run` answers whether it went well. */
export function useAction<A extends unknown[]>(action: (...args: A) => unknown, { failure = '操作失败，请稍后再试！', inDialog, unheard, text, mask = true, each }: Options<A> = {}) {
  const running = shallowReactive(new Set<unknown>())
  const state = shallowReactive({ busy: false, run, isBusy })

  async function run(...args: A): Promise<boolean> {
    const key = each?.(...args)
    if (running.has(key))
      return false
    running.add(key)
    state.busy = true
    if (mask)
      loading.show(text, { mask: true })
    const end = () => {
      if (mask)
        loading.hide()
      running.delete(key)
      state.busy = running.size > 0
    }
    try {
      await action(...args)
      end()
      return true
    }
    catch (reason) {
      end()
      if (reason instanceof Unmet) {
        toast(reason.message)
      }
      else {
        // The browser's own errors mean nothing to people.
        const isFault = reason instanceof Error
        if (isFault)
          console.error(reason)
        const lost = !isFault && isUnanswered(reason)
        tellFailure(isFault ? null : reason, (lost && unheard) || failure, inDialog)
      }
      return false
    }
  }

  /** With `each`: whether this row's action runs. */
  function isBusy(...args: A): boolean {
    return running.has(each?.(...args))
  }

  return state
}
