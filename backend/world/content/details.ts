/*
 * Turns an item into what its page shows. A name is first resolved by opened, which also notes the
 * visit, and detailsFor then joins the item with its gates, author, message, circle and
 * neighbours. The body, tags and files come from the copy that seenBy allows this reader, while
 * the heading, the card and the counters are read from the whole item. Nothing is stored here
 * apart from the visit.
 */
import type { ReadableDetails } from '../../../contract'
import type { Member } from '../people/people'
import type { Content } from './content'
import { contentKinds } from '../../../contract'
import { refuse } from '../../handler'
import { circleOf } from '../circles/circles'
import { ago, timeText } from '../clock'
import { commentsOn } from '../opinions/comments'
import { personOf } from '../people/people'
import { cardFor } from './cards'
import { contentOf, contents, keyOf, textOf, titleOf } from './contents'
import { boughtBy, gatesFor } from './gates'
import { messageOf } from './messages'
import { contentsBy } from './publishing'
import { seenBy } from './seen'
import { visit } from './visits'

/** An item that somebody opens. What is to appear later opens for its author, what is gone for its buyers. */
export function opened(name: { id?: string, label_id?: string }, reader?: Member): Content {
  // The public list is asked first. Only a known reader gets the second search, through their own
  // items, waiting ones included, and those they bought. Without a reader a waiting item is
  // refused like one that does not exist.
  const content = contentOf(name) ?? (reader && [...contentsBy(reader.user_id), ...boughtBy(reader.user_id)].find(own => keyOf(own) === keyOf(name))) ?? refuse(2001, '内容不存在或已删除')
  if (reader && reader.user_id !== content.user_id)
    visit(keyOf(content), reader.user_id)
  return content
}

/** What the pages of all kinds show of an item, as one of its readers may see it. */
export function detailsFor(content: Content, reader = ''): ReadableDetails {
  // When seenBy hands back the very same object, nothing was held back, and the comparison near
  // the end then adds the recording and the author's name.
  const seen = seenBy(content, reader)
  const { id, label_id, user_id, room_id, tags, files, recordings, at, appears } = seen
  const { name, picture } = personOf(user_id)!
  const { id: message_id, status } = messageOf(content)
  return {
    ...gatesFor(content, reader),
    id,
    label_id,
    user_id,
    room_id,
    message_id,
    title: titleOf(content),
    label: contentKinds[label_id]!.title,
    type_str: tags.join(','),
    creation_time: appears ? `${timeText(Date.parse(appears.replace(' ', 'T')))}发布` : ago(at),
    file_arr: files,
    author_info: { name, picture },
    card_info: { id: message_id, user_id, content: titleOf(content), status, bz: cardFor(content, reader) },
    // Nobody likes or passes on what is still to appear.
    room_info: appears ? undefined : circleFor(content, reader),
    content: textOf(seen),
    ...seen === content && { audio_file: recordings[0], name },
    ...neighboursOf(content),
  }
}

/** The circle behind an item, with the counters of the item. */
export function circleFor(content: Content, reader: string): ReadableDetails['room_info'] {
  const circle = circleOf(content.room_id)
  if (!circle)
    return undefined
  const { id, name, picture, members, crowd, circle_type } = circle
  // Likes are the known people plus fans: 86 fans and an empty likedBy give 86. A sum of 0 shows
  // the word 喜欢 instead.
  const { likedBy, fans } = content
  return {
    id,
    name,
    picture,
    circle_type,
    member_count: members.length + crowd,
    is_member: members.includes(reader) ? '1' : '0',
    is_like: likedBy.includes(reader) ? '1' : '0',
    like_num: likedBy.length + fans || '喜欢',
    comment_num: commentsOn(keyOf(content)).length,
  }
}

function neighboursOf({ id, series }: Content) {
  const issues = series ? contents.filter(content => content.series === series).sort((one, other) => one.at - other.at) : []
  const at = issues.findIndex(content => content.id === id)
  // An item that is not in the list, such as one still waiting, has index -1. Without the check on
  // at, its next issue would be the first of the series.
  return { previous_issue: issues[at - 1]?.id ?? '', next_issue: at >= 0 ? issues[at + 1]?.id ?? '' : '' }
}
