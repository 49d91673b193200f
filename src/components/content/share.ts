/*
 * Asks where content should go, sends it there and reports each share to the server.
 * `shareContent` reads the answer from `choice`, which outlives the page, and hands over to one of
 * three senders. WeChat is noted as soon as it is called; chats and feed are noted after they have
 * succeeded.
 */
import type { ContentDetails, ShareTarget } from '@contract'
import type { ShareChoice } from '@/components/share/share'
import { contentKind, contentKinds, messageKind } from '@contract'
import { reactive } from 'vue'
import { $http } from '@/common/api/api'
import { IsBasicUrl, stillOf } from '@/common/tool/media'
import { chooseShare, tellAllShared, tellShared } from '@/components/share/share'
import { intoChats, intoFeed } from '@/components/share/shareOnce'
import { events } from '@/phone/events'
import { contentPage } from '@/services/contentPages'
import { useShareStore } from '@/store/modules/share'

type Shared = Pick<ContentDetails, 'id' | 'label_id' | 'room_id' | 'message_id' | 'title' | 'type_str' | 'file_arr'>

/** Sharing again begins where it ended. */
const choice: ShareChoice = reactive({ way: '1', targets: [] })
// The chosen way would otherwise pass to whoever signs in next.
events.on('signedOut', () => choice.way = '1')

/**
 * The field that names the receiver, by the type of target. There is none for 'server', which
 * `toTargets` leaves out.
 */
const receivers = { friend: 'receiver_id', group: 'group_id', room: 'room_id' } as const
const destinations = { weChat: '0', friend: '1', group: '2', room: '3', feed: '4' } as const

/** Counts as a share of the content; nobody waits for it. */
function note({ id: sid, label_id }: Shared, to: keyof typeof destinations, destination_id = '0') {
  // A failure is swallowed, so that counting never disturbs the sharing. WeChat and the feed have
  // no receiver and send '0'.
  $http.post('/circle/content-sharing', { sid, label_id, destination: destinations[to], destination_id }).catch(() => {})
}

/** Kinds that are called something else there than in the app. */
const names: Record<string, string> = { [contentKind.groupBuy]: '活动', [contentKind.lesson]: '活动', [contentKind.talk]: '热聊', [contentKind.information]: '信息' }

/** The words under what is shared outside the app. */
export function shareText({ label_id, title, type_str }: Pick<Shared, 'label_id' | 'title' | 'type_str'>): string {
  // The name from `names` wins over the usual title, and an unknown kind becomes '活动'. Massage
  // tells its type: '按摩:肩颈'.
  const what = `${names[label_id] ?? contentKinds[label_id]?.title ?? '活动'}:${label_id === contentKind.massage ? type_str : title}`
  return `我正在使用ZolvanAPP发布${what}，快来和我一起吧~~~`
}

/** Passes content on: to WeChat, to people and groups, to circles or into the feed. */
export async function shareContent(content: Shared, wxText = shareText(content)): Promise<void> {
  const confirmed = await chooseShare(choice, ['1', '2', '3', '4'], ['friend', 'group', 'room'])
  // Taken out before the reset below, which puts a new array in place and leaves this one filled.
  const { way, targets } = choice
  // The next thing goes to other people.
  choice.targets = []
  // After the reset, so that cancelling forgets the targets too; the way is kept.
  if (!confirmed)
    return
  if (way === '1')
    toWeChat(content, wxText)
  else if (way === '4')
    void toFeed(content)
  else
    void toTargets(content, targets)
}

function toWeChat(content: Shared, wxText: string) {
  const { id, label_id, file_arr: [cover] } = content
  // A cover with code '2' is a video and gives a still. Without files there is no image.
  useShareStore().SHARWX({
    wxHref: contentPage(label_id, id),
    wxText,
    wxImageUrl: cover && (cover.code === '2' ? stillOf(cover.url) : IsBasicUrl(cover.url)),
  })
  note(content, 'weChat')
}

async function toTargets(content: Shared, targets: ShareTarget[]) {
  // Dropping servers also narrows the type, so that `receivers` has a field for each person left.
  const people = targets.flatMap(({ id, type }) => type === 'server' ? [] : { id, type })
  const card = { id: content.id, kind: content.label_id === contentKind.love ? messageKind.loveCard : messageKind.content }
  // Each person is sent to on their own, so one result stands for one person. The filter below
  // relies on both lists having the same order.
  const shared = await tellAllShared(people.flatMap(person => intoChats(card, [person], () =>
    $http.post('/live-chat/send-card-information', { [receivers[person.type]]: person.id, message_id: content.message_id }))))
  people.filter((_, index) => shared[index]).forEach(({ id, type }) => note(content, type, id))
}

async function toFeed(content: Shared) {
  const { room_id, message_id, label_id } = content
  // One object serves as the body of the request and as what `intoFeed` is told about it.
  const post = { room_id, value: [{ message_id, label_id }] }
  if (await tellShared(intoFeed(() => $http.post('/dynamic/room-share-to-dynamic', post), post)))
    note(content, 'feed')
}
