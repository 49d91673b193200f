import type { Payload, ShareTarget } from '@contract'
import type { ChatMessage } from '@/common/chat/message'
import type { ShareChoice } from '@/components/share/share'
import { contentKind } from '@contract'
import { reactive } from 'vue'
import { $http } from '@/common/api/api'
import { IsBasicUrl, stillOf } from '@/common/tool/media'
import { chooseShare, tellShared } from '@/components/share/share'
import { events } from '@/phone/events'
import { contentKinds, contentPage } from '@/services/contentPages'
import { useShareStore } from '@/store/modules/share'

/** Sharing again begins where it ended. */
export const lastChoice = reactive({ circle: '', postscript: '' })
events.on('signedOut', () => Object.assign(lastChoice, { circle: '', postscript: '' }))
const choice: ShareChoice = reactive({ way: '1', targets: [] })

const receivers = { friend: 'receiver_id', group: 'group_id', room: 'room_id' } as const
const destinations = { weChat: '0', friend: '1', group: '2', room: '3', feed: '4' } as const

/** Counts as a share of the content; nobody waits for it. */
function note({ bz }: ChatMessage, to: keyof typeof destinations, destination_id = '0') {
  const { id: sid = '', label_id = '' } = bz as Payload<'21'>
  $http.post('/circle/content-sharing', { sid, label_id, destination: destinations[to], destination_id }).catch(() => {})
}

/** Kinds that are called something else there than in the app. */
const names: Record<string, string> = { [contentKind.groupBuy]: '活动', [contentKind.lesson]: '活动', [contentKind.talk]: '热聊', [contentKind.information]: '信息' }

/** The words under a card that is shared outside the app. */
export function shareText({ label_id, title = '', type_str = '' }: Payload<'21'>): string {
  const label = String(label_id ?? '')
  const what = `${names[label] ?? contentKinds[label]?.title ?? '活动'}:${label === contentKind.massage ? type_str : title}`
  return `我正在使用ZolvanAPP发布${what}，快来和我一起吧~~~`
}

/** Passes a card on: to WeChat, to people and groups, to circles or into the feed. */
export async function shareMessage(message: ChatMessage, room_id: string): Promise<void> {
  const confirmed = await chooseShare(choice, ['1', '2', '3', '4'], ['friend', 'group', 'room'])
  const { way, targets } = choice
  // The next card goes to other people.
  choice.targets = []
  if (!confirmed)
    return
  if (way === '1')
    toWeChat(message)
  else if (way === '4')
    void toFeed(message, room_id)
  else
    targets.forEach(target => void toTarget(message, target))
}

function toWeChat(message: ChatMessage) {
  const card = message.bz as Payload<'21'>
  const cover = card.file_arr?.[0]
  useShareStore().SHARWX({
    wxHref: contentPage(card.label_id, card.id),
    wxText: shareText(card),
    wxImageUrl: cover && (cover.code === '2' ? stillOf(cover.url) : IsBasicUrl(cover.url)),
  })
  note(message, 'weChat')
}

async function toTarget(message: ChatMessage, { id, type }: ShareTarget) {
  if (type !== 'server' && await tellShared($http.post('/live-chat/send-card-information', { [receivers[type]]: id, message_id: message.id })))
    note(message, type, id)
}

async function toFeed(message: ChatMessage, room_id: string) {
  const { label_id = '' } = message.bz as Payload<'21'>
  if (await tellShared($http.post('/dynamic/room-share-to-dynamic', { room_id, value: [{ message_id: message.id, label_id }] })))
    note(message, 'feed')
}
