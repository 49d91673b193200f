/*
 * Writes messages, shows them at once and posts them to the endpoint of their conversation type,
 * and lets failed ones be tried again. send and sendMedia both add the message to the history and
 * pass through withQuote; text goes straight to post, media first to bring, which uploads the
 * files. resend enters the same two functions with a message that has failed. forward goes its own
 * way to another circle, without history or outbox. What outlives a page is the uploads map and
 * the outbox and quotes in the store.
 */
import type { ChatType, Envelope, ManySendParams } from '@contract'
import type { ForwardOptions, MediaOptions, SendOptions } from '../conversation'
import type { History } from './history'
import type { Place } from './place'
import type { ChatMessage } from '@/common/chat/message'
import type { Conversation } from '@/store/modules/chat/current'
import { messageKind } from '@contract'
import { computed } from 'vue'
import { $http } from '@/common/api/api'
import { newMessage } from '@/common/chat/message'
import { writeSignUrl } from '@/common/chat/signUrl'
import { failToast, isUnanswered } from '@/common/feedback'
import { once } from '@/common/once'
import { isObject, sameId } from '@/common/tool/data'
import { check, useAction } from '@/common/useAction'
import { toast } from '@/phone/ui'
import { findSent, hasArrived } from '@/services/findSent'
import { offerRemedy } from '@/services/remedy'
import { useChatStore } from '@/store/modules/chat'
import { useUserStore } from '@/store/modules/user'
import { useRootStore } from '@/store/store'

const endpoints = {
  friend: '/live-chat/casual-chat',
  system: '/live-chat/system-chat',
  group: '/live-chat/group-chat',
  server: '/live-chat/server-chat',
  room: '/live-chat/room-chat',
} as const satisfies Record<ChatType, string>

/** The conversation that a message was written in: the page may show another one when it leaves. */
interface Address { type: ChatType, id: string, record: Conversation }

/** To another circle: no echo tells here whether it has arrived. */
const passOn = once(({ SignUrl, ...place }: { type: ChatType, id: string, SignUrl: string }) => hasArrived(place, SignUrl))

/** Files on their way to the server, and those that are there already. They go on when the page is closed. */
interface Upload extends MediaOptions { paths: (string | undefined)[], address: Address }
/**
 * Keyed by the uuid of the message. sendMedia puts an entry in and bring takes it out once the
 * files are up; until then its presence sends resend through bring.
 */
const uploads = new Map<string, Upload>()

