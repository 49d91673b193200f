/** How the service reaches whoever complains. */
export const contactKinds = [
  { id: '0', label: '电话', field: 'tel' },
  { id: '1', label: '微信', field: 'wechat' },
  { id: '2', label: 'QQ', field: 'qq' },
  { id: '3', label: 'email', field: 'email' },
] as const

export interface OrderComplaint { content: string, path: string[], coo: string, contact_info: string }

export interface ComplaintEndpoints {
  /** About a conversation (`type`: friend 0, group 1, room 2), or about the person or circle with that public number. */
  'POST /live-chat/chat-complaint': { params: { sid: string, type: '0' | '1' | '2', content: string } | { number: string, content: string, file: string[] }, data: '' }
  'POST /report/complaint': { params: OrderComplaint & { order_id: string }, data: '' }
  'POST /report/complaint-mod': { params: OrderComplaint & { id: string }, data: '' }
}
