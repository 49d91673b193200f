/*
 * Decides by the kind of a message how it looks, what a tap does and what a long press offers.
 * looks holds the entries, checked against the fields of their kind, and kinds is the same table
 * widened for a lookup with any kind. The tap functions get the message and the conversation;
 * depending on the kind they open a page, play a sound or hand a wish to the page through ask.
 */
import type { MessageKind } from '@contract'
import type { Component } from 'vue'
import type { ConversationContext } from './conversation'
import type { EntryName } from './menu/entries'
import type { ChatMessage, Kind } from '@/common/chat/message'
import { messageKind as kind } from '@contract'
import { showGift } from '@/components/gifts/showGift'
import { pageUrl } from '@/phone/address'
import { pages } from '@/phone/pages'
import { sound } from '@/phone/sound'
import { toast } from '@/phone/ui'
import { contentPage } from '@/services/contentPages'
import { showPlace } from '@/services/map'
import { playSound } from '@/services/media'
import { useChatStore } from '@/store/modules/chat'
import AudioBubble from './bubbles/AudioBubble.vue'
import CallBubble from './bubbles/CallBubble.vue'
import ContentCard from './bubbles/ContentCard.vue'
import GiftBubble from './bubbles/GiftBubble.vue'
import GiftEnvelopeBubble from './bubbles/GiftEnvelopeBubble.vue'
import InvitationBubble from './bubbles/InvitationBubble.vue'
import LoveCard from './bubbles/LoveCard.vue'
import MediaBubble from './bubbles/MediaBubble.vue'
import MessageText from './bubbles/MessageText.vue'
import PlaceBubble from './bubbles/PlaceBubble.vue'
import PostBubble from './bubbles/PostBubble.vue'
import VoiceBubble from './bubbles/VoiceBubble.vue'
import WeChatBubble from './bubbles/WeChatBubble.vue'

interface Look<K extends Kind> {
  bubble: Component
  /** Words, which need room around them; everything else fills its bubble. */
  framed?: boolean
  /**
   * Text, video, pictures and weChat have none, so a caller must allow for its absence.
   */
  tap?: (message: ChatMessage<K>, conversation: ConversationContext, query?: Record<string, string>) => void
  /** A history does not answer the tap. */
  live?: boolean
  /** What a long press may offer. */
  menu: readonly EntryName[]
}

/**
 * Each list builds on the one before: usual adds revoke, words adds problem and demand. Gifts and
 * gift envelopes take always, so their menu does not offer revoke.
 */
const always = ['copy', 'quote', 'objects', 'transit'] as const
const usual = [...always, 'revoke'] as const
const words = [...usual, 'problem', 'demand'] as const

/** Every kind of message that has a bubble: a new one is a line here and a file beside the others. Tips have none. */
const looks: { [K in MessageKind]?: Look<K> } = {
  [kind.text]: { bubble: MessageText, framed: true, menu: [...words, 'listen', 'translate', 'toFeed', 'toCircle', 'pin'] },
  [kind.call]: { bubble: CallBubble, framed: true, live: true, menu: usual, tap: ({ bz }, { ask }) => ask('call', bz.callType ?? 'voice') },
  [kind.place]: { bubble: PlaceBubble, menu: [...usual, 'toCircle'], tap: openPlace },
  [kind.invitation]: { bubble: InvitationBubble, framed: true, menu: words, tap: ({ bz }) => open('/pages/subPack/index/activityDetails', bz) },
  [kind.gift]: { bubble: GiftBubble, menu: always, tap: showGift },
  [kind.video]: { bubble: MediaBubble, menu: [...usual, 'toFeed', 'toCircle', 'pin'] },
  [kind.audio]: { bubble: AudioBubble, menu: [...usual, 'toCircle'], tap: listen },
  [kind.giftEnvelope]: { bubble: GiftEnvelopeBubble, menu: always, tap: openEnvelope },
  [kind.circleCard]: { bubble: MessageText, framed: true, menu: words, tap: openCircle },
  [kind.pictures]: { bubble: MediaBubble, menu: [...usual, 'toFeed', 'toCircle', 'pin'] },
  [kind.idea]: { bubble: MessageText, framed: true, menu: words, tap: ({ bz }) => open('/pages/subPack/chat/idea/comment', bz) },
  [kind.voice]: { bubble: VoiceBubble, framed: true, menu: usual, tap: listen },
  [kind.content]: { bubble: ContentCard, menu: [...usual, 'toFeed', 'toCircle'], tap: openContent },
  [kind.loveCard]: { bubble: LoveCard, menu: usual, tap: ({ bz }) => open('/pages/subPack/chat/room/love', bz) },
  [kind.weChat]: { bubble: WeChatBubble, framed: true, menu: words },
  [kind.post]: { bubble: PostBubble, menu: usual, tap: ({ bz }) => open('/pages/subPack/dynamic/dynamicDetails', bz) },
}

/**
 * The cast gives up the link between a kind and its message: whoever calls tap must pass a message
 * of the kind looked up. A kind without a bubble gives undefined.
 */
export const kinds = looks as { [K in Kind]?: Look<Kind> }

/**
 * Of bz, the id alone goes into the address; a missing one becomes ''.
 */
function open(page: string, { id = '' }: { id?: string }) {
  void pages.open(pageUrl(page, { id }))
}

function openPlace({ bz: { lat, lng, name, address } }: ChatMessage<'6'>) {
  void showPlace({ latitude: Number(lat), longitude: Number(lng), name, address })
}

/** A second tap ends it. */
function listen({ key, bz: { url } }: ChatMessage<'10' | '19'>) {
  // Compares by message key, so tapping another message plays that one instead of stopping.
  if (sound.key === key)
    sound.stop(key)
  else
    void playSound(url, key)
}

function openEnvelope(message: ChatMessage<'12'>, { ask }: ConversationContext) {
  const { gift_collection, giftReceiveExpired } = message.bz
  // Own envelopes and those with gift_collection '1' come first, so they open the details even
  // when expired; the toast is for the rest.
  if (message.own || gift_collection === '1')
    ask('giftRedEnvelopeDetails', message)
  else if (giftReceiveExpired === '1')
    toast('红包已过期')
  else
    ask('receiveGifts', message)
}

/**
 * The card's id serves as both id and room_id, and its text as the message.
 */
function openCircle({ content: message, bz: { id = '', title: name = '', master_id = '' } }: ChatMessage<'14'>) {
  void useChatStore().openChatPage({ id, room_id: id, type: 'room', name, master_id, message, message_count: 0 })
}

function openContent({ bz: { id, label_id } }: ChatMessage<'21'>, { info, enter }: ConversationContext, query?: Record<string, string>) {
  // Both must hold: is_member 'no' with tourists_visible '1' calls enter, while 'no' with another
  // value goes on to the page like a member.
  if (info.is_member === 'no' && info.tourists_visible === '1')
    void enter()
  else
    void pages.open(contentPage(label_id, id, query))
}
