import type { ChatEndpoints, MessageRow } from '../../../contract'
import type { Handlers } from '../../handler'
import type { Message } from '../../world/chats'
import type { Member } from '../../world/people'
import { refuse } from '../../handler'
import { membersOf, messages } from '../../world/chats'
import { clockTime } from '../../world/clock'
import { entryOf, historyOf } from '../../world/lists'
import { personOf } from '../../world/people'

/** What people read of their conversations. */
export const record = {
  'GET /live-chat/chat-record': ({ user, params: { id, code, page, num } }) => {
    if (!membersOf(code, id, user.user_id).includes(user.user_id))
      refuse(2001, '您不在该会话中')
    const entry = entryOf(user.user_id, code, id)
    const said = historyOf(entry)
    const end = said.length - (Number(page) - 1) * Number(num)
    const rows = said.slice(Math.max(0, end - Number(num)), Math.max(0, end))
    return {
      sql: rows.map(rowOf),
      ante: entry.mentions.map(mentionOf),
      gift_ante: [],
      activity_ante: [],
      bg_img: entry.background,
      is_system: '0',
      sex: code === 'friend' ? personOf(id)?.sex : '',
    }
  },

  'GET /live-chat/ante-appoint': ({ user, params: { id } }) => {
    const { entry, message } = mentioned(user, id)
    const said = historyOf(entry)
    return { sql: said.slice(said.indexOf(message)).map(rowOf).reverse() }
  },

  'POST /live-chat/ante': ({ user, params: { id } }) => {
    const { entry } = mentioned(user, id)
    entry.mentions = entry.mentions.filter(mention => mention !== id)
    return ''
  },
} satisfies Partial<Handlers<keyof ChatEndpoints>>

const mentionOf = (id: string) => ({ id, record_id: id, code: '1' })

function mentioned(user: Member, id: string) {
  const message = messages.find(message => message.id === id) ?? refuse(2001, '消息不存在')
  const entry = entryOf(user.user_id, message.type, message.to)
  return entry.mentions.includes(id) ? { entry, message } : refuse(2001, '消息不存在')
}

function rowOf({ id, from, message: content, status, bz, SignUrl, quote, quote_message_id, unite_id, at }: Message): MessageRow {
  const { name = '', picture = '' } = personOf(from) ?? {}
  return { id, user_id: from, name, name_: name, picture, content, status, bz, SignUrl, quote, quote_message_id, unite_id, send_time: Math.floor(at / 1000), send_time_group: clockTime(at) }
}
