import { useChatStore } from '@/store/modules/chat'

interface Row { id: string, name: string }

/** Whether something of this name has come into the chat's lists since: it was made, although its answer got lost. */
export function newcomer(rows: () => Row[], name: string): () => Promise<boolean> {
  const known = new Set(rows().map(({ id }) => id))
  return async () => {
    await useChatStore().refreshChatData()
    return rows().some(row => !known.has(row.id) && row.name === name)
  }
}
