import { dialog, loading, ui } from '@/phone/ui'
import { isRefusal, isUnanswered, persist, sent } from './feedback'
import { userInfo } from './storage'
import { check } from './useAction'

/**
 * For what the server would do twice: one for each form or purchase. `hasWorked` tells a new thing from what was there
 * before, and rejects while nobody can tell. Where an answer was lost, the next try asks that first: `earlier` says that
 * nothing has been sent. If something else is `written` by then, the action ends there, and the form keeps it; a form that
 * can tell the server of it gives no `written`, and does. `tried`: what went out before the app was started anew.
 */
export function once(tried?: { hasWorked: () => Promise<boolean>, written: unknown }) {
  /** How to find out about the last try, while nobody has heard of it. */
  let look = tried?.hasWorked
  let last = JSON.stringify(tried?.written)

  return async <T>(send: () => Promise<T>, hasWorked: () => Promise<boolean>, written?: unknown): Promise<{ answer?: T, earlier?: true }> => {
    const text = JSON.stringify(written)
    if (look && await look()) {
      look = undefined
      check(text === last, '刚才的内容已经提交成功，之后修改的还没有提交')
      return { earlier: true }
    }
    look = hasWorked
    last = text
    const request = send().catch((reason) => {
      if (isRefusal(reason))
        look = undefined
      throw reason
    })
    const answer = await sent(request, async () => !!await look?.())
    look = undefined
    return { answer }
  }
}

const lasting: Record<string, ReturnType<typeof once>> = {}

/** `once` for what people leave, and come back to: the same on each page that names it, for each person. */
export function onceFor(name: string): ReturnType<typeof once> {
  // A page may outlive its login.
  return (...step) => (lasting[`${(userInfo.get() || {}).user_id} ${name}`] ??= once())(...step)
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

/** For what nobody can look up, one for each form: where an answer was lost, the same goes out again only if the person wants it to. */
export function askAgain() {
  const doubtful = new Set<string>()

  return async <T>(send: () => Promise<T>, written: unknown): Promise<T> => {
    // Some outlive their page, and serve whoever signs in next.
    const text = JSON.stringify([(userInfo.get() || {}).user_id, written])
    if (doubtful.has(text)) {
      const mark = ui.loading
      loading.hide()
      if (!await dialog({ title: '提示', content: '刚才可能已经提交成功，是否再提交一次？', confirmText: '再次提交' }))
        throw undefined
      if (mark)
        loading.show(mark.title, mark)
    }
    try {
      const answer = await send()
      doubtful.delete(text)
      return answer
    }
    catch (reason) {
      if (isUnanswered(reason))
        doubtful.add(text)
      throw reason
    }
  }
}
