/*
 * Builds the mixed list of posts and circles for the home tab and its search. `mixed` filters both
 * kinds and weaves them together, and each thing becomes a card for the reader. A search is then
 * cut into pages by `pageOf`; the home tab instead puts the user's own newest things first, may
 * keep only followed circles, and continues behind a cursor made of card keys.
 */
import type { CircleCard, HomeCard, PostCard } from '../../contract'
import type { CircleOfPeople } from './circles/circles'
import type { Content } from './content/content'
import { contentKinds } from '../../contract/content'
import { stillOf } from '../pictures/address'
import { circleOf, circles } from './circles/circles'
import { newsOf } from './circles/news'
import { contents, textOf, titleOf } from './content/contents'
import { seenBy } from './content/seen'
import { pageOf } from './pages'
import { personOf } from './people/people'

interface Wish {
  page?: string
  num?: string
  suggest?: string
  city?: string
  keyword?: string
  label_id?: string
  type?: string
  search?: string
  activeTab?: string
  end?: string
  release_label?: string
  create_circle?: string
}

/** The cards of the home tab and of its search: circles among what circles share. */
export function cardsFor(user_id: string | undefined, wish: Wish): { list: HomeCard[], end: string } {
  // Only contents have a `label_id`, which is how the two kinds are told apart here.
  const cards = mixed(wish, user_id).map(thing => 'label_id' in thing ? contentCard(thing, user_id) : circleCard(thing, user_id))
  if (wish.search === '1')
    return { list: pageOf(cards, wish), end: '' }
  // `own` has to run before `cards` is spread, because it removes from that array the cards it
  // returns; the other way round they would show twice.
  const all = [...own(user_id, wish, cards), ...cards.filter(card => wish.suggest !== '0' || follows(user_id, card))]
  const list = all.slice(startAfter(all, wish.end)).slice(0, Number(wish.num) || 10)
  // An empty page hands back the cursor it was given, so asking again later goes on from the same
  // place.
  return { list, end: list.length ? list.map(keyOf).join('.') : wish.end ?? '' }
}

/** The cursor names the cards that were seen last: what is new in front of them moves nothing, and some may be gone. */
function startAfter(cards: HomeCard[], end = '') {
  const seen = end.split('.')
  const last = cards.findLastIndex(card => seen.includes(keyOf(card)))
  // With cards A to E and a cursor naming B and C, the next page starts at D; if C is gone, B
  // still counts and it starts right behind B. If none is left, the page is empty instead of
  // starting over.
  return end && last < 0 ? cards.length : last + 1
}

/**
 * A circle and a post may share an id, so `room` is part of the key. The base64url alphabet has no
 * dot, which lets the cursor join keys with dots.
 */
const keyOf = (card: HomeCard) => Buffer.from(`${card.room}.${card.id}`).toString('base64url')
const follows = (user_id = '', card: HomeCard) => !!circleOf(card.room === '1' ? card.id : card.room_id)?.members.includes(user_id)

/** What the user has just published or opened comes first. */
function own(user_id: string | undefined, { release_label, create_circle, end }: Wish, cards: HomeCard[]) {
  // A cursor means a later page, where nothing is put in front any more.
  if (!user_id || end)
    return []
  const content = release_label && contents.find(content => content.user_id === user_id && content.label_id === release_label)
  const circle = create_circle === '1' && circles.findLast(circle => circle.members[0] === user_id)
  const first = [content && contentCard(content, user_id), circle && circleCard(circle, user_id)].filter(card => !!card)
  // Changes the caller's array in place.
  first.forEach(card => cards.splice(0, cards.length, ...cards.filter(other => keyOf(other) !== keyOf(card))))
  return first
}

/** A circle after every third post; the first screen shows two. */
function mixed({ suggest, city, keyword = '', label_id = '', type = '', search, activeTab = '0' }: Wish, reader?: string) {
  const local = search === '1' ? !!city && city !== '不限' : suggest === '1'
  // A content counts as being where its circle is, and by its own city only without one. Once a
  // `type` is asked for, contents outside circles drop out.
  const fits = (circle?: CircleOfPeople, place = circle?.city) => (!local || place === city) && (!type || circle?.kind === type)
  // An empty keyword is part of every text, so without one everything matches.
  const says = (...texts: string[]) => texts.some(text => text.includes(keyword))
  // Recommended circles come first in their fixed order, ids without a circle are skipped, and the
  // rest follow. Asking for a label leaves no circles at all.
  const foundCircles = order.flatMap(id => circleOf(id) ?? []).concat(circles.filter(({ id }) => !order.includes(id))).filter(circle => activeTab !== '1' && !label_id && fits(circle) && says(circle.name, circle.introduction, circle.number, ...circle.tags))
  const foundContents = contents
    .filter(content => activeTab !== '2' && fits(circleOf(content.room_id), circleOf(content.room_id)?.city ?? content.city) && (!label_id || content.label_id === label_id) && says(titleOf(content), textOf(seenBy(content, reader)), ...content.tags))

  const cards: (CircleOfPeople | Content)[] = [...foundContents]
  // Circles land at 1, 3, 8, 12 and so on, counted with those already inserted. Past the end
  // `splice` appends, so circles left over when the posts run out follow one another.
  foundCircles.forEach((circle, index) => cards.splice(index < 2 ? index * 2 + 1 : index * 4, 0, circle))
  return cards
}

/** Circles as the home tab recommends them. */
const order = ['204', '201', '207', '203', '211', '202', '209', '206', '205', '217']

function circleCard({ id, name, picture, cover, chart_type, chart, members, crowd, introduction, circle_type }: CircleOfPeople, user_id = ''): CircleCard {
  // `crowd` only raises the number shown; whether the reader belongs is decided by `members`
  // alone.
  return {
    room: '1',
    id,
    name,
    picture,
    file: chart_type === '3' ? chart[0]! : cover,
    member: members.length + crowd,
    brief_introduction: introduction,
    circle_type,
    is_member: members.includes(user_id) ? '1' : '0',
    ...newsOf(user_id, id),
  }
}

function contentCard(content: Content, user_id = ''): PostCard {
  const { id, label_id, room_id, user_id: author, files, likedBy, fans } = seenBy(content, user_id)
  const { name, picture } = personOf(author)!
  // Some have only words.
  const file = files[0] ?? { code: '1', url: circleOf(room_id)?.cover ?? '' }
  // The video page is given the film's address as `src`, while other pages get the label as
  // `code`. The card itself shows a still.
  const query: Record<string, string> = file.code === '2' ? { id, label_id, src: file.url } : { id, code: label_id }
  const page = file.code === '2' ? '/pages/subPack/util/playVideo/videoListPlay' : contentKinds[label_id]!.page
  return {
    room: '',
    id,
    label_id,
    room_id,
    file: stillOf(file.url),
    code: file.code,
    url: `${page}?${new URLSearchParams(query)}`,
    title: titleOf(content),
    picture,
    name,
    is_like: likedBy.includes(user_id) ? '1' : '0',
    like_num: likedBy.length + fans,
  }
}
