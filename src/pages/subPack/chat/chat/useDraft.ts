import type { Ref } from 'vue'
import type { ConversationContext } from '@/components/chat/conversation'
import { onScopeDispose, ref, watch } from 'vue'
import { chatInputNotSent } from '@/common/storage'
import { sameId } from '@/common/tool/data'
import { app } from '@/phone/app'
import { onHide, onShow, onUnload } from '@/phone/page'
import { useUserStore } from '@/store/modules/user'

interface Writing {
  addContent: (text: { content: string }) => void
  clear: () => void
}

/** What was written and not sent waits for the next visit, each conversation's for its own. */
export function useDraft(conversation: ConversationContext, composer: Readonly<Ref<Writing | null>>) {
  const text = ref('')

  const me = () => useUserStore().userInfo.user_id
  const author = me()
  /** Written since the login ended: newer than what was stored before. */
  let isNewer = false
  /** Once somebody has signed out nothing of theirs is kept: the next person would find it. */
  function keep(type = conversation.type, id = conversation.id) {
    isNewer = !sameId(me(), author)
    if (!isNewer)
      chatInputNotSent.setOne(type, id, { content: text.value })
  }

  function restore(content = '') {
    composer.value?.clear()
    if (content)
      composer.value?.addContent({ content })
  }
  const stored = () => chatInputNotSent.getOne(conversation.type, conversation.id)?.content

  watch([() => conversation.type, () => conversation.id], (_, [type, id]) => {
    keep(type, id)
    restore(stored())
  }, { flush: 'sync' })

  // On a page above, the same conversation may have gone on.
  onShow(() => {
    if (isNewer)
      return keep()
    const content = stored()
    if (content !== undefined && content !== text.value)
      restore(content)
  })
  onHide(() => keep())
  onUnload(() => keep())
  // The system may end an app that is out of sight, also behind its own chooser.
  onScopeDispose(app.onHide(() => keep()))
  watch(() => app.isChoosing, isChoosing => isChoosing && keep())
  return text
}
