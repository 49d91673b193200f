import type { ContentFace } from '@contract'
import type { Shown } from '@/store/modules/things'
import { ideaComments } from '@/components/comments/ideas'

/** What people say of something that a circle shares. Its counters know how much that is. */
export function commentsOn(content: Shown<ContentFace>) {
  const { id, label_id: label } = content
  return ideaComments({ id, label, total: count => content.comment_num = count })
}
