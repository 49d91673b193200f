/*
 * Serves a user's conversation list and the upkeep of its entries: pinning, restoring, marking as
 * read, clearing and backgrounds. Calls either look among listed entries with find or go through
 * ownEntry, which also reaches unlisted ones but demands membership. Each row of the list joins
 * the user's own entry with the portrait of the conversation and its last message.
 */
import type { ChatEndpoints, ConversationId, EntryType, HistoryItem } from '../../../contract'
import type { Handlers } from '../../handler'
import type { Entry } from '../../world/chat/lists'
import { messageKind } from '../../../contract/chat/messages'
import { refuse, reply } from '../../handler'
import { push, pushToOthers } from '../../sockets'
import { membersOf, messages, portrait, revoked } from '../../world/chat/chats'
import { contactsOf, feedbackGroupsOf } from '../../world/chat/contacts'
import { entryOf, historyOf, keep, listOf, pin } from '../../world/chat/lists'
import { listTime } from '../../world/clock'
import { requests, requestText } from '../../world/people/friends'

/** The conversation list and its upkeep. Each call has type codes of its own. */
export const conversations = {
  'POST /live-chat/chat': ({ user }) => ({
    contacts: contactsOf(user.user_id),
    server: feedbackGroupsOf(user.user_id),
    history: listOf(user.user_id).map(historyItem),
  }),

  'POST /live-chat/top-conversation': ({ user, params: { type, id, code } }) => {
    const entry = find(user.user_id, [type], id) ?? refuse(2001, '会话不存在')
    pin(entry, code === '1')
    // Read after pin, so that the position pushed is the one the entry has now.
    const index = listOf(user.user_id).indexOf(entry)
    push(user.user_id, { type: 'TopConversation', id, type_conversation: type, code: entry.top ? '1' : '2', index })
    return ''
  },

  'POST /live-chat/history-conversation': ({ user, params: { historical = [] } }) => {
    // Also what was deleted a moment ago, while somebody wrote in it.
    const left = historical.filter(({ id, type }) => membersOf(type, id, user.user_id).includes(user.user_id)).map(({ id, type }) => entryOf(user.user_id, type, id))
    // The Set drops a conversation that was sent twice, provided that entryOf gives the same
    // object both times.
    keep(user.user_id, [...new Set(left)])
    return ''
  },

  'POST /live-chat/empty-messages': ({ user, token, params: { code, sid } }) => {
    // Code 4 stands for three types at once, so the id decides which entry is meant.
    const types = { 1: ['friend'], 2: ['group'], 3: ['server'], 4: ['system', 'room', 'message_box'] } satisfies Record<string, EntryType[]>
    // A conversation that is not listed is no fault: nothing is reset, but the frame below still
    // goes out.
    const entry = find(user.user_id, types[code], sid)
    if (entry)
      entry.message_count = 0
    // The message box shows requests instead of messages, so these are marked as read too.
    if (entry?.type === 'message_box')
      requests.filter(request => request.to === user.user_id).forEach(request => request.read = true)
    pushToOthers(user.user_id, token, { type: 'EmptyMessages', code, sid })
    return ''
  },

  'POST /live-chat/clear-chat-history': ({ user, params: { type, sid } }) => {
    // Code 3 means 'system' here but 'server' in empty-messages, so the two tables cannot be
    // shared.
    const types = { 1: 'friend', 2: 'group', 3: 'system', 4: 'room' } as const
    // Nothing is deleted from the shared messages, which others may still read. The entry just
    // remembers how many there were: with 120 in the table, cleared becomes 120.
    Object.assign(ownEntry(user.user_id, types[type], sid), { message_count: 0, mentions: [], cleared: messages.length })
    return reply(200, '', '聊天记录已清空')
  },

  'POST /live-chat/chat-background': ({ user, params: { type, sid, background } }) => {
    const types = { 0: 'friend', 1: 'group', 2: 'room' } as const
    // An empty background is stored as well and counts as going back to the default, as the reply
    // says.
    ownEntry(user.user_id, types[type], sid).background = background
    return reply(200, '', background ? '背景已更换' : '背景已恢复')
  },
} satisfies Partial<Handlers<keyof ChatEndpoints>>

const find = (owner: string, types: EntryType[], id: string) => listOf(owner).find(entry => types.includes(entry.type) && entry.id === id)

/** What a person keeps about a conversation, listed or not. */
function ownEntry(owner: string, type: EntryType, id: string) {
  // Membership is asked first, so nobody gets an entry for a conversation they are not in.
  return membersOf(type, id, owner).includes(owner) ? entryOf(owner, type, id) : refuse(2001, '您不在该会话中')
}

function historyItem(entry: Entry): HistoryItem {
  const { owner, type, id, message_count, top, mentions, at } = entry
  // The first key is made from the type: a friend with id '7' gives friend_id '7'. The fields
  // named after the portrait win over equal ones in it.
  return {
    ...{ [`${type}_id`]: id } as ConversationId,
    ...portrait(type, id, owner),
    id,
    type,
    message: lastWords(entry),
    message_count,
    top: top ? 1 : 0,
    time: listTime(at),
    ante: { code: mentions.length ? '1' : '0' },
  }
}

/**
 * The message box takes its text from the latest request sent to the owner. Elsewhere the last
 * message of the entry's history is used, with a fixed text in place of a revoked one. Without any
 * request or message the result is an empty text.
 */
function lastWords(entry: Entry) {
  if (entry.type === 'message_box')
    return requests.filter(request => request.to === entry.owner).map(requestText).at(-1) ?? ''
  const last = historyOf(entry).at(-1)
  return last?.status === messageKind.revoked ? revoked : last?.message ?? ''
}
