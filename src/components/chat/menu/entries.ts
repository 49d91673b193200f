/*
 * Narrows one ordered table of actions to what a message's kind knows and the conversation allows,
 * and holds the code that runs each of them. Some actions post to the server, a few of them after
 * a dialog; others hand the message to the conversation's `ask` or start picking in the chat
 * store. Message and conversation are shared objects that get changed in place: revoking marks the
 * message, while quoting and pinning write to the conversation.
 */
import type { ConversationContext } from '../conversation'
import type { ChatMessage } from '@/common/chat/message'
import { messageKind, outranks } from '@contract'
import { $http } from '@/common/api/api'
import { parseChatMessage } from '@/common/chat/markup'
import { persist, sent, unheard } from '@/common/feedback'
import { useAction } from '@/common/useAction'
import { clipboard } from '@/phone/clipboard'
import { dialog, toast } from '@/phone/ui'
import { useChatStore } from '@/store/modules/chat'
import { ownRole } from '@/store/modules/chat/current'
import { useRootStore } from '@/store/store'
import { plainText, quoteOf } from './quote'

interface Entry {
  text: string
  icon: string
  /** Where and for whom; without it, everywhere. */
  offered?: (message: ChatMessage, conversation: ConversationContext) => boolean
  run: (message: ChatMessage, conversation: ConversationContext) => void
}

const REVOKE_MINUTES = 2

const inRoom = (_: ChatMessage, { type }: ConversationContext) => type === 'room'
const ownInRoom = ({ own }: ChatMessage, { type }: ConversationContext) => own && type === 'room'
const inFeedback = (_: ChatMessage, { type }: ConversationContext) => type === 'server'
/**
 * A message of nothing but emoji, or one that is mainly a picture, file or link, has no plain text
 * and so cannot be collected as words.
 */
const hasWords = (message: ChatMessage, { type }: ConversationContext) => type === 'server' && !!plainText(message)

/** What a long press offers, in this order. Which of them a kind of message knows is said in `kinds`. */
export const entries = {
  copy: { text: '消息复制', icon: 'copy', run: ({ content }) => void clipboard.set(content).then(() => toast('复制成功', { icon: 'success' })) },
  quote: { text: '引用', icon: 'quotes', run: quote },
  problem: { text: '钉至常见问题', icon: 'push-pin', offered: hasWords, run: (message, conversation) => void collect(message, conversation, 2, '常见问题') },
  demand: { text: '钉至作品需求', icon: 'push-pin', offered: hasWords, run: (message, conversation) => void collect(message, conversation, 1, '作品需求') },
  objects: { text: '指定物件反馈', icon: 'cube', offered: inFeedback, run: (message, { ask }) => ask('objects', message) },
  transit: { text: '同步至中转站', icon: 'arrows-clockwise', offered: (_, { type, record }) => type === 'server' && String(record.transit) === '0', run: (message, conversation) => void handOn(message, conversation) },
  revoke: { text: '消息撤回', icon: 'arrow-u-up-left', offered: mayRevoke, run: (message, conversation) => void revoke.run(message, conversation) },
  listen: { text: '有声阅读', icon: 'speaker-high', offered: inRoom, run: (message, { ask }) => ask('listen', message) },
  translate: { text: '翻译', icon: 'translate', offered: inRoom, run: (message, { ask }) => ask('translate', message) },
  toFeed: { text: '分享到动态', icon: 'aperture', offered: ownInRoom, run: message => pickFor('shareDynamic', message) },
  toCircle: { text: '分享到圈子', icon: 'share-fat', offered: ownInRoom, run: shareToCircle },
  pin: { text: '置顶消息', icon: 'arrow-line-up', offered: (_, conversation) => conversation.type !== 'friend' && leads(conversation), run: (message, conversation) => void pin.run(message, conversation) },
} satisfies Record<string, Entry>

export type EntryName = keyof typeof entries

/** `known`: the entries of the message's kind. */
export function entriesFor(message: ChatMessage, conversation: ConversationContext, known: readonly EntryName[]): Entry[] {
  // The menu follows the order of the table, whatever the order of `known`. An entry without
  // `offered` passes through the `?? true`.
  return Object.entries<Entry>(entries)
    .filter(([name, { offered }]) => known.includes(name as EntryName) && (offered?.(message, conversation) ?? true))
    .map(([, entry]) => entry)
}

/** The owner and the administrators of a group or circle. */
export const leads = ({ record, group }: ConversationContext): boolean => outranks(ownRole(group, record), 'member')

