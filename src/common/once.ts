import { storage } from '@/phone/storage'
import { dialog, loading, ui } from '@/phone/ui'
import { isRefusal, isTold, isUnsent } from './feedback'
import { userInfo } from './storage'

/** What has gone out and nobody has heard of yet. */
interface Memory<T> {
  get: (key: string) => T | undefined
  set: (key: string, tried: T) => unknown
  delete: (key: string) => unknown
}

/** Remembers for an hour, also when the app ends. */
export function onPhone<T>(name: string): Memory<T> {
  const slot = `tried_${name}`
  const read = () => new Map((storage.get<[string, { tried: T, at: number }][]>(slot) || []).filter(([, { at }]) => Date.now() - at < 3_600_000))
  return {
    get: key => read().get(key)?.tried,
    set: (key, tried) => storage.set(slot, [...read().set(key, { tried, at: Date.now() })]),
    delete: key => storage.set(slot, [...read()].filter(([other]) => other !== key)),
  }
}

/** One question for all that went out together. */
let question: Promise<boolean | undefined> | undefined
const asksForAnother = () => question ??= ask().finally(() => question = undefined)

async function ask() {
  const shown = ui.loading
  loading.hide()
  const isSure = await dialog({ title: '提示', content: '刚才可能已经提交成功，是否再提交一次？', confirmText: '再次提交' })
  if (isSure && shown)
    loading.show(shown.title, shown)
  return isSure
}

/**
 * For what the server would do twice. Where an answer was lost, `hasWorked` looks what has become of it: at once, and before
 * the `same` goes out again. Where nothing can tell, the person decides. A form that makes one thing has one `same`, whatever
 * is corrected in it; `earlier` is then what had gone out.
 */
export function once<T>(hasWorked: (tried: T) => Promise<boolean | undefined>, memory: Memory<T> = new Map()) {
  const look = (tried: T) => hasWorked(tried).catch(() => undefined)

  return async <A>(written: T, send: () => Promise<A>, same = JSON.stringify(written)): Promise<{ answer?: A, earlier?: T }> => {
    // Some outlive their login.
    const key = `${(userInfo.get() || {}).user_id} ${same}`
    const earlier = memory.get(key)
    const isThere = earlier !== undefined && await look(earlier)
    if (isThere === undefined && !await asksForAnother())
      throw undefined
    memory.delete(key)
    if (isThere)
      return { earlier }
    memory.set(key, written)
    let answer: A | undefined
    try {
      answer = await send()
    }
    catch (reason) {
      const isOver = isRefusal(reason) || isUnsent(reason)
      if (isOver)
        memory.delete(key)
      if (isOver || isTold(reason) || !await look(written))
        throw reason
    }
    memory.delete(key)
    return { answer }
  }
}
