import type { Ref } from 'vue'
import type { ConversationContext } from '@/components/chat/conversation'
import { onScopeDispose, ref, watch } from 'vue'
import { chatInputNotSent } from '@/common/storage'
import { app } from '@/phone/app'
import { onHide, onReady, onUnload } from '@/phone/page'

interface Writing {
  addContent: (text: { content: string }) => void
  clear: () => void
}

/** What was written and not sent waits for the next visit, each conversation's for its own. */
export function useDraft(conversation: ConversationContext, composer: Readonly<Ref<Writing | null>>) {
  const text = ref('')

  const keep = (type = conversation.type, id = conversation.id) => chatInputNotSent.setOne(type, id, { content: text.value })

  function restore() {
    const content = chatInputNotSent.getOne(conversation.type, conversation.id)?.content
    if (content)
      composer.value?.addContent({ content })
  }

  watch([() => conversation.type, () => conversation.id], (_, [type, id]) => {
    keep(type, id)
    composer.value?.clear()
    restore()
  }, { flush: 'sync' })

  onReady(restore)
  onHide(() => keep())
  onUnload(() => keep())
  // The system may end an app that is out of sight.
  onScopeDispose(app.onHide(() => keep()))
  return text
}