export function useSending({ type, id, record }: Place, { add, settle }: History, mustPay: () => boolean) {
  const chat = useChatStore()
  const quote = computed({
    get: () => chat.quoteItem(type.value, id.value),
    set: quote => chat.editQuoteItem(type.value, id.value, quote),
  })

  const line = () => useRootStore().webSocket?.client_id ?? ''
  const here = (): Address => ({ type: type.value, id: id.value, record: record.value })

  /** The message as this phone shows it before anybody else has it. */
  function write({ message, status = messageKind.text, bz = {}, unite_id = [] }: SendOptions, ChatId = id.value, quoted = quote.value): ChatMessage {
    const me = useUserStore().userInfo
    return newMessage({
      content: message,
      status,
      bz,
      unite_id,
      state: 'sending',
      quote: quoted.content,
      quote_message_id: quoted.id,
      quote_message_name: quoted.name,
      objects: type.value === 'server' ? '全部' : '',
      SignUrl: writeSignUrl({ content: message, uid: me.user_id ?? '', ChatId, ChatCode: type.value }),
    }, { type: type.value, me })
  }

  // Spreading false, undefined, 0 or '' adds nothing, so optional fields appear just where their
  // condition holds: an empty unite_id in a group leaves out both unite_id and unite_type.
  function fields({ content, objects, kind, bz, unite_id, SignUrl, quote, quote_message_id }: ChatMessage, { type, record }: Address, receiver_id: string): ManySendParams {
    const { summary_id, from, ajax, active_source_room_id, active_source_title } = record
    const many = type !== 'friend' && type !== 'system'
    return {
      receiver_id,
      message: content,
      client_id: line() || undefined,
      code: 1,
      quote,
      quote_message_id,
      SignUrl,
      status: kind || messageKind.text,
      ...summary_id && { summary_id },
      bz: Object.keys(bz).length ? JSON.stringify(bz) : '',
      ...type === 'server' && { objects },
      ...many && unite_id.length && { unite_id: [...unite_id], unite_type: '@' },
      ...from === 'treasureBuilding' && { recommend: '1' },
      ...(from === 'activeDetails' || ajax === 'active') && { active: '1' },
      ...ajax === 'active' && { active_source_room_id, active_source_title },
    }
  }

  async function post(message: ChatMessage, address: Address): Promise<void> {
    const { type, id } = address
    const { content, quote_message_id } = message
    chat.outbox.sent(message, id, line())
    // Starts before the request, but the step it yields runs after a successful post; a failure
    // returns earlier and never calls it.
    const listed = type === 'friend' || type === 'system' ? chat.dispatchSendMessageEvent({ message: content, conversation: address.record }) : undefined
    try {
      await $http.post(endpoints[type], fields(message, address, id) as never)
    }
    catch (reason) {
      // Whether an answer came at all matters later: resend looks for the message first if the
      // outbox calls it lost.
      chat.outbox.failed(message, isUnanswered(reason))
      return tell(reason)
    }
    chat.outbox.taken(message)
    // Matters after a resend: withQuote put the quote back when the message failed, and it must go
    // now, unless another one was chosen since.
    if (quote_message_id && chat.quoteItem(type, id).id === quote_message_id)
      chat.editQuoteItem(type, id, {})
    void listed?.then(step => step())
    chat.sendMessageUpDateHistory({ id, type, message: content })
  }

  /** One after the other, so that they arrive in the order in which they were said. */
  const forwarding = useAction(async (circle: string, address: Address, messages: { source: string, postscript?: string, message: ChatMessage }[]) => {
    const failures: unknown[] = []
    let isEarlier = false
    for (const [index, { source, postscript, message }] of messages.entries()) {
      const post = () => $http.post(endpoints[address.type], fields(message, address, circle) as never)
      await passOn({ type: address.type, id: circle, SignUrl: message.SignUrl }, post, JSON.stringify([circle, source, postscript]))
        .then(({ earlier }) => isEarlier = !!earlier, reason => failures.push(reason))
      // It may have to go out again, before the others.
      if (failures.some(isUnanswered)) {
        // With three messages of which the second gets no answer, index 1 gives 第2条起 and the third
        // is not sent. A failure that was answered does not stop the rest.
        check(messages.length === 1, `网络异常，第${index + 1}条起可能没有分享，请查看后再分享`)
        break
      }
    }
    // One failure is enough to withhold the success toast, and the first one is what counts.
    // undefined is thrown when offerRemedy has taken it on.
    if (failures.length)
      throw offerRemedy(failures[0]) ? undefined : failures[0]
    toast(isEarlier ? '刚才已经分享成功' : '分享成功！')
  }, { failure: '发送失败', unheard: '网络异常，可能已经分享，请先查看', mask: false, each: (_, __, messages) => messages })

  // Signed for the receiving circle, and with an empty quote so that the one being prepared here
  // is neither sent nor lost. Type and record remain those of the conversation on this page.
  function forward(circle: string, messages: ForwardOptions[]) {
    if (!mustPay())
      void forwarding.run(circle, here(), messages.map(({ source, ...options }) => ({ source, postscript: options.bz?.postscript, message: write(options, circle, {}) })))
  }

  function tell(reason: unknown) {
    const { code, data } = (reason ?? {}) as Partial<Envelope>
    if (String(code) !== '2001' || !isObject(data))
      failToast(reason, '发送失败')
    else
      offerRemedy(reason)
  }

  function send(options: SendOptions) {
    if (mustPay() || !options.message)
      return
    // write reads the current quote, so it has to run before withQuote empties it.
    const message = write(options)
    add(message)
    void withQuote(message, () => post(message, here()))
  }

  function sendMedia(options: MediaOptions) {
    if (mustPay() || !options.files.length)
      return
    // bz is built twice: here from the files as they were chosen, so that the message can be shown
    // at once, and in bring from the uploaded paths.
    const message = write({ ...options, bz: options.bz(options.files) })
    uploads.set(message.uuid, { ...options, paths: options.files.map(() => undefined), address: here() })
    add(message)
    void withQuote(message, () => bring(message))
  }

  /** The quote leaves with its message, so that the next one does not quote again. It comes back if this one fails. */
  async function withQuote(message: ChatMessage, leave: () => Promise<void>) {
    const taken = quote.value
    const place = here()
    quote.value = {}
    await leave()
    // A quote chosen while the message was under way is kept; otherwise the old one returns to its
    // own conversation, even if the page has moved on.
    if (message.state === 'failed' && !chat.quoteItem(place.type, place.id).id)
      chat.editQuoteItem(place.type, place.id, taken)
  }

  /** Uploads what is still missing, then sends the message. */
  async function bring(message: ChatMessage) {
    const upload = uploads.get(message.uuid)!
    message.state = 'sending'
    chat.outbox.prepared(message, upload.address.id)
    const failures: unknown[] = []
    // Each file catches its own failure, so Promise.all waits for the others and their paths are
    // kept.
    await Promise.all(upload.files.map(async (file, index) => {
      try {
        // With paths ['a', undefined, 'c'] after a failed second file, the next try uploads that
        // one alone.
        upload.paths[index] ??= await upload.upload(file, index)
      }
      catch (reason) {
        failures.push(reason)
      }
    }))
    if (failures.length) {
      message.state = 'failed'
      return failToast(failures[0], '发送失败')
    }
    // The login may have ended meanwhile: whoever wrote it sends it again when they are back.
    if (!sameId(useUserStore().userInfo.user_id, message.sender.user_id)) {
      // The entry stays in uploads with its paths, so a later resend uploads nothing twice.
      message.state = 'failed'
      return
    }
    // From here on a failed message is resent by post alone, since its bz holds the uploaded
    // paths.
    uploads.delete(message.uuid)
    message.bz = upload.bz(upload.paths as string[])
    await post(message, upload.address)
  }

  /** The outbox forgets when a login ends; the page stays for whoever signs in again. */
  function remember(message: ChatMessage, to: string) {
    const known = chat.outbox.unsent(message.type, to)
    if (known.includes(message) || uploads.has(message.uuid))
      return
    known.filter(({ uuid }) => uuid === message.uuid).forEach(chat.outbox.forget)
    chat.outbox.restore(message, to)
  }

  // Nothing may be awaited between the check and the change to 'sending': a second tap then finds
  // a state other than 'failed' and does nothing.
  async function resend(message: ChatMessage) {
    if (message.state !== 'failed' || mustPay())
      return
    const address = here()
    remember(message, address.id)
    message.state = 'sending'
    // The server may have it although its answer was lost: without a look nothing is sent.
    if (chat.outbox.isLost(message)) {
      try {
        await findSent({ type: address.type, id: address.id, summary_id: address.record.summary_id }, message.send_time, message.after)
      }
      catch {
        message.state = 'failed'
        return toast('网络异常，暂时无法确认消息是否已送达，请稍后再试')
      }
      // An id after the look means that the server has it; settle then ends the matter without a
      // second post.
      if (message.id)
        return settle(message)
    }
    message.SignUrl = writeSignUrl({ content: message.content, uid: message.sender.user_id, ChatId: address.id, ChatCode: address.type })
    message.send_time = Math.floor(Date.now() / 1000)
    // The page may have switched during the look; the message is still sent then, but not added to
    // the history of another conversation.
    if (address.type === type.value && address.id === id.value)
      add(message)
    await (uploads.has(message.uuid) ? bring(message) : post(message, address))
  }

  return { quote, send, forward, sendMedia, resend: (message: ChatMessage) => void resend(message) }
}
