import type { DynamicPost } from '@contract'
import { defineStore } from 'pinia'
import { reactive, toRef } from 'vue'
import { events } from '@/phone/events'

interface Thing { id: string | number, label_id?: string | number }
type Shared = Record<string, unknown>

/** What changes about a thing while people look at it. The rest of a record belongs to the list that got it. */
const liked = ['is_like', 'like_num', 'comment_num']
const posted = ['give', 'thumbs_up_me', 'comment_total_count', 'gift_num']
const ofCircles = ['id', 'is_member', 'message_num', 'unread_prompt', 'ante', 'gift_ante', 'friend_remark', 'top_time', 'content_last', 'message_update', 'send_time', 'exhibition_chart']

/**
 * Posts, videos and circles are shown in many places. Every record that comes from the server goes through here once:
 * what it says is new for all records of the same thing, and a like or a join in one place shows in all.
 */
export const useThingsStore = defineStore('things', () => {
  const known = new Map<string, Shared>()
  // The next person likes and follows others.
  events.on('signedOut', () => known.clear())

  /** What the record says of a thing is new for all who look at it. */
  function link(record: object, key: string, fields: string[]) {
    const one = known.get(key) ?? reactive<Shared>({})
    known.set(key, one)
    for (const field of fields) {
      if (field in record)
        one[field] = record[field as keyof typeof record]
    }
    return Object.fromEntries(fields.map(field => [field, toRef(one, field)]))
  }
  const join = <T extends object>(record: T, ...links: object[]) => reactive(Object.assign({}, record, ...links)) as T

  return {
    /** Content of a circle, known by its kind and id. */
    content: <T extends Thing>(record: T) => join(record, link(record, `${record.label_id} ${record.id}`, liked)),
    circle: <T extends Thing>(record: T) => join(record, link(record, `circle ${record.id}`, ofCircles)),
    /** A post of the feed. Who follows its author follows the author of all their posts. */
    post: <T extends DynamicPost>(record: T) => join(record, link(record, `post ${record.id}`, posted), link(record, `author ${record.user_id}`, ['follow'])),
    /** Whoever follows them here follows them in the feed. */
    person: <T extends { user_id: string, follow: string }>(record: T) => join(record, link(record, `author ${record.user_id}`, ['follow'])),
    /** What all records of a circle share, if there are any. */
    knownCircle: (id: string | number) => known.get(`circle ${id}`),
  }
})
