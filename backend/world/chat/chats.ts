import type { ChatType, EntryType, TipButton } from '../../../contract'
import { messageKind } from '../../../contract/chat/messages'
import { circles } from '../circles/circles'
import { friendship } from '../people/friends'
import { people, personOf } from '../people/people'
import { table } from '../table'
import { feedbackGroups, groups, services } from './groups'
import { remarkOf } from './remarks'
import { shownMembers } from './roles'
import { talks } from './talks'

export interface Message {
  id: string
  type: ChatType
  from: string
  /** A person, or the group, circle or service that it was sent in. */
  to: string
  message: string
  /** Kind of message: '0' text, '2' taken back … */
  status: string
  /** The kind's own record as JSON, or ''. */
  bz: string
  SignUrl: string
  quote: string
  quote_message_id: string
  /** People mentioned. */
  unite_id: string[]
  btnArr?: TipButton[]
  at: number
}

export const plain = { status: messageKind.text, bz: '', SignUrl: '', quote: '', quote_message_id: '', unite_id: [] }

/** What lists show of a message that was taken back. */
export const revoked = '[撤回了一条消息]'

/** Everything ever said, in order. */
export const messages = table<Message>(() => talks()
  .flatMap(({ type, id, with: other, lines }) => lines.map(([from, at, message, more]) =>
    ({ ...plain, type, from, to: from === id ? other! : id, message, at, ...more })))
  .sort((a, b) => a.at - b.at)
  .map((message, index) => ({ ...message, id: String(index + 1) })))

const isPrivate = (type: EntryType) => type === 'friend' || type === 'system'

/** A talk between two has another id for each side. */
export function chatOf({ type, from, to }: Message, reader: string) {
  return isPrivate(type) && to === reader ? from : to
}

/** What a person can read in a conversation. */
export function messagesOf(type: EntryType, id: string, reader: string) {
  return messages.filter(message => message.type === type && chatOf(message, reader) === id
    && (!isPrivate(type) || [message.from, message.to].includes(reader)))
}

/** Everybody who takes part in a conversation, as one of them names it. */
export function membersOf(type: EntryType, id: string, user: string): string[] {
  switch (type) {
    case 'friend': return id !== user && personOf(id) ? [user, id] : []
    case 'system': return services.some(service => service.id === id) ? [user] : services.some(service => service.id === user) ? [id] : []
    case 'group': return groups.find(group => group.id === id)?.members ?? []
    case 'room': return circles.find(circle => circle.id === id)?.members ?? []
    case 'server': return feedbackGroups.filter(group => group.id === id).flatMap(({ asking, answering }) => [...asking, ...answering])
    case 'message_box': return [user]
  }
}

/** How a conversation looks to its reader. */
export function portrait(type: EntryType, id: string, reader: string) {
  switch (type) {
    case 'friend': return { ...face(personOf(id)), friend_remark: friendship(reader, id)?.remark ?? '' }
    case 'system': return face(services.find(service => service.id === id))
    case 'server': return face(feedbackGroups.find(group => group.id === id))
    case 'message_box': return { name: '验证消息', picture: 'badge/pink/bell.png' }
    case 'group': {
      const group = groups.find(group => group.id === id)
      return { ...face(group), master_id: group?.members[0], group_number: id, friend_remark: remarkOf(reader, type, id) }
    }
    case 'room': {
      const circle = circles.find(circle => circle.id === id)
      return { ...face(circle), master_id: circle?.members[0], circle_type: circle?.circle_type, picture_arr: membersFaces(circle && shownMembers(circle, reader)), friend_remark: remarkOf(reader, type, id) }
    }
  }
}

const face = ({ name, picture } = { name: '', picture: '' }) => ({ name, picture })
const membersFaces = (ids: string[] = []) => people.filter(person => ids.includes(person.user_id)).map(person => person.picture)
