/*
 * Wraps the common outbox so that unsent texts are mirrored in storage and read back on first use
 * of a conversation.
 */
import type { ChatType } from '@contract'
import { messageKind } from '@contract'
import { reactive } from 'vue'
import { createOutbox } from '@/common/chat/outbox'
import { chatTextNotSent } from '@/common/storage'

/** The outbox; texts that the server never got outlive the app. */
export function useOutbox() {
  const outbox = createOutbox((type, to) => {
    const texts = outbox.unsent(type, to).filter(({ kind }) => kind === messageKind.text)
    if (texts.length)
      chatTextNotSent.setOne(type, to, texts)
    else
      chatTextNotSent.clearOne(type, to)
  })
  let restored = new Set<string>()

  // The two methods below must follow the spread, as they replace the outbox's own `unsent` and
  // `clear`.
  return {
    ...outbox,

    unsent(type: ChatType, to: string) {
      const place = `${type}_${to}`
      if (!restored.has(place)) {
        restored.add(place)
        // Messages still in the outbox are not restored twice: with a and b stored and b known,
        // only a comes back, as failed.
        const known = new Set(outbox.unsent(type, to).map(({ uuid }) => uuid))
        const texts = chatTextNotSent.getOne(type, to) ?? []
        texts.filter(({ uuid }) => !known.has(uuid)).forEach(text => outbox.restore(reactive({ ...text, state: 'failed' }), to))
      }
      return outbox.unsent(type, to)
    },

    clear() {
      restored = new Set()
      outbox.clear()
    },
  }
}
