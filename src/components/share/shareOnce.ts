import type { MessageKind, ShareTarget } from '@contract'
import { isUnanswered, sent } from '@/common/feedback'
import { askAgain } from '@/common/tries'
import { sameId } from '@/common/tool/data'
import { events } from '@/phone/events'
import { cardsSince } from '@/services/findSent'

/** Whom a card may have reached without an answer, and since when (in seconds). */
const lost = new Map<string, number>()
events.on('signedOut', () => lost.clear())

/** Brings a card into each conversation once: where an answer was lost, `send` hears only of those that don't show it. */
export async function intoChats({ id, kind }: { id: string, kind: MessageKind }, targets: ShareTarget[], send: (targets: ShareTarget[]) => Promise<{ msg: string }>): Promise<{ msg: string }> {
  const keyOf = (target: ShareTarget) => `${kind} ${id} ${target.type} ${target.id}`

  async function hasArrived(target: ShareTarget) {
    const since = lost.get(keyOf(target))
    return since !== undefined && (await cardsSince(target, since, kind)).some(card => 'id' in card && sameId(card.id, id))
  }
  async function missing() {
    const arrived = await Promise.all(targets.map(hasArrived))
    return targets.filter((_, index) => !arrived[index])
  }

  const left = await missing()
  const now = Date.now() / 1000
  const answer = left.length
    ? await sent(send(left), async (reason) => {
        if (isUnanswered(reason))
          left.forEach(target => lost.set(keyOf(target), now))
        return !(await missing()).length
      })
    : { msg: '刚才已经分享成功' }
  targets.forEach(target => lost.delete(keyOf(target)))
  return answer ?? { msg: '' }
}

/** What comes from one circle looks alike there: nobody can tell which of it has arrived. */
export const intoFeed = askAgain()
