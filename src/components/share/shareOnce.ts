import type { MessageKind, ShareTarget } from '@contract'
import { once } from '@/common/once'
import { sameId } from '@/common/tool/data'
import { cardsSince } from '@/services/findSent'

/** `since`: in seconds. */
interface Shared { id: string, kind: MessageKind, target: ShareTarget, since: number }
interface Answer { msg: string }

const share = once(async ({ id, kind, target, since }: Shared) =>
  (await cardsSince(target, since, kind)).some(card => 'id' in card && sameId(card.id, id)))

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
    const { answer, earlier } = await share({ ...card, target, since: Date.now() / 1000 }, () => leave(target), JSON.stringify([card, target]))
    return answer ?? { msg: earlier ? '刚才已经分享成功' : '' }
  })
}

/** What comes from one circle looks alike there: nobody can tell which of it has arrived. */
const post = once(async () => undefined)
export const intoFeed = async <A>(send: () => Promise<A>, written: unknown): Promise<A> => (await post(written, send)).answer!
