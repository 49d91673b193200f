/*
 * Answers one page of the contents that open with a film for this reader, the tapped one in front.
 * A request with an id stores that item's key under the reader. Later pages come without an id and
 * sort by the stored key, so the order stays the same from page to page.
 */
import type { CircleVideo, VideoEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import type { Content } from '../world/content/content'
import { refuse } from '../handler'
import { circleOf } from '../world/circles/circles'
import { contentOf, contents, keyOf, textOf, titleOf } from '../world/content/contents'
import { seenBy } from '../world/content/seen'
import { commentsOn } from '../world/opinions/comments'
import { pageOf } from '../world/pages'
import { personOf } from '../world/people/people'

const isVideo = ({ files: [file] }: Content) => file?.code === '2'
/** Only the first page says which video was tapped. */
const begunWith = new Map<string, string>()

export const videos: Handlers<keyof VideoEndpoints> = {
  'GET /circle/video-list': ({ user: { user_id }, params: { id, label_id, page } }) => {
    if (id && !contentOf({ id, label_id }))
      refuse(2001, '内容不存在或已删除')
    if (id)
      begunWith.set(user_id, keyOf({ id, label_id }))
    const isFirst = (video: Content) => keyOf(video) === begunWith.get(user_id)
    // True counts as 1 and false as 0, so the tapped film moves to the front and the stable sort
    // leaves the rest in their order. filter has made a new array, so contents itself is not
    // reordered.
    const all = contents.filter(content => isVideo(seenBy(content, user_id))).sort((a, b) => Number(isFirst(b)) - Number(isFirst(a)))
    return { list: pageOf(all, { page, num: '4' }).map(video => videoFor(video, user_id)) }
  },
}

/**
 * + binds tighter than ||: 2 likes and 3 fans give 5, while a sum of 0 gives the word 喜欢 in place
 * of a number.
 */
function videoFor(video: Content, reader: string): CircleVideo {
  const { id, label_id, room_id, user_id, files, likedBy, fans } = video
  return {
    id,
    label_id,
    src: files[0]!.url,
    user_id,
    picture: personOf(user_id)!.picture,
    content: textOf(video) || titleOf(video),
    room_id,
    room_name: circleOf(room_id)?.name ?? '',
    is_like: likedBy.includes(reader) ? '1' : '0',
    like_num: likedBy.length + fans || '喜欢',
    comment_num: commentsOn(keyOf(video)).length || '评论',
  }
}
