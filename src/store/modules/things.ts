import { defineStore } from 'pinia'
import { reactive, toRef } from 'vue'

interface Thing { id: string | number, label_id?: string | number }
type Shared = Record<string, unknown>

/** What changes about a thing while people look at it. The rest of a record belongs to the list that got it. */
const liked = ['is_like', 'like_num']
const ofCircles = ['id', 'is_member', 'message_num', 'unread_prompt', 'ante', 'gift_ante', 'friend_remark', 'top_time', 'content_last', 'message_update', 'send_time', 'exhibition_chart']

/**
 * Posts, videos and circles are shown in many places. Every record that comes from the server goes through here once:
 * what it says is new for all records of the same thing, and a like or a join in one place shows in all.
 */
export const useThingsStore = defineStore('things', () => {
  const known = new Map<string, Shared>()

  function join<T extends Thing>(key: string, record: T, fields: string[]): T {
    const one = known.get(key) ?? reactive<Shared>({})
    known.set(key, one)
    for (const field of fields) {
      if (field in record)
        one[field] = record[field as keyof T]
    }
    return reactive({ ...record, ...Object.fromEntries(fields.map(field => [field, toRef(one, field)])) }) as unknown as T
  }

  return {
    /** Content of a circle, known by its kind and id. */
    content: <T extends Thing>(record: T) => join(`${record.label_id} ${record.id}`, record, liked),
    circle: <T extends Thing>(record: T) => join(`circle ${record.id}`, record, ofCircles),
    /** What all records of a circle share, if there are any. */
    knownCircle: (id: string | number) => known.get(`circle ${id}`),
  }
})