function mayRevoke({ id, own, send_time }: ChatMessage, conversation: ConversationContext) {
  // `send_time` is in seconds and Date.now() in milliseconds. An own message 119 seconds old is
  // still young, one of 120 is not.
  const young = own && Date.now() / 1000 - send_time < REVOKE_MINUTES * 60
  // Those who lead may revoke anybody's message at any age. The id is needed in every case, since
  // the request names the message by it; a message without one yet has ''.
  return !!id && (young || leads(conversation))
}

function quote(message: ChatMessage, conversation: ConversationContext) {
  // Only the conversation is touched; nothing is sent until the quote is used.
  conversation.quote = quoteOf(message, conversation.id)
}

/**
 * A function, so that the socket is looked up at each request and not once at import; without a
 * socket the id is ''.
 */
const clientId = () => useRootStore().webSocket?.client_id ?? ''

/** After a lost answer: whether a message is gone all the same. */
export async function isRevoked(message: ChatMessage, { reload }: ConversationContext): Promise<boolean> {
  await reload(message.id)
  // The kind is read from the object that was passed in, so this turns true only if `reload`
  // updates that same object.
  return message.kind === messageKind.revoked
}

const revoke = useAction(async (message: ChatMessage, conversation: ConversationContext) => {
  const { id: sid, type: code } = conversation
  // Its frame, which comes before the answer, leaves nothing of the kind.
  const writable = message.own && message.kind === messageKind.text
    && !parseChatMessage(message.content).some(({ type }) => type === 'images' || type === 'file' || type === 'associate')
  await sent($http.post('/live-chat/withdraw', { id: message.id, sid, code, client_id: clientId() }), () => isRevoked(message, conversation))
  // `writable` was settled before the request. Somebody else's message, or a text holding a
  // picture, file or associate run, gives false, so it cannot be taken up for editing again.
  Object.assign(message, { kind: messageKind.revoked, revokeEdit: writable })
}, { failure: '撤回失败', mask: false })

const pin = useAction(async ({ id: mess_id, kind: status, content, bz }: ChatMessage, conversation: ConversationContext) => {
  // A group is '1' and everything else '2'; talks between friends do not get here, as the entry is
  // not offered there.
  const type = conversation.type === 'group' ? '1' : '2'
  const { msg } = await persist(() => $http.post('/live-chat/message-top', { code: '1', type, sid: conversation.id, mess_id }))
  // Mirrors the pin locally once the request has gone through. `bz` is stored as JSON text, so
  // readers of `mess_top` have to parse it.
  conversation.info.mess_top = { mess_id, type, status, content, bz: JSON.stringify(bz) }
  toast(msg || '操作成功！')
})

/**
 * `code` picks the collection: 1 for '作品需求', 2 for '常见问题'. `server_id` is the conversation's id.
 */
const collected = useAction(async (server_id: string, describe: string, code: 1 | 2) => {
  await $http.post('/live-chat/repeat-plus-one', { server_id, describe, code })
  toast('操作成功')
}, { failure: '操作失败', unheard })

async function collect(message: ChatMessage, { id }: ConversationContext, code: 1 | 2, where: string) {
  // Taken once, before the dialog, so the words that the user confirms are exactly those that are
  // sent.
  const words = plainText(message)
  if (await dialog({ title: '提示', content: `确定将该消息\n${words}\n钉至${where}？`, confirmText: '确认' }))
    void collected.run(id, words, code)
}

/**
 * Both parameters are strings, so the compiler will not notice a swap: the conversation comes
 * first, then the message.
 */
const handedOn = useAction(async (server_id: string, mess_id: string) => {
  await $http.post('/live-chat/synchronous-transfer-station', { server_id, client_id: clientId(), mess_id })
  toast('操作成功')
}, { failure: '操作失败', unheard })

async function handOn(message: ChatMessage, { id }: ConversationContext) {
  if (await dialog({ title: '提示', content: '确定将该消息同步至中转站？', confirmText: '确认' }))
    void handedOn.run(id, message.id)
}

/** From now on taps pick messages. */
function pickFor(type: 'shareDynamic' | 'shareCircle', { id }: ChatMessage) {
  const chat = useChatStore()
  // Clearing comes first, so that messages left from an earlier picking do not mix with this one.
  // The pressed message is then added directly, without the checks that `pick` makes on later
  // taps.
  chat.SET_CHECK_CHAT_LIST_CLEAR()
  chat.SET_IS_CHECK_CHAT_LIST({ show: true, type })
  chat.SET_CHECK_CHAT_LIST({ id })
}

function shareToCircle(message: ChatMessage, { ask }: ConversationContext) {
  // `sharable` in picking has no content for circles, so such a message goes to the circle dialog
  // alone, as a list of one, instead of starting a picking.
  if (message.kind === messageKind.content)
    ask('toCircle', [message])
  else
    pickFor('shareCircle', message)
}
