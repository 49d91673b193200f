import type { ChatType } from '@contract'
import type { ChatMessage } from '@/common/chat/message'
import { reactive } from 'vue'
import { afterPaying } from '@/common/afterPaying'
import { isRefusal, isUnanswered } from '@/common/feedback'
import { sameId } from '@/common/tool/data'
import { findSent } from '@/services/findSent'
import { useChatStore } from '@/store/modules/chat'
import { useUserStore } from '@/store/modules/user'

interface Place { type: ChatType, to: string }

/** Gifts on their way, with when they left. Whatever loads the conversation may give one its number, before anybody looks for it. */
const gifts = afterPaying<Place & { key: string, at: number, message?: ChatMessage }>('gifts')

const me = () => useUserStore().userInfo.user_id ?? ''

/**
 * Finds out in the conversation whether a gift has arrived whose answer was lost, and gives that one. Rejects when it can't
 * be read: until then nobody gives there again.
 */
export async function findLost({ type, to }: Place): Promise<ChatMessage | undefined> {
  const { outbox } = useChatStore()
  const user_id = me()
  const lost = (await gifts.of(user_id)).filter(gift => gift.type === type && sameId(gift.to, to))
  if (!lost.length)
    return undefined
  // Earlier versions wrote down only that there was one.
  const messages = lost.flatMap(({ message }) => message ? reactive(message) as ChatMessage : [])
  // The outbox forgets when the app or the login ends.
  messages.filter(message => !message.id && !outbox.isLost(message)).forEach((message) => {
    outbox.restore(message, to)
    outbox.failed(message, true)
  })
  await findSent({ type, id: to }, Math.min(...lost.map(({ at }) => at)) / 1000).catch(() => {
    throw { msg: '网络异常，暂时无法确认上一份礼物是否送出，请稍后再试' }
  })
  await Promise.all(lost.map(gift => gifts.drop(user_id, gift)))
  return messages.find(({ id }) => id)
}

/** Pays for a gift once: `post` asks the server for it. Rejects when it has not arrived. */
export async function giveOnce(message: ChatMessage, place: Place, post: () => Promise<unknown>): Promise<void> {
  const { outbox } = useChatStore()
  const gift = { key: message.uuid, at: Date.now(), message, ...place }
  const user_id = me()
  // What shows up there from now on is this one, and none that never arrived.
  outbox.unsent(place.type, place.to).filter(({ kind }) => kind === message.kind).forEach(earlier => outbox.failed(earlier))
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
    // Without a reason nobody has said no: the login has ended meanwhile.
    if (isRefusal(reason))
      await gifts.drop(user_id, gift)
    throw reason
  }
  await gifts.drop(user_id, gift)
}
