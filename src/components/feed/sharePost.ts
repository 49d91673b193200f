import type { DynamicPost } from '@contract'
import type { ShareChoice } from '@/components/share/share'
import { reactive } from 'vue'
import { $http } from '@/common/api/api'
import { IsBasicUrl, stillOf } from '@/common/tool/media'
import { chooseShare, tellShared } from '@/components/share/share'
import { pageUrl } from '@/phone/address'
import { showOverlay } from '@/phone/overlay'
import { loading } from '@/phone/ui'
import { useShareStore } from '@/store/modules/share'

/** Sharing again begins where it ended; what could not be sent is still chosen. */
const choice: ShareChoice = reactive({ way: '1', targets: [] })

export async function sharePost(post: DynamicPost): Promise<void> {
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
  loading.show()
  if (await tellShared($http.post('/dynamic/dynamic-to-share', { dynamic_id: id, value: choice.targets }).finally(loading.hide)))
    choice.targets = []
}

export const reportPost = ({ id }: DynamicPost) => showOverlay(() => import('./ReportSheet.vue'), { id })
