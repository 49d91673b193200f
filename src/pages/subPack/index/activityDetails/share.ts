/*
 * Asks how and with whom an activity is to be shared, then hands over a link to WeChat, publishes
 * a post, or sends one invitation to each chosen chat. The choice is kept at module level and
 * edited in place by the chooser, and the sending paths afterwards take out of it whoever need not
 * be served again. A successful post or an invitation into a circle ends with the offer to go and
 * see it.
 */
import type { ShareTarget } from '@contract'
import type { FramedActivity } from './record'
import type { ShareChoice } from '@/components/share/share'
import { messageKind } from '@contract'
import { reactive } from 'vue'
import { $http } from '@/common/api/api'
import { writeSignUrl } from '@/common/chat/signUrl'
import { IsBasicUrl, stillOf } from '@/common/tool/media'
import { chooseShare, tellAllShared, tellShared } from '@/components/share/share'
import { intoChats, intoFeed } from '@/components/share/shareOnce'
import { pageUrl } from '@/phone/address'
import { events } from '@/phone/events'
import { pages } from '@/phone/pages'
import { dialog } from '@/phone/ui'
import { useDynamicStore } from '@/store/modules/dynamic'
import { useShareStore } from '@/store/modules/share'
import { useUserStore } from '@/store/modules/user'
import { useRootStore } from '@/store/store'

const fresh = () => reactive<ShareChoice>({ way: '1', targets: [] })
/** Sharing the same activity again begins where it ended; another one goes to other people. */
let choice = fresh()
let shared = ''
// With the id emptied, the next share starts a fresh choice even for the same activity, so one
// account's recipients are not ticked for another.
events.on('signedOut', () => shared = '')

const chats = { friend: '/live-chat/casual-chat', group: '/live-chat/group-chat', room: '/live-chat/room-chat' } as const

/** Its cover as a picture: a film gives its still. */
function coverOf({ file_arr: [first] }: FramedActivity) {
  // Without a cover this is an empty string.
  return first?.code === '2' ? stillOf(first.url) : first?.url ?? ''
}

/** An invitation in the chats of people and groups, or in circles; a post; or a link in WeChat. `word`: what the activity is called. */
export async function shareActivity(activity: FramedActivity, word: string): Promise<void> {
  // This comes before the chooser, which shows and changes whatever `choice` holds by then.
  if (shared !== activity.id) {
    shared = activity.id
    choice = fresh()
  }
  // Nothing is sent when the chooser is left without confirming. Of the ways offered, 1 and 4 have
  // their own paths and the others go to the chats.
  if (!await chooseShare(choice, ['1', '2', '3', '4'], ['friend', 'group', 'room'], `分享${word}`))
    return
  const { way, targets } = choice
  if (way === '1')
    toWeChat(activity)
  else if (way === '4')
    await toFeed(activity)
  else
    await toChats(activity, word, targets)
}

function toWeChat({ id, title, picture }: FramedActivity) {
  useShareStore().SHARWX({
    wxHref: pageUrl('/pages/subPack/index/activityDetails', { id }),
    wxText: `我正在使用ZolvanAPP发布活动：${title}，快来和我一起吧~~~`,
    wxImageUrl: IsBasicUrl(picture),
  })
}

async function toChats(activity: FramedActivity, word: string, targets: ShareTarget[]) {
  // Each target gets its own call, so that `sent[index]` belongs to `targets[index]` in the lines
  // below. If A succeeds and B fails, `left` is B alone.
  const sent = await tellAllShared(targets.flatMap(target => intoChats({ id: activity.id, kind: messageKind.invitation }, [target], () => invite(activity, word, target))))
  const left = targets.filter((_, index) => !sent[index])
  // When everything arrived and no circle was among the targets, the choice stays as it was, and
  // the same people are ticked next time.
  const isInCircle = sent.some((well, index) => well && targets[index]!.type === 'room')
  // Who has it does not get it again with the others.
  if (left.length || isInCircle)
    choice.targets = left
  if (!isInCircle)
    return
  if (await offer('是否前往圈子查看？')) {
    events.emit('refreshIndex', 'refresh', { code: '3' })
    await pages.switchTab('/pages/index/index')
  }
}

function invite(activity: FramedActivity, word: string, { id: ChatId, type }: ShareTarget) {
  const { id, title, address, time } = activity
  const message = `分享${word}`
  // The cast holds because the chooser is asked for these three types only; another type would
  // find no address.
  const ChatCode = type as keyof typeof chats
  return $http.post(chats[ChatCode], {
    receiver_id: ChatId,
    message,
    client_id: useRootStore().webSocket?.client_id || undefined,
    code: '1',
    quote: '',
    quote_message_id: '',
    status: messageKind.invitation,
    SignUrl: writeSignUrl({ content: message, uid: useUserStore().userInfo.user_id ?? '', ChatId, ChatCode }),
    bz: JSON.stringify({ id, title, cover: coverOf(activity), address, time }),
  })
}

async function toFeed(activity: FramedActivity) {
  const { id: source_id, title: content, file_arr } = activity
  // Unlike `coverOf` this takes the whole cover, in its order.
  const img = file_arr.map(({ code, url }) => code === '2' ? stillOf(url) : url)
  const post = { source: '1', source_id, jurisdiction: '0', img, content, code: '1' }
  const request = intoFeed(() => $http.post('/dynamic/release-dynamic', post), post)
  if (!await tellShared(request))
    return
  // `tellShared` has already waited for this request, so awaiting it again only reads the new
  // post's id.
  const { data: id } = await request
  const { user_id = '', name = '', picture = '' } = useUserStore().userInfo
  const shown = img.map(path => IsBasicUrl(path))
  useDynamicStore().ADD_DATA_LIST({ ...post, id, user_id, name, picture, img: shown, imgI: shown, creation_time: '刚刚', give: 0, thumbs_up_me: '0', comment_total_count: 0, gift_num: 0 })
  // The post is out, so nobody stays ticked for this activity.
  choice.targets = []
  if (await offer('是否前往动态页面查看？')) {
    events.emit('refreshDynamicData', { suggest: '' })
    await pages.switchTab('/pages/dynamic/index')
  }
}

/** Once it was read that it went well. */
async function offer(content: string) {
  await new Promise(resolve => setTimeout(resolve, 500))
  return dialog({ title: '提示', content, confirmText: '立即前往' })
}
