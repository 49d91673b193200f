import { dialog, toast } from '@/phone/ui'

const told = new WeakSet<object>()
/** For refusals that have a dialog of their own, such as the one that leads to the login: nobody hears of them twice. */
export const countAsTold = (refusal: object) => void told.add(refusal)
export const isTold = (reason: unknown) => reason === undefined || told.has(reason as object)

/** Says why something failed, in the server's words if it gave any, unless the user has been told already; an empty `fallback` says nothing. */
export function failToast(reason: unknown, fallback: string) {
  // An answer without any text is a reason too.
  const words = (reason as { msg?: string } | null)?.msg || fallback
  if (!isTold(reason) && words)
    toast(words)
}

/** Which failures wait in a dialog until they are read: what the server refuses, or all others. The rest are toasts. */
export type InDialog = 'refusals' | 'others'

export function tellFailure(reason: unknown, fallback: string, inDialog?: InDialog) {
  const { code, msg } = (reason ?? {}) as { code?: unknown, msg?: string }
  const kind: InDialog = String(code) === '2001' ? 'refusals' : 'others'
  if (kind === inDialog && !isTold(reason))
    void dialog({ title: '提示', content: msg || fallback })
  else
    failToast(reason, fallback)
}

/** In the server's words why it refuses something, which may be gone for good. */
export function refusalOf(reason: unknown): string | undefined {
  const { code, msg } = (reason ?? {}) as { code?: unknown, msg?: string }
  return String(code) === '2001' ? msg : undefined
}

/**
 * Asks the server for a change. Without a yes `hasWorked` looks how things stand: the answer to this request, or to the
 * same one before it, may have been lost. Resolves with nothing when that is so.
 */
export async function sent<T>(request: Promise<T>, hasWorked: (reason: unknown) => Promise<boolean>): Promise<T | undefined> {
  try {
    return await request
  }
  catch (reason) {
    if (isTold(reason) || isUnsent(reason) || !await hasWorked(reason))
      throw reason
  }
}

/** For what changes nothing the second time: without an answer it is asked for once more. */
export function persist<T>(ask: () => Promise<T>): Promise<T> {
  return ask().catch((reason) => {
    if (!isUnanswered(reason) || isUnsent(reason))
      throw reason
    return ask()
  })
}

/** For steps of an order whose list can be pulled down. */
export const unheard = '网络异常，操作可能已经生效，请刷新后查看'

/** Nobody knows how it went: the request may have reached the server, its answer has not come back. */
export function isUnanswered(reason: unknown): boolean {
  return !isTold(reason) && !(Number((reason as { code?: unknown } | null)?.code) > 599)
}

/** It has not left the phone. */
export const isUnsent = (reason: unknown): boolean => !!(reason as { unsent?: true } | null | undefined)?.unsent

/** The server has said no. Without a reason nobody has: the login may have ended meanwhile. */
export const isRefusal = (reason: unknown): boolean => reason !== undefined && !isUnanswered(reason)
