/*
 * Deals cards of people to be matched with: profiles when no room is given, or the love cards
 * published in a room. A game starts with a handful, and then cards follow one at a time, going
 * round when they run out. What is remembered is how many cards somebody has had in each room, not
 * which ones; the list itself is built anew on every call. So when people join, leave or block
 * each other, the same number can point to another card.
 */
import type { MatchingCard } from '../../../contract'
import type { Content } from '../content/content'
import type { Member } from '../people/people'
import { contentKind } from '../../../contract'
import { yearsSince } from '../clock'
import { salaryOf } from '../content/cards'
import { contents } from '../content/contents'
import { seenBy } from '../content/seen'
import { isPerson } from '../people/life'
import { follows, people, personOf } from '../people/people'
import { profileOf } from '../people/profiles'
import { hasBlocked } from '../people/settings'
import { onReset } from '../table'
import { coverOf, offersOf } from './offers'

/** Whom somebody can be matched with: neither of them has blocked the other. */
export const strangersTo = ({ user_id }: Pick<Member, 'user_id'>) => people.filter(other => other.user_id !== user_id && isPerson(other.user_id) && !hasBlocked(user_id, other.user_id) && !hasBlocked(other.user_id, user_id))

function personCard({ user_id, name, sex }: Member, reader: string): MatchingCard {
  const { age, constellation, background_video, background_image } = profileOf(user_id)
  // Videos go before pictures. Who has neither is shown with the covers of up to two sports they
  // offer.
  const own = [...background_video.map(({ video: url }) => ({ code: '2', url })), ...background_image.map(url => ({ code: '1', url }))]
  return {
    user_id,
    name,
    sex,
    age: yearsSince(age),
    constellation,
    cover: own.length ? own : offersOf(user_id).slice(0, 2).map(({ sport }) => ({ code: '1', url: coverOf(sport) })),
    collect: follows.some(({ from, to }) => from === reader && to === user_id) ? '1' : '0',
  }
}

/**
 * The name is read without a check, so the author must still exist; `cardsFor` sees to that by
 * letting through only cards of `strangersTo`.
 */
function loveCard({ id, user_id, sex = '', age, city, annual_salary, height, weight, files, likedBy }: Content, reader: string): MatchingCard {
  return {
    id,
    user_id,
    name: personOf(user_id)!.name,
    sex,
    age: yearsSince(age),
    city,
    annual_salary: salaryOf(annual_salary),
    height,
    weight,
    cover: files.map(({ code, url }) => ({ code: String(code), url })),
    is_like: likedBy.includes(reader) ? '1' : '0',
  }
}

function cardsFor(user: Member, room_id: string): MatchingCard[] {
  const strangers = strangersTo(user)
  // An empty `room_id` means people rather than love cards. Cards in a room pass the same test for
  // blocking, by their author.
  return room_id
    ? contents.filter(card => card.label_id === contentKind.love && card.room_id === room_id && strangers.some(({ user_id }) => user_id === card.user_id)).map(card => loveCard(seenBy(card, user.user_id), user.user_id))
    : strangers.map(person => personCard(person, user.user_id))
}

/** How many cards somebody has been dealt, by place. */
const dealt = new Map<string, number>()
onReset(() => dealt.clear())

const FIRST = 5

/** A new game begins with the first cards. */
export function firstCards(user: Member, room_id = '') {
  const cards = cardsFor(user, room_id).slice(0, FIRST)
  // Counts the cards really dealt, not `FIRST`: with 3 cards it is 3, and the next one is 3 % 3,
  // the first again.
  dealt.set(`${user.user_id} ${room_id}`, cards.length)
  return cards
}

/** The next card; after the last one it goes round again. */
export function nextCard(user: Member, room_id = ''): MatchingCard | undefined {
  const cards = cardsFor(user, room_id)
  const place = `${user.user_id} ${room_id}`
  const number = dealt.get(place) ?? 0
  dealt.set(place, number + 1)
  // With 7 cards the first five are 0 to 4, then come 5, 6 and 0 again. Without cards the
  // remainder is NaN and the answer undefined.
  return cards[number % cards.length]
}
