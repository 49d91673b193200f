import type { TipButton } from '@contract'
import { $http } from '@/common/api/api'
import { unheard } from '@/common/feedback'
import { queryPairs, removeParamFromUrl } from '@/common/tool/links'
import { useAction } from '@/common/useAction'
import { dialog, toast } from '@/phone/ui'
import { openPath } from '@/services/openPath'
import { $config } from '@/settings'

const ownHosts = () => [$config.baseUrl, $config.mediaHeader].map(address => new URL(address).host)

/** Opens a link from a message: pages of the app when it says so, everything else in the browser. */
export async function openLink(link?: string): Promise<void> {
  if (!link)
    return
  const { Popup, jumpMethod } = queryPairs(link.split('?')[1] ?? '')
  const inApp = jumpMethod === 'local' && /^\/?pages\//.test(link)
  // Anybody can write that no question is needed: only links that stay with us may do without.
  const trusted = inApp || ownHosts().includes(link.match(/^https?:\/\/([^/\\?#]+)/i)?.[1] ?? '')
  if (!(Popup === 'no' && trusted) && !await dialog({ title: '提示', content: `是否前往链接[${link}]？`, confirmText: '确认' }))
    return
  void openPath(inApp ? removeParamFromUrl(link, 'jumpMethod') : link)
}

// The client sends to our own server only, whatever the button says.
const post = useAction(async ({ btn_url = '', data = {} }: TipButton) => {
  const { msg } = await $http.post(btn_url as never, data as never)
  toast(msg || '操作成功！')
}, { unheard })

/** A button under a tip. */
export function pressTipButton(button: TipButton): void {
  if (button.btn_type === '1')
    void openLink(button.btn_url)
  else if (button.btn_type === '4')
    void post.run(button)
}
