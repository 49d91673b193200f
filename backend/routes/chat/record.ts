/*
 * Serves the history of a conversation page by page, and the places in it that call for the
 * reader's attention. The first step settles whether the reader is a member or a visitor, and the
 * rest depends on it: members get their own history, the pin and unread notices, visitors of a
 * circle only what is shown outside. Jumping to a mention and clearing it share one lookup. Rows
 * are built in order of time, because each one looks at the message before it.
 */
import type { ChatEndpoints, ChatRecordReply, Matching, MessageRow } from '../../../contract'
import type { Handlers } from '../../handler'
import type { Message } from '../../world/chat/chats'
import type { Member } from '../../world/people/people'
import { receive } from '../../companion'
import { refuse } from '../../handler'
import { membersOf, messages } from '../../world/chat/chats'
import { envelopesFor } from '../../world/chat/envelopes'
import { services } from '../../world/chat/groups'
import { entryOf, historyOf } from '../../world/chat/lists'
import { unreadNotices } from '../../world/chat/notices'
import { payloadFor } from '../../world/chat/payloads'
import { pinnedIn } from '../../world/chat/pins'
import { search } from '../../world/chat/searching'
import { joinTerms, visitorsOf } from '../../world/circles/entry'
import { checkIdentity, loveCardIn } from '../../world/circles/love'
import { shownOutside } from '../../world/circles/visitors'
import { talkTime } from '../../world/clock'
import { messageOf } from '../../world/content/messages'
import { personOf } from '../../world/people/people'

/** What people read of their conversations. */
export const record = {
  'GET /live-chat/chat-record': ({ user, params }) => {
    const { id, code, page, num } = params
    const member = membersOf(code, id, user.user_id).includes(user.user_id)
    // Only circles have visitors; in any other conversation someone outside is turned away here.
    if (!member && code !== 'room')
      refuse(2001, '您不在该会话中')
    const visitors = visitorsOf(id)
    // A circle may admit no visitors at all, which is '0'. The terms for joining go along with the
    // refusal, so the client can offer them.
    if (!member && (visitors === '0' || params.tourists_visible === '1'))
      refuse(2001, '关注圈子后才能查看', joinTerms(id, user.user_id))
    if (member && code === 'room')
      checkIdentity(id, user.user_id)
    // Has to run before the history is read below, so that anything it adds to the talk is part of
    // this reply.
    if (code === 'system')
      receive(user.user_id, id)
    const entry = entryOf(user.user_id, code, id)
    // Paging below counts from the end and needs the oldest first, which is why the visitors' list
    // is turned round. Only a member's search in a circle is given the circle's id.
    const said = search(member ? historyOf(entry) : shownOutside(id).map(messageOf).reverse(), params, user.user_id, member && code === 'room' ? id : '')
    // Pages count back from the newest message. With 45 messages and 20 a page, page 1 takes 25 to
    // 45, page 2 takes 5 to 25 and page 3 takes 0 to 5. On page 4 both ends are held at 0, so it
    // is empty.
    const end = Math.max(0, said.length - (Number(page) - 1) * Number(num))
    const start = Math.max(0, end - Number(num))
    // Visitors see what is published, not what is said.
    const notices = member ? unreadNotices(code, id, user.user_id) : []
    // The message before the page is handed in as well, so a page's first row gets a time heading
    // only if there was a real pause. The very first message has none before it and always gets
    // one.
    return {
      sql: said.slice(start, end).map((message, index) => rowOf(message, user.user_id, said[start + index - 1])),
      mess_top: member ? pinnedIn(code, id, user.user_id) : '',
      is_member: member ? 'yes' : 'no',
      tourists_visible: member ? '0' : visitors,
      tourists_visible_title: '您正在以游客身份浏览，关注后可查看全部内容',
      ante: entry.mentions.map(mentionOf),
      gift_ante: envelopesFor(user.user_id, code, id).map(({ message_id }) => mentionOf(message_id)),
      activity_ante: [],
      is_system: code === 'system' ? '1' : '0',
      sex: code === 'friend' ? personOf(id)?.sex : '',
      LoveCardId: loveCardIn(id, user.user_id) ?? 0,
      bg_img: entry.background,
      notice: notices[0] ? { content: notices[0].content } : '',
      notice_count: notices.length,
      matching: params.matching === '1' ? matching(user, id) : '',
    } satisfies ChatRecordReply
  },

  'GET /live-chat/ante-appoint': ({ user, params: { id } }) => {
    const { entry, message } = mentioned(user, id)
    const said = historyOf(entry)
    const from = said.indexOf(message)
    // Gives everything from the mention to the newest message, newest first. The rows are turned
    // round only after they are built, since each is compared with its predecessor in time.
    return { sql: said.slice(from).map((message, index) => rowOf(message, user.user_id, said[from + index - 1])).reverse() }
  },

  'POST /live-chat/ante': ({ user, params: { id } }) => {
    const { entry, envelope } = mentioned(user, id)
    // A mention can stand in two places, on the envelope and in the reader's entry, so both are
    // cleared.
    envelope?.seen.push(user.user_id)
    entry.mentions = entry.mentions.filter(mention => mention !== id)
    return ''
  },
} satisfies Partial<Handlers<keyof ChatEndpoints>>

const mentionOf = (id: string) => ({ id, record_id: id, code: '1' })

function mentioned(user: Member, id: string) {
  // Messages are searched across all conversations, so membership is part of the match; otherwise
  // an id alone would open a foreign talk.
  const message = messages.find(message => message.id === id && membersOf(message.type, message.to, user.user_id).includes(user.user_id)) ?? refuse(2001, '消息不存在')
  const entry = entryOf(user.user_id, message.type, message.to)
  const envelope = envelopesFor(user.user_id, message.type, message.to).find(({ message_id }) => message_id === id)
  // Being a member is not enough: the message must still be an open mention or belong to one of
  // the reader's envelopes.
  return envelope || entry.mentions.includes(id) ? { entry, message, envelope } : refuse(2001, '消息不存在')
}

/** A message as a row; the time stands above it when the talk had paused. */
function rowOf(message: Message, reader: string, before?: Message): MessageRow {
  const { id, from, message: content, status, SignUrl, quote, quote_message_id, unite_id, btnArr, at } = message
  // A sender is a person or one of the services. If neither is found, the row still goes out, with
  // an empty name and picture.
  const { name = '', picture = '' } = personOf(from) ?? services.find(service => service.id === from) ?? {}
  const quoted = messages.find(message => message.id === quote_message_id)
  // Time is kept in milliseconds and sent in whole seconds, rounded down. The heading needs a gap
  // of more than 300,000 ms, so a pause of exactly five minutes shows none.
  return {
    id,
    user_id: from,
    name,
    name_: name,
    picture,
    content,
    status,
    bz: payloadFor(message, reader),
    SignUrl,
    quote,
    quote_message_id,
    quote_message_name: quoted && personOf(quoted.from)?.name,
    unite_id,
    btnArr,
    send_time: Math.floor(at / 1000),
    ...(!before || at - before.at > 5 * 60_000) && { send_time_group: talkTime(at) },
  }
}

function matching({ user_id, picture, sex }: Member, other: string): Matching {
  const person = personOf(other)
  // The other id comes from the request and need not name a person, hence the empty picture and
  // sex as fallbacks.
  return {
    own: { user_id, picture, sex },
    others: { user_id: other, picture: person?.picture ?? '', sex: person?.sex ?? '' },
    type: ['羽毛球', '骑行'],
    txt: ['你们都喜欢周末早起运动', '距离你 2.3 公里'],
  }
}
