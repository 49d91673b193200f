import type { ContentFace } from '@contract'
import type { Loaded } from '@/common/useLoaded'
import type { Face, Shown } from '@/store/modules/things'
import { watch } from 'vue'
import { refusalOf } from '@/common/feedback'
import { onComeBack } from '@/common/onComeBack'
import { isObject, listOf, sameId } from '@/common/tool/data'
import { useLoaded } from '@/common/useLoaded'
import { useThingsStore } from '@/store/modules/things'

export interface Content<T> extends Loaded<T> {
  label_id: string
  /** What stands there until its record comes. */
  face?: Face
}

/**
 * The record of a page about one thing, for its `content-frame`. Likes and circle are shared with all who show them.
 * It comes again once its reader has joined the circle, here or elsewhere, and whenever they come back: they may have paid,
 * or its price has changed.
 */
export function useContent<T extends ContentFace>(thing: { id: string, label_id: string }, request: () => Promise<{ data: T }>): Content<Shown<T>> {
  const things = useThingsStore()
  const loaded = useLoaded(async () => {
    const { data } = await request()
    // A visitor may enter the circle for what they cannot see from here.
    const visits = data.visible_after_following === 'yes' && { tourists_visible: '1' }
    return {
      data: things.content({
        ...data,
        file_arr: listOf(data.file_arr),
        author_info: data.author_info ?? {},
        // Without a circle servers write an empty list.
        room_info: isObject(data.room_info) ? things.circle({ ...data.room_info, ...visits }) : undefined,
      }),
    }
  })
  const content = Object.assign(loaded, { label_id: thing.label_id, face: things.knownFace(thing) })
  watch(() => content.data?.room_info?.is_member, (now, before) => sameId(before, 0) && !sameId(now, 0) && void content.reload())
  onComeBack(() => void content.reload())
  // What has gone meanwhile says so in place of what it was.
  watch(() => content.reason, reason => refusalOf(reason) && (content.data = content.face = undefined))
  return content
}
