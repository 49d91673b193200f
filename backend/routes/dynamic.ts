/*
 * Serves the feed of posts: reading, liking, sharing, commenting and publishing, plus each user's
 * own note tags. Routes that start from a post fetch it through `postOf`, which treats a secret
 * post of somebody else as missing. Comments live outside the post under the key `feed ` plus its
 * id, and the discussion functions read and write them by that key. After a comment or reply is
 * stored, `tellOf` sends a service message to the person concerned.
 */
import type { DynamicEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import type { FeedPost } from '../world/feed/feed'
import type { Member } from '../world/people/people'
import { messageKind } from '../../contract/chat/messages'
import { deliver, serviceSays } from '../delivery'
import { refuse, reply } from '../handler'
import { membersOf } from '../world/chat/chats'
import { demandVoice } from '../world/chat/mutes'
import { dateTime } from '../world/clock'
import { feed, noteTags, publish } from '../world/feed/feed'
import { face, isFollowed, postFor } from '../world/feed/records'
import { commentsOn } from '../world/opinions/comments'
import { answer, commentRecord, commentWith, remove, repliesTo, write } from '../world/opinions/discussion'
import { pageOf } from '../world/pages'
import { nextId } from '../world/table'
import { tip } from '../world/tip'

/** People hear of what is said to them, with the way to answer. */
function tellOf({ user_id, name }: Member, to: string, post: string, words: string) {
  // Nobody is notified of their own words, as when an author comments on their own post.
  if (to !== user_id)
    serviceSays(to, { message: `${name}${words}`, ...tip([['查看动态', 'subPack/dynamic/dynamicDetails', `&id=${post}`]]) })
}

export const dynamic: Handlers<keyof DynamicEndpoints> = {
  'GET /dynamic/dynamic-list': ({ user, params }) => {
    // Reading works without signing in. The empty reader then sees posts that aren't secret.
    const reader = user?.user_id ?? ''
    // `filter` builds a new array, so the sort below never reorders the shared feed. Posts with
    // equally many likes keep their feed order, as the sort is stable.
    const seen = feed.filter(post => isSeenBy(post, reader) && (params.code !== '3' || isFollowed(reader, post.user_id)))
    if (params.code === '1')
      seen.sort((a, b) => b.likedBy.length - a.likedBy.length)
    return { list: pageOf(seen, params).map(post => postFor(post, reader)), index_bg: '' }
  },
  'GET /dynamic/dynamic-detail': ({ user, params }) => {
    const post = postOf(params.id, user?.user_id)
    const comments = commentsOn(`feed ${post.id}`)
    // Sends a preview with the full totals: with 7 comments the list holds the first 4 while
    // `count` says 7. The likes work the same way with 3 faces.
    return {
      ...postFor(post, user?.user_id),
      establish_time: dateTime(post.at),
      comment: { list: comments.slice(0, 4).map(commentRecord), count: comments.length },
      lke_list: { list: post.likedBy.slice(0, 3).map(face), number: post.likedBy.length },
    }
  },
  'POST /dynamic/dynamic-thumbs': ({ user: { user_id }, params }) => {
    const post = postOf(params.id, user_id)
    // A second call takes the like back. New likes go in front: c liking a post of [a, b] gives
    // [c, a, b], and liking again gives [a, b].
    post.likedBy = post.likedBy.includes(user_id) ? post.likedBy.filter(id => id !== user_id) : [user_id, ...post.likedBy]
    return ''
  },
  'GET /dynamic/lke-list': ({ user, params }) => ({ list: pageOf(postOf(params.id, user?.user_id).likedBy, params).map(face) }),
  'POST /dynamic/delete-dynamic': ({ user, params }) => {
    const post = postOf(params.id, user.user_id)
    // Reached for a visible post of somebody else; a secret one has already been refused by
    // `postOf` as missing.
    if (post.user_id !== user.user_id)
      refuse(2001, '只能删除自己的动态')
    feed.splice(feed.indexOf(post), 1)
    return ''
  },
  'POST /dynamic/dynamic-to-share': ({ user, params: { dynamic_id, value = [] } }) => {
    const post = postOf(dynamic_id, user.user_id)
    const targets = value.filter(({ id, type }) => membersOf(type, id, user.user_id).includes(user.user_id))
    // Sharing is all or nothing. If the user belongs to 2 of 3 chosen conversations, nothing is
    // sent, and an empty choice is refused too.
    if (!targets.length || targets.length < value.length)
      refuse(2001, '您不在该会话中，无法分享')
    // Runs over every target before the first delivery, so a refusal here can't leave the post
    // shared to half of them.
    targets.forEach(({ id, type }) => demandVoice(type, id, user))
    // For code '2' the paths are videos, so each gets a query asking the storage service for a
    // still frame that a chat message can show as a picture.
    const url = post.code === '2' ? post.img.map(path => `${path}?x-oss-process=video/snapshot,t_5000,m_fast`) : post.img
    for (const { id, type } of targets)
      deliver(type, user, id, { message: '[动态分享]', status: messageKind.post, bz: JSON.stringify({ id: post.id, url, content: post.content }) })
    return reply(200, '', '分享成功')
  },

  'POST /dynamic/write-dynamic-comments': ({ user, params }) => {
    const post = postOf(params.id, user.user_id)
    const { text } = write(user, `feed ${post.id}`, params.content)
    tellOf(user, post.user_id, post.id, `评论了你的动态：${text}`)
    return ''
  },
  'POST /dynamic/dynamic-comment-reply': ({ user, params }) => {
    // The reply names just a comment, so the post is found from the comment's key: 'feed 12'
    // becomes '12'. Looking it up before `answer` keeps replies off posts the user may not see.
    const post = postOf(commentWith(params.id, 'feed ').on.replace('feed ', ''), user.user_id)
    const said = answer(user, params)
    // Goes to the person who was answered, who needn't be the author of the post.
    tellOf(user, said.to, post.id, `回复了你：${said.text}`)
    return ''
  },
  'GET /dynamic/dynamic-comment-list': ({ user, params }) => {
    const comments = commentsOn(`feed ${postOf(params.id, user?.user_id).id}`)
    return { list: pageOf(comments, params).map(commentRecord), count: comments.length }
  },
  'GET /dynamic/dynamic-reply-list': ({ params }) => repliesTo(params),
  'POST /dynamic/delete-dynamic-comment': ({ user, params }) => {
    remove(user, params)
    return ''
  },

  'POST /dynamic/release-dynamic': ({ user: { user_id }, params: { jurisdiction, code, content = '', img = [], source = '', source_id = '' } }) => {
    // Text of nothing but spaces counts as empty, yet is accepted along with at least one picture
    // or video.
    if (!content.trim() && !img.length)
      refuse(2001, '内容、图片、视频请至少完善一种！')
    if (content.length > 1500 || img.length > 9)
      refuse(2001, '内容过长')
    return reply(200, publish({ user_id, content, code, img, source, source_id, secret: jurisdiction === '2' }), '发布成功')
  },
  'POST /dynamic/note-type': ({ user }) => noteTags.filter(({ owner }) => owner === user.user_id).map(({ id, name }) => ({ id, name })),
  'POST /dynamic/note-type-mod': ({ user: { user_id: owner }, params: { coo, data } }) => {
    // `data` arrives as an object or as an array, of which the first element alone is used.
    const { id, name = '' } = (Array.isArray(data) ? data[0] : data) as { id?: string, name?: string }
    // Deleting, code '2', goes by id and needs no name.
    if (coo !== '2' && !name.trim())
      refuse(2001, '请输入标签名称')
    if (coo === '0') {
      noteTags.push({ id: nextId(noteTags), owner, name })
      return noteTags.at(-1)!.id
    }
    // A tag of another owner is refused just like an unknown id. Below, '1' renames and any
    // remaining code deletes.
    const tag = noteTags.find(tag => tag.id === id && tag.owner === owner) ?? refuse(2001, '标签不存在')
    if (coo === '1')
      tag.name = name
    else
      noteTags.splice(noteTags.indexOf(tag), 1)
    return tag.id
  },
}

/**
 * The single rule for who sees a post, used by the list and by `postOf`, so both change together.
 */
const isSeenBy = (post: FeedPost, user_id: string) => !post.secret || post.user_id === user_id

const postOf = (id: string, reader = '') => feed.find(post => post.id === id && isSeenBy(post, reader)) ?? refuse(2001, '动态不存在或已删除')
