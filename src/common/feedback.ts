import { toast } from '@/phone/ui'

/** Says why something failed, in the server's words if it gave any. Without a reason the user has been told already. */
export function failToast(reason: unknown, fallback: string) {
  if (reason)
    toast((reason as { msg?: string }).msg || fallback)
}
