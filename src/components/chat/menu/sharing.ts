import type { Envelope, Payload } from '@contract'
import type { ChatMessage } from '@/common/chat/message'
import { reactive } from 'vue'
import { $http } from '@/common/api/api'
import { IsBasicUrl } from '@/common/tool/media'
import { dialog, toast } from '@/phone/ui'
import { contentKinds, contentPage } from '@/services/contentPages'
import { useShareStore } from '@/store/modules/share'

/** Where a card can be sent. */
export interface Target { id: string, type: 'friend' | 'group' | 'room' }

/** Sharing again begins where it ended. */
export const lastChoice = reactive({ kind: '1', circle: '', postscript: '' })

const destinations = { weChat: '0', friend: '1', group: '2', room: '3', feed: '4' } as const

/** Counts as a share of the content; nobody waits for it. */
function note({ bz }: ChatMessage, to: keyof typeof destinations, destination_id = '0') {
  const { id: sid = '', label_id = '' } = bz as Payload<'21'>
  $http.post('/circle/content-sharing', { sid, label_id, destination: destinations[to], destination_id }).catch(() => {})
}

/** The words under a card that is shared outside the app. */
export function shareText({ label_id, title = '', type_str = '' }: Payload<'21'>): string {
  const label = String(label_id ?? '')
  const what = label === '15' ? `按摩:${type_str}` : `${Number(label) > 3 ? contentKinds[label]?.title ?? '活动' : '活动'}:${title}`
  return `我正在使用ZolvanAPP发布${what}，快来和我一起吧~~~`
}

export function shareToWeChat(message: ChatMessage) {
  const card = message.bz as Payload<'21'>
  const cover = card.file_arr?.[0]
  const picture = cover && `${IsBasicUrl(cover.url)}${cover.code === '2' ? '?x-oss-process=video/snapshot,t_5000,m_fast' : ''}`
  useShareStore().SHARWX({ wxHref: contentPage(card.label_id, card.id), wxText: shareText(card), wxImageUrl: picture })
  note(message, 'weChat')
}

export function shareCard(message: ChatMessage, { id, type }: Target) {
  const receiver = { friend: { receiver_id: id }, group: { group_id: id }, room: { room_id: id } }[type]
  void told($http.post('/live-chat/send-card-information', { ...receiver, message_id: message.id }), () => note(message, type, id))
}

export function shareToFeed(message: ChatMessage, room_id: string) {
  const { label_id = '' } = message.bz as Payload<'21'>
  void told($http.post('/dynamic/room-share-to-dynamic', { room_id, value: [{ message_id: message.id, label_id }] }), () => note(message, 'feed'))
}

/** The sheet has gone when the answers come, each by itself. */
async function told(request: Promise<Envelope>, shared: () => void) {
  try {
    const { msg } = await request
    toast(msg || '操作成功')
    shared()
  }
  catch (reason) {
    const { code, msg = '' } = (reason ?? {}) as Partial<Envelope>
    if (String(code) === '2001')
      toast(msg || '操作失败')
    else if (reason !== undefined)
      void dialog({ title: '提示', content: msg || '操作失败' })
  }
}
