import type { ConversationContext } from '@/components/chat/conversation'
import { useGiftStore } from '@/store/modules/gift'

/** People and their groups take gifts, accounts of the app do not. */
export function canGive({ type }: Pick<ConversationContext, 'type'>): boolean {
  return type === 'friend' ? !useGiftStore().ChatUnableToOperate : type === 'group' || type === 'room'
}
