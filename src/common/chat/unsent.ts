import { chatInputNotSent, chatTextNotSent } from '@/common/storage'
import { secrets } from '@/phone/secrets'

const slot = (user_id: string) => `unsent:${user_id}`

/** What somebody has written and not sent leaves with them: the next person on this phone finds nothing of it. */
export function putAway(user_id = ''): void {
  const written = { drafts: chatInputNotSent.get(), texts: chatTextNotSent.get() }
  chatInputNotSent.clear()
  chatTextNotSent.clear()
  if (user_id && (written.drafts || written.texts))
    void secrets.set(slot(user_id), JSON.stringify(written))
}

/** They are back, and so are their words, unless they have left again meanwhile. */
export async function bringBack(user_id: string, isHere: () => boolean): Promise<void> {
  const written = await secrets.get(slot(user_id))
  if (!written || !isHere())
    return
  const { drafts, texts } = JSON.parse(written)
  chatInputNotSent.set({ ...drafts, ...chatInputNotSent.get() || {} })
  chatTextNotSent.set({ ...texts, ...chatTextNotSent.get() || {} })
  await secrets.remove(slot(user_id))
}
