/** The five kinds of conversation. */
export const chatType = { friend: 'friend', group: 'group', system: 'system', server: 'server', room: 'room' } as const
export type ChatType = keyof typeof chatType

/** What the conversation list holds: conversations, and the box of friend and group requests. */
export type EntryType = ChatType | 'message_box'

/** An entry carries its conversation's id in the field named after its type. */
export type ConversationId = { [T in EntryType as `${T}_id`]?: string }
