import { dialog, toast } from '@/phone/ui'

/** Says why something failed, in the server's words if it gave any. Without a reason the user has been told already; an empty `fallback` says nothing. */
export function failToast(reason: unknown, fallback: string) {
  // An answer without any text is a reason too.
  const words = (reason as { msg?: string } | null | undefined)?.msg || fallback
  if (reason !== undefined && words)
    toast(words)
}

/** Which failures wait in a dialog until they are read: what the server refuses, or all others. The rest are toasts. */
export type InDialog = 'refusals' | 'others'

export function tellFailure(reason: unknown, fallback: string, inDialog?: InDialog) {
  const { code, msg } = (reason ?? {}) as { code?: unknown, msg?: string }
  const kind: InDialog = String(code) === '2001' ? 'refusals' : 'others'
  if (kind === inDialog && reason !== undefined)
    void dialog({ title: '提示', content: msg || fallback })
  else
    failToast(reason, fallback)
}

/** Nobody knows how it went: the request may have reached the server, its answer has not come back. */
export function isUnanswered(reason: unknown): boolean {
  return reason !== undefined && !(Number((reason as { code?: unknown } | null)?.code) > 599)
}
