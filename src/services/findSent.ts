import type { ChatType, MessageKind, MessageRow, Payload } from '@contract'
import { $http } from '@/common/api/api'
import { isFull } from '@/common/api/neat'
import { toMessage } from '@/common/chat/message'
import { parseSignUrl } from '@/common/chat/signUrl'
import { listOf, parseRecord, sameId } from '@/common/tool/data'
import { readDate } from '@/common/tool/dates'
import { useChatStore } from '@/store/modules/chat'
import { useUserStore } from '@/store/modules/user'

const PAGE = 20
/** The clocks of phone and server are not the same. */
const SKEW = 3600
/** Some things wait on the phone before they leave, and an hour is another one elsewhere. */
const DAY = 86_400

interface Place { type: ChatType, id: string, summary_id?: string }

/** From before the message `after`; where that is not known, the phone's clock has to do (in seconds). */
function isBefore(since: number, after?: string) {
  return ({ id, send_time }: MessageRow) =>
    after ? Number(id) <= Number(after) : Number(send_time) <= since - SKEW
}

/**
 * What the person has said in a conversation, page by page, the newest first, down to what `isOld`; most of what came after
 * `until` (in seconds) is left out. Rejects when it can't be read.
 */
async function* ownSince({ type, id, summary_id = '' }: Place, isOld: (row: MessageRow) => boolean, until = Infinity): AsyncGenerator<MessageRow[]> {
  const me = useUserStore().userInfo.user_id
  const read = async (page: number) => (await $http.get('/live-chat/chat-record', { id, code: type, page, num: PAGE, summary_id })).data.sql
  /** Whether what was said at that time stands on a later page. */
  const isBehind = (sql: MessageRow[], time: number) => isFull(sql, PAGE) && Number(sql[0]?.send_time) > time

  let page = 1
  if (until < Date.now() / 1000) {
    let end = 1
    while (isBehind(await read(end), until))
      [page, end] = [end, end * 2]
    while (end - page > 1) {
      const middle = Math.floor((page + end) / 2)
      if (isBehind(await read(middle), until))
        page = middle
      else
        end = middle
    }
  }
  for (let more = true; more; page++) {
    const sql = await read(page)
    yield listOf(sql).filter(row => toMessage(row, { type, me }).own)
    more = isFull(sql, PAGE) && !isOld(sql[0]!)
  }
}

/**
 * Looks in a conversation for what this phone has sent there since `since` (in seconds), or `after` a message, and got no
 * answer for: what has arrived gets its number. Rejects when the conversation can't be read.
 */
export async function findSent(place: Place, since: number, after?: string): Promise<void> {
  const { outbox } = useChatStore()
  for await (const rows of ownSince(place, isBefore(since, after)))
    rows.forEach(row => outbox.recognised(row, place.id))
}

/**
 * Whether a conversation shows what left with this `SignUrl`, to appear there at once or at a `scheduled` hour. Rejects when it
 * can't be read.
 */
export async function hasArrived(place: Place, SignUrl: string, scheduled = ''): Promise<boolean> {
  const { raiseID = '' } = parseSignUrl(SignUrl)
  const left = Number.parseInt(raiseID, 36) / 1000
  const due = readDate(scheduled).getTime() / 1000 || left
  for await (const rows of ownSince(place, isBefore(Math.max(left, due - DAY)), Math.max(left, due) + DAY)) {
    if (rows.some(row => parseSignUrl(row.SignUrl).raiseID === raiseID))
      return true
  }
  return false
}

/**
 * What the cards of one kind hold that the person has sent there since then (in seconds), or `after` a message. Rejects when
 * the conversation can't be read.
 */
export async function cardsSince<K extends MessageKind>(place: Place, since: number, kind: K, after?: string): Promise<Payload<K>[]> {
  const isOld = isBefore(since, after)
  const cards: Payload<K>[] = []
  for await (const rows of ownSince(place, isOld)) {
    const fresh = rows.filter(row => sameId(row.status, kind) && !isOld(row))
    cards.push(...fresh.map(({ bz }) => (parseRecord(bz) ?? {}) as Payload<K>))
  }
  return cards
}
