/*
 * Lets somebody choose where a post goes, then either hands a link to the share store or sends the
 * post into the chosen chats and keeps the targets that failed. The choice is module state, so it
 * outlasts a call until `signedOut` replaces it.
 */
import type { DynamicPost } from '@contract'
import type { ShareChoice } from '@/components/share/share'
import { messageKind } from '@contract'
import { reactive } from 'vue'
import { $http } from '@/common/api/api'
import { IsBasicUrl, stillOf } from '@/common/tool/media'
import { chooseShare, tellAllShared } from '@/components/share/share'
import { intoChats } from '@/components/share/shareOnce'
import { pageUrl } from '@/phone/address'
import { events } from '@/phone/events'
import { showOverlay } from '@/phone/overlay'
import { loading } from '@/phone/ui'
import { useShareStore } from '@/store/modules/share'

const fresh = () => reactive<ShareChoice>({ way: '1', targets: [] })
/** Sharing again begins where it ended; what could not be sent is still chosen. */
let last = fresh()
events.on('signedOut', () => last = fresh())

export async function sharePost(post: DynamicPost): Promise<void> {
  // Held locally because a sign-out can replace `last` while this call waits: late failures then
  // land in the old object, not in the next choice.
  const choice = last
  if (!await chooseShare(choice))
    return
  const { id, code, img: [first], picture } = post
  if (choice.way === '1') {
    useShareStore().SHARWX({
      wxHref: pageUrl('/pages/subPack/dynamic/dynamicDetails', { id }),
      wxText: '我正在使用ZolvanAPP分享美好生活，快来和我一起吧~~~',
      wxImageUrl: first && code === '2' ? stillOf(first) : IsBasicUrl(first || picture),
    })
    return
  }
  const { targets } = choice
  // The next post may be shared before this one's answer comes.
  choice.targets = []
  loading.show()
  const sent = await tellAllShared(intoChats({ id, kind: messageKind.post }, targets, value => $http.post('/dynamic/dynamic-to-share', { dynamic_id: id, value })))
  loading.hide()
  // Targets that another share has left here meanwhile take precedence. Otherwise `sent` is read
  // by index: with targets A and B and `sent` as [true, false], B stays chosen.
  if (!choice.targets.length)
    choice.targets = targets.filter((_, index) => !sent[index])
}

export const reportPost = ({ id }: DynamicPost) => showOverlay(() => import('./ReportSheet.vue'), { id })
