import type { ChatMessage } from '@/common/chat/message'
import type { ConversationContext } from '@/components/chat/conversation'
import { showOverlay } from '@/phone/overlay'

/** Answers somebody's love card with one's own WeChat number, for a price that the person names. */
export function askForWeChatMoney(message: ChatMessage<'22'>, conversation: ConversationContext): Promise<void> {
  return showOverlay(() => import('./WeChatSheet.vue'), { message, conversation })
}
