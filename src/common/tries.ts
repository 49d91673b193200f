import { storage } from '@/phone/storage'
import { dialog, loading, ui } from '@/phone/ui'
import { isRefusal, isUnanswered, persist, sent } from './feedback'
import { userInfo } from './storage'
import { check } from './useAction'

/** `earlier`: a try before this one has worked, and nothing has been sent. */
export interface Outcome<T> { answer?: T, earlier?: true }

/** Sends what the server would do twice, and forgets it once somebody has heard: of a yes, or of a clear no. */
export async function attempt<T>(send: () => Promise<T>, hasWorked: () => Promise<boolean>, forget: (isRefused: boolean) => void): Promise<Outcome<T>> {
  const request = send().catch((reason) => {
    if (isRefusal(reason))
      forget(true)
    throw reason
  })
  const answer = await sent(request, async reason => !isRefusal(reason) && hasWorked())
  forget(false)
  return { answer }
}

/**
 * For what the server would do twice: one for each form or purchase. `hasWorked` tells a new thing from what was there
 * before, and rejects while nobody can tell. Where an answer was lost, the next try asks that first. If something else is
 * `written` by then, the action ends there, and the form keeps it; a form that can tell the server of it gives no `written`,
 * and does.
 */
export function once() {
  /** How to find out about the last try, while nobody has heard of it. */
  let look: (() => Promise<boolean>) | undefined
  let last: string | undefined

  return async <T>(send: () => Promise<T>, hasWorked: () => Promise<boolean>, written?: unknown): Promise<Outcome<T>> => {
    const text = JSON.stringify(written)
    if (look && await look()) {
      look = undefined
      check(text === last, '刚才的内容已经提交成功，之后修改的还没有提交')
      return { earlier: true }
    }
    look = hasWorked
    last = text
    return attempt(send, hasWorked, () => look = undefined)
  }
}

interface Tried<W, B> { written: W, before: B }
/** What nobody has heard of yet; it is stored as well, for when the app ends. */
const unheardOf: Record<string, Tried<any, any> | undefined> = {}

/**
 * `once` for what people leave and come back to, also after the app has ended: the same on each page that names it, for
 * each person. `hasWorked` goes by what was `written`, and by what `before` has found right before it went out.
 */
export function onceFor<W, B = void>(name: string, hasWorked: (written: W, before: B) => Promise<boolean>) {
  return async <T>(written: W, send: () => Promise<T>, before?: () => Promise<B>): Promise<Outcome<T>> => {
    // A page may outlive its login.
    const key = `tried_${(userInfo.get() || {}).user_id}_${name}`
    function forget() {
      delete unheardOf[key]
      storage.remove(key)
    }
    const last = unheardOf[key] ?? storage.get<Tried<W, B>>(key)
    if (last && await hasWorked(last.written, last.before)) {
      forget()
      check(JSON.stringify(last.written) === JSON.stringify(written), '上次提交的已经成功，这次的还没有提交')
      return { earlier: true }
    }
    const now = { written, before: await before?.() as B }
    unheardOf[key] = now
    storage.set(key, now)
    return attempt(send, () => hasWorked(now.written, now.before), forget)
  }
}

/**
 * For a form whose thing can be changed once it is there: one that a lost try has made gets what has been written since.
 * `id`: of one that is changed from the beginning.
 */
export function makeOrChange(id = '') {
  const isNew = !id
  const add = once()

  return async <T>(make: () => Promise<T>, find: () => Promise<string | undefined>, change: (id: string) => Promise<T>): Promise<T | undefined> => {
    if (!id) {
      const { answer, earlier } = await add(make, async () => !!(id = await find() ?? ''))
      if (!earlier)
        return answer
    }
    const answer = await persist(() => change(id))
    // For the person it is new, whatever the server says of a change.
    return isNew ? undefined : answer
  }
}

/**
 * For what nobody can look up, one for each form: where an answer was lost, the same goes out again only if the person wants
 * it to. With a `name` it is known to whoever comes back to the form, too, also after the app has ended.
 */
export function askAgain(name?: string) {
  const slot = `doubtful_${name}`
  const doubtful = new Set((name && storage.get<string[]>(slot)) || [])
  function mark(text: string, isDoubtful: boolean) {
    doubtful[isDoubtful ? 'add' : 'delete'](text)
    if (name)
      storage.set(slot, [...doubtful])
  }

  return async <T>(send: () => Promise<T>, written?: unknown): Promise<T> => {
    // Some outlive their page, and serve whoever signs in next.
    const text = JSON.stringify([(userInfo.get() || {}).user_id, written])
    const isDoubtful = doubtful.has(text)
    if (isDoubtful) {
      const shown = ui.loading
      loading.hide()
      if (!await dialog({ title: '提示', content: '刚才可能已经提交成功，是否再提交一次？', confirmText: '再次提交' }))
        throw undefined
      if (shown)
        loading.show(shown.title, shown)
    }
    // The app may end before anybody hears of it.
    if (name)
      mark(text, true)
    try {
      const answer = await send()
      mark(text, false)
      return answer
    }
    catch (reason) {
      mark(text, isDoubtful || isUnanswered(reason))
      throw reason
    }
  }
}
