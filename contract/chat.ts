/** The five kinds of conversation. */
export type ChatType = 'friend' | 'group' | 'system' | 'server' | 'room'

export interface ChatEndpoints {
  'POST /live-chat/bin-user': { params: { client_id: string }, data: '' }
  'POST /live-chat/bin-user-push': { params: { phone_model: string, reg_id: string, ali: '1' }, data: '' }
  'POST /live-chat/chatting-app': { params: object, data: '' }
  'POST /live-chat/quit-chat-app': { params: object, data: '' }
}

export type ChatFrame = { type: 'TopConversation', id: string, type_conversation: ChatType, code: '1' | '2', index: number }
