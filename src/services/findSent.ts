import type { ChatType, MessageKind, MessageRow, Payload } from '@contract'
import { $http } from '@/common/api/api'
import { isFull } from '@/common/api/neat'
import { toMessage } from '@/common/chat/message'
import { parseSignUrl } from '@/common/chat/signUrl'
import { listOf, parseRecord, sameId } from '@/common/tool/data'
import { useChatStore } from '@/store/modules/chat'
import { useUserStore } from '@/store/modules/user'

const PAGE = 20
/** The clocks of phone and server are not the same. */
const SKEW = 120

interface Place { type: ChatType, id: string, summary_id?: string }

/** What the person has said in a conversation since then (in seconds), page by page. Rejects when it can't be read. */
async function* ownSince({ type, id, summary_id = '' }: Place, since: number): AsyncGenerator<MessageRow[]> {
  const me = useUserStore().userInfo.user_id
  for (let page = 1, more = true; more; page++) {
    const { sql } = (await $http.get('/live-chat/chat-record', { id, code: type, page, num: PAGE, summary_id })).data
    yield listOf(sql).filter(row => toMessage(row, { type, me }).own)
    more = isFull(sql, PAGE) && Number(sql[0]?.send_time) > since - SKEW
  }
}

/**
 * Looks in a conversation for what this phone has sent there since `since` (in seconds) and got no answer for: what has
 * arrived gets its number. Rejects when the conversation can't be read.
 */
export async function findSent(place: Place, since: number): Promise<void> {
  const { outbox } = useChatStore()
  for await (const rows of ownSince(place, since))
    rows.forEach(row => outbox.recognised(row, place.id))
}

/** Whether a conversation shows what left with this `SignUrl`. Rejects when it can't be read. */
export async function hasArrived(place: Place, SignUrl: string): Promise<boolean> {
  const { raiseID = '' } = parseSignUrl(SignUrl)
  for await (const rows of ownSince(place, Number.parseInt(raiseID, 36) / 1000)) {
    if (rows.some(row => parseSignUrl(row.SignUrl).raiseID === raiseID))
      return true
  }
  return false
}

/** What the cards of one kind hold that the person has sent there since then (in seconds). Rejects when the conversation can't be read. */
export async function cardsSince<K extends MessageKind>(place: Place, since: number, kind: K): Promise<Payload<K>[]> {
  const cards: Payload<K>[] = []
  for await (const rows of ownSince(place, since)) {
    const fresh = rows.filter(({ status, send_time }) => sameId(status, kind) && Number(send_time) > since - SKEW)
    cards.push(...fresh.map(({ bz }) => (parseRecord(bz) ?? {}) as Payload<K>))
  }
  return cards
}
