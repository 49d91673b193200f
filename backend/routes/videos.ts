import type { CircleVideo, VideoEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import type { Post } from '../world/posts'
import { circleOf } from '../world/circles'
import { commentsOn } from '../world/comments'
import { personOf } from '../world/people'
import { posts } from '../world/posts'
import { pageOf } from './page'

const isVideo = ({ files: [file] }: Post) => file?.code === '2'
/** Only the first page says which video was tapped. */
const begunWith = new Map<string, string>()

export const videos: Handlers<keyof VideoEndpoints> = {
  'GET /circle/video-list': ({ user: { user_id }, params: { id, label_id, page } }) => {
    if (id)
      begunWith.set(user_id, `${label_id} ${id}`)
    const isFirst = (post: Post) => `${post.label_id} ${post.id}` === begunWith.get(user_id)
    const all = posts.filter(isVideo).sort((a, b) => Number(isFirst(b)) - Number(isFirst(a)))
    return { list: pageOf(all, { page, num: '4' }).map(post => videoFor(post, user_id)) }
  },
}

function videoFor({ id, label_id, room_id, user_id, content, files: [{ url }], likedBy, fans }: Post, reader: string): CircleVideo {
  return {
    id,
    label_id,
    src: url,
    user_id,
    picture: personOf(user_id)!.picture,
    content,
    room_id,
    room_name: circleOf(room_id)!.name,
    is_like: likedBy.includes(reader) ? '1' : '0',
    like_num: likedBy.length + fans || '喜欢',
    comment_num: commentsOn(`${label_id} ${id}`).length || '评论',
  }
}
