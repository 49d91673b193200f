import type { CircleCard, ContentFace, Cover, DynamicPost, PostCard } from '@contract'
import { defineStore } from 'pinia'
import { computed, reactive } from 'vue'
import { asOf } from '@/common/asOf'
import { userInfo } from '@/common/storage'
import { sameId } from '@/common/tool/data'
import { events } from '@/phone/events'

interface Thing { id: string | number, label_id?: string | number }
type Shared = Record<string, unknown>
/** What all records of a thing share, and the time at which each of it was true. */
interface Known { fields: Shared, times: Record<string, number>, face?: Face, post?: DynamicPost }

/** What a card shows of a thing: its page begins with it. */
export interface Face { title: string, media: Cover[], author: ContentFace['author_info'] }

export interface Liked { is_like: '0' | '1', like_num?: number, comment_num?: number }
/** A record of content as it is shown. */
export type Shown<T> = Omit<T, keyof Liked> & Liked

/** What changes about a thing while people look at it. The rest of a record belongs to the list that got it. */
const liked = ['is_like', 'like_num', 'comment_num']
const posted = ['give', 'thumbs_up_me', 'comment_total_count', 'gift_num']
const reviewed = ['like', 'is_like', 'reply_total_count']
const ofCircles = ['id', 'is_member', 'message_num', 'unread_prompt', 'ante', 'gift_ante', 'friend_remark', 'top_time', 'content_last', 'message_update', 'send_time', 'exhibition_chart']

/** By what a thing is known. */
export const keyOf = {
  content: ({ label_id, id }: Thing) => `${label_id} ${id}`,
  circle: ({ id }: Pick<CircleCard, 'id'> | Thing) => `circle ${id}`,
  post: ({ id }: Thing) => `post ${id}`,
  review: ({ id }: Thing) => `review ${id}`,
  author: ({ user_id }: { user_id: string }) => `author ${user_id}`,
}

/** Records say it beside their id, as `collection`, in a card's `bz` or with their circle, and write words for none. */
function likesOf({ collection, bz, interaction_number, room_info, ...record }: Record<string, any>): Partial<Liked> {
  const { is_like = collection, like_num, comment_num } = { ...bz, ...interaction_number, ...room_info, ...record }
  return {
    ...is_like !== undefined && { is_like: sameId(is_like, 1) ? '1' : '0' },
    ...like_num !== undefined && { like_num: Number(like_num) || 0 },
    ...comment_num !== undefined && { comment_num: Number(comment_num) || 0 },
  }
}

function faceOf(record: object): Face | undefined {
  const { title, file, file_arr, name = '', picture = '', author_info }: Partial<Omit<PostCard, 'id'> & Pick<ContentFace, 'file_arr' | 'author_info'>> = record
  const media = file_arr ?? (file && [{ code: '1', url: file }])
  return title && media ? { title, media, author: author_info ?? { name, picture } } : undefined
}

/**
 * Posts, videos and circles are shown in many places. Every record that comes from the server goes through here once:
 * what it says is new for all records of the same thing, and a like or a join in one place shows in all. What somebody
 * has changed holds against answers that were asked for before.
 */
export const useThingsStore = defineStore('things', () => {
  /** By account: the next person likes and follows others, and whoever signs in again goes on with their own pages. */
  const accounts = new Map<string, Map<string, Known>>()
  events.on('signedOut', () => accounts.delete(''))

  function ofThisAccount() {
    const id = String((userInfo.get() || {}).user_id ?? '')
    const known = accounts.get(id) ?? new Map<string, Known>()
    if (id && !accounts.has(id))
      accounts.clear()
    accounts.set(id, known)
    return known
  }

  function find(key: string): Known {
    const known = ofThisAccount()
    const one = known.get(key) ?? { fields: reactive<Shared>({}), times: {} }
    known.set(key, one)
    return one
  }

  /** The fields as all records of the thing have them. What `news` say of them counts unless something newer is known. */
  function link(key: string, names: string[], news: Shared, time: number) {
    const { fields, times } = find(key)
    for (const name of names) {
      if (name in news && time >= (times[name] ?? 0)) {
        fields[name] = news[name]
        times[name] = time
      }
    }
    return Object.fromEntries(names.map(name => [name, computed({
      get: () => fields[name],
      set(value) {
        fields[name] = value
        times[name] = Math.max(times[name] ?? 0, performance.now())
      },
    })]))
  }
  const join = <T extends object>(record: object, ...links: object[]) => reactive(Object.assign({}, record, ...links)) as T
  const linkAll = (record: object, key: string, names: string[]) => link(key, names, record as Shared, asOf(record))

  return {
    /** Content of a circle, known by its kind and id. */
    content<T extends Thing>(record: T) {
      const known = find(keyOf.content(record))
      known.face = faceOf(record) ?? known.face
      return join<Shown<T>>(record, link(keyOf.content(record), liked, likesOf(record), asOf(record)))
    },
    circle: <T extends Thing>(record: T) => join<T>(record, linkAll(record, keyOf.circle(record), ofCircles)),
    /** A post of the feed. Who follows its author follows the author of all their posts. */
    post<T extends DynamicPost>(record: T) {
      const post = join<T>(record, linkAll(record, keyOf.post(record), posted), linkAll(record, keyOf.author(record), ['follow']))
      find(keyOf.post(record)).post = post
      return post
    },
    /** Whoever follows them here follows them in the feed. */
    person: <T extends { user_id: string, follow: string }>(record: T) => join<T>(record, linkAll(record, keyOf.author(record), ['follow'])),
    /** What somebody says of a coach or a venue. */
    review: <T extends Thing>(record: T) => join<T>(record, linkAll(record, keyOf.review(record), reviewed)),
    /** Cards of lists that keep records of their own tell what they show when they are tapped. */
    tapped(card: Thing & Partial<Pick<PostCard, 'title' | 'file' | 'name' | 'picture'>>) {
      const known = find(keyOf.content(card))
      const face = faceOf(card)
      // Its page may have told more than its card.
      if (face && face.title !== known.face?.title)
        known.face = face
    },
    /** Where it was tapped, this much of it was in sight. */
    knownFace: (thing: Thing) => ofThisAccount().get(keyOf.content(thing))?.face,
    knownPost: (id: string) => ofThisAccount().get(keyOf.post({ id }))?.post,
    /** What all records of a circle share, if there are any. */
    knownCircle: (id: string | number) => ofThisAccount().get(keyOf.circle({ id }))?.fields,
    /** While the server is being told of a change, no answer counts. Call what you get once it has heard. */
    hold(key: string): () => void {
      const { times } = find(key)
      const all = (time: number) => Object.keys(times).forEach(name => times[name] = time)
      all(Infinity)
      return () => all(performance.now())
    },
  }
})
