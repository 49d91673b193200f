import type { CallKind, ChatRecordReply, ChatType, GroupData, JoinTerms, MentionEntry, MessageKind, Payload, Person, Quote, RecordFilter } from '@contract'
import type { InjectionKey } from 'vue'
import type { MentionList } from './list/mentions'
import type { ChatMessage } from '@/common/chat/message'
import type { EmojiSet } from '@/common/emoji'
import type { Conversation, ServerMembers } from '@/store/modules/chat/current'
import { inject, provide } from 'vue'
import { openConversation } from './conversation/open'

/** A message to send; it shows at once. */
export interface SendOptions {
  /** In chat markup. */
  message: string
  /** Its kind: text unless given. */
  status?: MessageKind
  bz?: Payload
  /** People mentioned. */
  unite_id?: string[]
}

/** A message to pass on, with its own id. */
export interface ForwardOptions extends SendOptions { source: string }

/** Media to send: the message shows at once with the files of this phone, and leaves when they are uploaded. */
export interface MediaOptions {
  message: string
  status: MessageKind
  /** Addresses on this phone, in the order in which they are to be shown. */
  files: string[]
  /** Brings one file to the server and says where it lies there. After a failure it is asked again for that file alone. */
  upload: (file: string, index: number) => Promise<string>
  /** The payload; while the files are on their way it is made with their addresses on this phone. */
  bz: (urls: string[]) => Payload
}

/** What something on the page asks of something else on it. */
export interface PageWishes {
  /** Text for the field: of a message that was taken back, with the people whom it mentions. */
  reEdit: { message: string, uniteUserList: Pick<Person, 'user_id' | 'name'>[] }
  mention: Pick<Person, 'user_id' | 'name'>
  /** A failed message was tapped. */
  againMessage: ChatMessage
  /** A tap on the list. */
  click: void
  /** Whatever the person was reading: what comes now is theirs. */
  newest: void
  menu: { message: ChatMessage, anchor: HTMLElement }
  listen: ChatMessage
  translate: ChatMessage
  /** Messages for another circle. */
  toCircle: readonly ChatMessage[]
  /** What a message of a feedback group is about. */
  objects: ChatMessage
  preview: { index: number, imgs: string[] }
  openFile: { link: string, name: string }
  /** '' leaves the kind to the person, and shows what it costs. */
  call: CallKind | ''
  /** `giftId`: the one that opens a paid chat. */
  openGift: { type?: 'chatPayment', giftId?: string }
  openGiftGuide: { isCanOpen: true }
  giftRedEnvelopeDetails: ChatMessage<'12'>
  receiveGifts: ChatMessage<'12'>
  /** Something new for the circle. */
  circleRelease: void
  circleEditHandle: { message?: ChatMessage, bzObj: { id?: string, label_id?: string, code?: string, realName?: string }, type?: 'iconLove' }
  circleSendWeChat: ChatMessage<'22'>
  /** The history is for members only. */
  join: JoinTerms
  /** A love circle wants to know who looks. `again`: the last answer was refused. */
  identity: { again: boolean }
}

/** The one conversation of a page, from load to unload. Everything on the page reads this, never what the store calls open. */
export interface ConversationContext {
  readonly type: ChatType
  readonly id: string
  /** As it was opened; name, remark and the like follow the frames. */
  record: Conversation
  /** Members and settings of groups and rooms. */
  group: Partial<GroupData>
  /** Members of a feedback group. */
  server: ServerMembers
  /** What came with the last page of messages. */
  info: Partial<ChatRecordReply>
  /** Newest first. */
  readonly messages: readonly ChatMessage[]
  /** The history page: no menus, nothing to write. */
  readonly readonly: boolean
  /** The first page has come, or was refused: time for the composer. */
  readonly ready: boolean
  readonly loading: boolean
  readonly complete: boolean
  /** The last page did not come; `more` asks again. */
  readonly failed: boolean
  /** Why the server keeps the messages closed; '' when it does not. */
  readonly refusal: string
  emoji: EmojiSet
  /** Being composed. */
  quote: Quote
  /** True when the other side wants a gift first, or the login has ended; asks the person for it. */
  mustPay: () => boolean
  /** The other side's price has changed, or was paid. */
  askPrice: () => Promise<void>
  send: (options: SendOptions) => void
  /** Passes messages on to another circle, in this order; here nothing shows. */
  forward: (circle: string, messages: ForwardOptions[]) => void
  sendMedia: (options: MediaOptions) => void
  /** A failed message, as it was. */
  resend: (message: ChatMessage) => void
  append: (message: Partial<ChatMessage>) => void
  /** Changes the newest message that matches; false when there is none. */
  patch: (match: (message: ChatMessage) => boolean, change: Partial<ChatMessage>) => boolean
  remove: (match: (message: ChatMessage) => boolean) => void
  /** The next older page. */
  more: () => Promise<void>
  /** The newest messages again, or all back to the one with the id `from`. */
  reload: (from?: string) => Promise<void>
  /** A visitor wants in: the server answers with its terms. */
  enter: () => Promise<void>
  /** Brings the messages down to the one that calls for the reader; false when they did not come. */
  goBackTo: (list: MentionList, entry: MentionEntry) => Promise<boolean>
  /** This page shows another conversation from now on. */
  switchTo: (record: Conversation) => void
  on: <K extends keyof PageWishes>(name: K, listener: (wish: PageWishes[K]) => void) => void
  ask: <K extends keyof PageWishes>(name: K, ...wish: PageWishes[K] extends void ? [] : [PageWishes[K]]) => void
}

const key: InjectionKey<ConversationContext> = Symbol('conversation')

/**
 * Gives the page its conversation; call it in the page's setup. Without a place it is the one that was just opened.
 * `filter` makes it the history page's: read-only, and only what matches.
 */
export function provideConversation(place?: { type: ChatType, id: string, filter: RecordFilter }): ConversationContext {
  const conversation = openConversation(place)
  provide(key, conversation)
  return conversation
}

/** In any component on the page of a conversation. */
export function useConversation(): ConversationContext {
  const conversation = inject(key)
  if (!conversation)
    throw new Error('useConversation belongs on the page of a conversation')
  return conversation
}

/** Somebody who looks at a circle without being in it. */
export const isVisitor = ({ info }: ConversationContext): boolean => info.is_member === 'no' && Number(info.tourists_visible) > 0

/** 1: behind the messages hangs a picture of the user's own, which the settings can take down. */
export const chatbgOf = ({ info }: ConversationContext) => info.bg_img && !info.bg_img.includes('static/chat') ? 1 : 0
