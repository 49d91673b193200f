import type { CallMember, CallRecord } from '@contract'
import type { Named } from '@/store/modules/chat/entries'
import { sameId } from '@/common/tool'
import { conversationId } from '@/store/modules/chat/entries'

/** What the phone knows of its call. */
interface Call { chatInfo: Partial<CallRecord> & { operator?: string }, chatMember: CallMember[] }

/** Whether a call belongs to this conversation. In a call between two, either side may name it. */
export function isCalling(row: Named, { chatInfo: { roomType, roomId, operator }, chatMember }: Call): boolean {
  const id = conversationId(row)
  return chatMember.length > 0 && row.type === roomType && (sameId(id, roomId) || (roomType === 'friend' && sameId(id, operator)))
}
