import type { MessageKind, ShareTarget } from '@contract'
import { $http } from '@/common/api/api'
import { isUnanswered, sent } from '@/common/feedback'
import { once } from '@/common/once'
import { listOf, sameId } from '@/common/tool/data'
import { events } from '@/phone/events'
import { cardsSince } from '@/services/findSent'
import { useUserStore } from '@/store/modules/user'

/** Whom a card may have reached without an answer, and since when (in seconds). */
const lost = new Map<string, number>()
/** What has gone into the feed, each thing by itself. */
const posts = new Map<string, ReturnType<typeof once>>()
events.on('signedOut', () => [lost, posts].forEach(known => known.clear()))

const EARLIER = '刚才已经分享成功'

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
    : { msg: EARLIER }
  targets.forEach(target => lost.delete(keyOf(target)))
  return answer ?? { msg: '' }
}

/** Puts a thing into the feed once. `source`: the activity or circle that its post names. */
export async function intoFeed<T extends { msg: string }>(thing: string, source: string, send: () => Promise<T>): Promise<T | { msg: string, data?: undefined }> {
  const { user_id = '' } = useUserStore().userInfo
  async function postsOfIt() {
    const { list } = (await $http.get('/coach/details-album', { code: '1', user_id, page: 1, num: 10 })).data
    return listOf(list).filter(({ source_id }) => sameId(source_id, source)).map(({ id }) => id)
  }
  const known = await postsOfIt()
  const post = posts.get(thing) ?? once()
  posts.set(thing, post)
  const { answer, earlier } = await post(send, async () => (await postsOfIt()).some(id => !known.includes(id)))
  return answer ?? { msg: earlier ? EARLIER : '' }
}
