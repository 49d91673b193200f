import { toast } from '@/phone/ui'

/** Says why something failed, in the server's words if it gave any. Without a reason the user has been told already; an empty `fallback` says nothing. */
export function failToast(reason: unknown, fallback: string) {
  // An answer without any text is a reason too.
  const words = (reason as { msg?: string } | null | undefined)?.msg || fallback
  if (reason !== undefined && words)
    toast(words)
}

/** Nobody knows how it went: the request may have reached the server, its answer has not come back. */
export function isUnanswered(reason: unknown): boolean {
  return reason !== undefined && !(Number((reason as { code?: unknown } | null)?.code) > 599)
}
