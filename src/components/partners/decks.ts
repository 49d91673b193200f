/*
 * Describes the two kinds of card deck as data, so that one view and one loader can serve both.
 * `useDeck` passes each card from the server through `shown`, which hands it to the things store,
 * and the tools and badges are then worked out from the card that comes back. A tool's `look` is a
 * function of the card, so its icon follows the card's state, while `tap` starts the action.
 */
import type { MatchingCard } from '@contract'
import type { Likeable } from '@/services/likes'
import type { Liked } from '@/store/modules/things'
import { contentKind } from '@contract'
import { sameId } from '@/common/tool/data'
import { useAction } from '@/common/useAction'
import { mayContact } from '@/components/content/actions'
import { pages } from '@/phone/pages'
import { chat } from '@/services/chat'
import { contentPage } from '@/services/contentPages'
import { toggleLike } from '@/services/likes'
import { giveTo, openPerson, toggleFollow } from '@/services/people'
import { useThingsStore } from '@/store/modules/things'

/** `follow` of people, `is_like` of love cards: both are the same wherever else they show. */
export type ShownCard = Omit<MatchingCard, keyof Liked> & Partial<Liked> & { follow?: string }

interface Look { icon: string, label: string, on?: boolean, filled?: boolean }
interface Tool { look: (card: ShownCard) => Look, tap: (card: ShownCard) => unknown }

/**
 * Shared by all cards, as `talk` hands its `run` to each of them. The chat is loaded only once
 * `mayContact` has agreed.
 */
const write = useAction(async ({ user_id }: ShownCard) => {
  if (await mayContact())
    await (await chat()).navFriend(user_id)
})

const isFollowed = ({ follow }: ShownCard) => sameId(follow, 1)
const isLiked = ({ is_like }: ShownCard) => is_like === '1'

const gift: Tool = { look: () => ({ icon: 'gift', label: '送礼物' }), tap: ({ user_id }) => giveTo(user_id, { code: '2', source_id: '0' }) }
const talk: Tool = { look: () => ({ icon: 'chat-circle-dots', label: '聊天', filled: true }), tap: write.run }
const follow: Tool = {
  look: card => isFollowed(card) ? { icon: 'user-check', label: '已关注', on: true, filled: true } : { icon: 'user-plus', label: '关注', on: false },
  tap: toggleFollow,
}
const like: Tool = {
  look: card => ({ icon: 'heart', label: '喜欢', on: isLiked(card), filled: isLiked(card) }),
  tap: card => toggleLike(card as ShownCard & Likeable),
}

interface Deck {
  tools: Tool[]
  badges: (card: ShownCard) => (string | undefined)[]
  shown: (card: MatchingCard) => ShownCard
  /** Who this is. With `wide` a tap on the picture leads there, too. */
  open: (card: ShownCard) => unknown
  wide?: true
  leave: () => unknown
}

/** People near by, and the love cards of a circle: the same cards in the hand, and all in which they differ. */
export const decks = {
  near: {
    tools: [gift, talk, follow],
    badges: ({ constellation }) => [constellation],
    // A person's card carries no like of its own, so `is_like` is cleared. `follow` comes from
    // `collect`: 1 becomes '1', anything else, also a missing value, '0'.
    shown: card => useThingsStore().person({ ...card, is_like: undefined, follow: sameId(card.collect, 1) ? '1' : '0' }),
    open: openPerson,
    leave: () => pages.switchTab('/pages/index/index'),
  },
  circle: {
    tools: [like, gift, talk],
    // The unit is added only where there is a value: a height of 170 gives '170cm', a missing one
    // stays undefined instead of reading 'undefinedcm'.
    badges: ({ city, annual_salary, height, weight }) => [city, annual_salary, height && `${height}cm`, weight && `${weight}kg`],
    shown: card => useThingsStore().content({ ...card, id: card.id!, label_id: contentKind.love }),
    open: ({ id }) => pages.open(contentPage(contentKind.love, id)),
    wide: true,
    leave: () => pages.back(),
  },
} satisfies Record<string, Deck>
/**
 * `satisfies` checks the decks but keeps their own keys, so this is 'near' or 'circle' and not any
 * string.
 */
export type DeckKind = keyof typeof decks
/**
 * Widens to `Deck`, so that callers can read `wide` on either kind; the literal type of `near` has
 * no such field.
 */
export const deckOf = (kind: DeckKind): Deck => decks[kind]
