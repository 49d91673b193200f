import type { MessageKind, ShareTarget } from '@contract'
import { once, onPhone } from '@/common/once'
import { sameId } from '@/common/tool/data'
import { cardsSince } from '@/services/findSent'

/** `since`: in seconds. */
interface Shared { id: string, kind: MessageKind, target: ShareTarget, since: number }
interface Answer { msg: string }

/** What has been shared, and where: the same again looks alike there. */
const shared = new Set<string>()
const keyOf = ({ id, kind, target }: Omit<Shared, 'since'>) => JSON.stringify([id, kind, target])

const share = once(async (card: Shared) => {
  const isThere = (await cardsSince(card.target, card.since, card.kind)).some(other => 'id' in other && sameId(other.id, card.id))
  return isThere && shared.has(keyOf(card)) ? undefined : isThere
}, onPhone<Shared>('share'))

/** Brings a card into each conversation once, and answers for each. Those that nobody has to look for leave with one request. */
export function intoChats(card: Pick<Shared, 'id' | 'kind'>, targets: ShareTarget[], send: (targets: ShareTarget[]) => Promise<Answer>): Promise<Answer>[] {
  const leaving: ShareTarget[] = []
  let request: Promise<Answer> | undefined
  function leave(target: ShareTarget) {
    leaving.push(target)
    return request ??= Promise.resolve().then(() => {
      request = undefined
      return send(leaving.splice(0))
    })
  }
  return targets.map(async (target) => {
    const key = keyOf({ ...card, target })
    const { answer, earlier } = await share({ ...card, target, since: Date.now() / 1000 }, () => leave(target), key)
    shared.add(key)
    return answer ?? { msg: earlier ? '刚才已经分享成功' : '' }
  })
}

/** What comes from one circle looks alike there: nobody can tell which of it has arrived. */
const post = once(async () => undefined, onPhone('feed'))
export const intoFeed = async <A>(send: () => Promise<A>, written: unknown): Promise<A> => (await post(written, send)).answer!
