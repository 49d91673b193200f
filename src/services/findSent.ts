import type { ChatType } from '@contract'
import { $http } from '@/common/api/api'
import { toMessage } from '@/common/chat/message'
import { useChatStore } from '@/store/modules/chat'
import { useUserStore } from '@/store/modules/user'

const PAGE = 20
/** The clocks of phone and server are not the same. */
const SKEW = 120

/**
 * Looks in a conversation for what this phone has sent there since `since` (in seconds) and got no answer for: what has
 * arrived gets its number. Rejects when the conversation can't be read.
 */
export async function findSent({ type, id, summary_id = '' }: { type: ChatType, id: string, summary_id?: string }, since: number): Promise<void> {
  const { outbox } = useChatStore()
  const me = useUserStore().userInfo.user_id
  for (let page = 1, more = true; more; page++) {
    const { sql = [] } = (await $http.get('/live-chat/chat-record', { id, code: type, page, num: PAGE, summary_id })).data
    sql.filter(row => toMessage(row, { type, me }).own).forEach(row => outbox.recognised(row, id))
    more = sql.length === PAGE && Number(sql[0]?.send_time) > since - SKEW
  }
}
