import type { ChatType } from '@contract'
import type { ChatMessage } from '@/common/chat/message'
import { afterPaying } from '@/common/afterPaying'
import { isUnanswered } from '@/common/feedback'
import { sameId } from '@/common/tool/data'
import { findSent } from '@/services/findSent'
import { useChatStore } from '@/store/modules/chat'
import { useUserStore } from '@/store/modules/user'

interface Place { type: ChatType, to: string }

/** Gifts on their way, with when they left. */
const gifts = afterPaying<Place & { key: string, at: number }>('gifts')
/** How they are shown. Whatever loads the conversation may give one its number, before anybody looks for it. */
const shown = new Map<string, ChatMessage>()

function settled(user_id: string, gift: { key: string }) {
  shown.delete(gift.key)
  return gifts.drop(user_id, gift)
}

const me = () => useUserStore().userInfo.user_id ?? ''

/**
 * Finds out in the conversation whether a gift has arrived whose answer was lost, and gives that one. Rejects when it can't
 * be read: until then nobody gives there again.
 */
export async function findLost({ type, to }: Place): Promise<ChatMessage | undefined> {
  const user_id = me()
  const lost = (await gifts.of(user_id)).filter(gift => gift.type === type && sameId(gift.to, to))
  if (!lost.length)
    return undefined
  await findSent({ type, id: to }, Math.min(...lost.map(({ at }) => at)) / 1000).catch(() => {
    throw { msg: '网络异常，暂时无法确认上一份礼物是否送出，请稍后再试' }
  })
  const arrived = lost.map(({ key }) => shown.get(key)).find(message => message?.id)
  await Promise.all(lost.map(gift => settled(user_id, gift)))
  return arrived
}

/** Pays for a gift once: `post` asks the server for it. Rejects when it has not arrived. */
export async function giveOnce(message: ChatMessage, place: Place, post: () => Promise<unknown>): Promise<void> {
  const { outbox } = useChatStore()
  const gift = { key: message.uuid, at: Date.now(), ...place }
  const user_id = me()
  shown.set(message.uuid, message)
  outbox.sent(message, place.to, '')
  await gifts.keep(user_id, gift)
  try {
    await post()
    outbox.taken(message)
  }
  catch (reason) {
    outbox.failed(message, isUnanswered(reason))
    if (isUnanswered(reason) && await findLost(place) === message)
      return
    await settled(user_id, gift)
    throw reason
  }
  await settled(user_id, gift)
}
