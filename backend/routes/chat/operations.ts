/*
 * Works on messages and content that exist already: pins them, passes them on, gathers them into a
 * feed post and counts shares. Routes that act on a message fetch it through one gate, which gives
 * the same refusal for unknown, revoked and hidden messages. Each route then adds its own demand,
 * such as leading the conversation for a pin or belonging to the target for a forward, before it
 * changes anything.
 */
import type { ChatEndpoints, ContentCard, Cover, Media } from '../../../contract'
import type { Handlers } from '../../handler'
import type { Message } from '../../world/chat/chats'
import type { Member } from '../../world/people/people'
import { messageKind } from '../../../contract'
import { deliver } from '../../delivery'
import { refuse, reply } from '../../handler'
import { push } from '../../sockets'
import { membersOf } from '../../world/chat/chats'
import { feedbackGroups } from '../../world/chat/groups'
import { demandVoice } from '../../world/chat/mutes'
import { isPassable, payloadFor } from '../../world/chat/payloads'
import { pin, pinnedIn, unpin } from '../../world/chat/pins'
import { leads } from '../../world/chat/roles'
import { contentOf } from '../../world/content/contents'
import { gatesFor } from '../../world/content/gates'
import { messageNamed } from '../../world/content/messages'
import { shownBy } from '../../world/content/naming'
import { publish } from '../../world/feed/feed'

/** What people do with messages and cards that are there already. */
export const operations = {
  'POST /live-chat/message-top': ({ user, params: { code, sid, mess_id } }) => {
    const message = readable(user, mess_id)
    const { id, type, to, message: content, status } = message
    // The message has to come from the conversation named in the request, and the right to lead is
    // tested against that same conversation.
    if (to !== sid || !leads(type, to, user.user_id))
      refuse(2001, '只有管理员可以置顶消息')
    if (code === '1')
      pin(type, to, id)
    else
      unpin(type, to)
    // Runs after the change and reads the pin back for each member, since pinnedIn takes the
    // reader into account. Members for whom it finds a pin get the messageTop frame, the others
    // the one that clears it.
    for (const member of membersOf(type, to, user.user_id)) {
      const pinned = pinnedIn(type, to, member)
      push(member, pinned
        ? { type: 'messageTop', res_record: { receiver_id: to, id, bz: pinned.bz, content, status, type: pinned.type } }
        : { type: 'unMessageTop', res_record: { receiver_id: to } })
    }
    return reply(200, '', code === '1' ? '消息已置顶' : '已取消置顶')
  },

  'POST /live-chat/send-card-information': ({ user, params: { message_id, receiver_id, group_id, room_id } }) => {
    const { message, status, bz } = readable(user, message_id)
    if (!isPassable(status))
      refuse(2001, '该消息不能转发')
    const card = JSON.parse(bz || '{}') as object
    // A friend's copy of the card gains button 'close', and a love card isType as well: {"a":1}
    // becomes {"a":1,"button":"close"}. For a group or circle the card keeps its content, because
    // spreading a falsy value adds nothing.
    const words = { message, status, bz: JSON.stringify({ ...card, ...receiver_id && { button: 'close', ...status === messageKind.loveCard && { isType: 'loveSystem' } } }) }
    // The first target given wins, in the order friend, group, circle.
    const [type, to] = receiver_id ? ['friend', receiver_id] as const : group_id ? ['group', group_id] as const : ['room', room_id ?? ''] as const
    if (!membersOf(type, to, user.user_id).includes(user.user_id))
      refuse(2001, '您不在该会话中，无法分享')
    demandVoice(type, to, user)
    deliver(type, user, to, words)
    return reply(200, '', '分享成功')
  },

  'POST /live-chat/repeat-plus-one': ({ user, params }) => {
    inFeedback(user, params.server_id)
    return ''
  },
  'POST /live-chat/synchronous-transfer-station': ({ user, params }) => {
    inFeedback(user, params.server_id)
    readable(user, params.mess_id)
    return ''
  },

  'POST /dynamic/room-share-to-dynamic': ({ user, params: { room_id, value = [] } }) => {
    // The post follows the time of the messages, not the order in which they were picked. A single
    // unreadable message refuses the whole share.
    const shared = value.map(({ message_id }) => readable(user, message_id)).sort((a, b) => a.at - b.at).map(message => forFeed(message, user.user_id))
    // Every picked message must come from the circle named as the source, and an empty choice is
    // refused too.
    if (!shared.length || shared.some(({ to }) => to !== room_id))
      refuse(2001, '所选内容不存在')
    const files = shared.flatMap(({ files }) => files)
    // The first file decides what kind of post it becomes, and files of another kind are left out.
    // Two pictures followed by a video give a post with the two pictures; a video in front gives
    // just that video. Pictures stop at nine, and without files the code is '1'.
    const code = files[0]?.code ?? '1'
    publish({
      user_id: user.user_id,
      content: shared.map(({ words }) => words).filter(Boolean).join('\n'),
      code,
      img: files.filter(file => file.code === code).slice(0, code === '2' ? 1 : 9).map(({ url }) => url),
      source: '2',
      source_id: room_id,
    })
    return reply(200, '', '已分享到动态')
  },
  'POST /circle/content-sharing': ({ params: { sid, label_id } }) => {
    const content = contentOf({ id: sid, label_id }) ?? refuse(2001, '内容不存在或已删除')
    content.shares++
    return ''
  },
} satisfies Partial<Handlers<keyof ChatEndpoints>>

/** What people say is for those who hear it. What a circle publishes is found at home, too, and passed on from there. */
function readable(user: Member, id: string): Message {
  const message = messageNamed(id)
  // Membership is looked up from the sender's side, not the reader's, so the list is that of the
  // talk in which the message was sent, and the reader then has to be found in it. Being public is
  // the second way in.
  const isMeant = message && message.status !== messageKind.revoked && (membersOf(message.type, message.to, message.from).includes(user.user_id) || isPublic(message, user))
  return isMeant ? message : refuse(2001, '消息不存在')
}

function isPublic(message: Message, { user_id }: Member) {
  // Only circle messages that show some content can be public, and not if that content asks the
  // reader to follow first.
  const content = message.type === 'room' && shownBy(message)
  return !!content && gatesFor(content, user_id).visible_after_following !== 'yes'
}

/** What a post can hold of a message: its words with their emoji, and its pictures or its video. */
function forFeed(shared: Message, reader: string): { to: string, words: string, files: Cover[] } {
  const { to, status, message } = shared
  const { title, file_arr, url = [], remark = '' } = JSON.parse(payloadFor(shared, reader) || '{}') as Partial<ContentCard & Media>
  // Turns the markup of a text message into plain words: "Hi unite(12_Ann)" becomes "Hi@Ann",
  // since the space before the mention goes with it, and "a(x)[smile]" becomes "smile". Other
  // messages give their title or, without one, their remark.
  const words = status === messageKind.text ? message.replace(/ ?unite\(\d+_([^)]*)\)/g, '@$1').replace(/a\([^)]*\)\[([^\]]*)\]/g, '$1') : title ?? remark
  // A card brings its own file list. Otherwise each url becomes a file whose code follows from the
  // message: '2' for a video, '1' for anything else.
  return { to, words, files: file_arr ?? url.map(url => ({ code: status === messageKind.video ? '2' : '1', url })) }
}

function inFeedback({ user_id }: Member, id: string) {
  return feedbackGroups.find(group => group.id === id && [...group.asking, ...group.answering].includes(user_id)) ?? refuse(2001, '您不在该反馈群中')
}
