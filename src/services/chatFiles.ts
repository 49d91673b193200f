import { apiUrl } from '@/common/api/address'
import { failToast } from '@/common/feedback'
import { chatDownloadFileSaveList } from '@/common/storage'
import { files } from '@/phone/files'
import { pages } from '@/phone/pages'
import { loading, toast } from '@/phone/ui'

/** On their way to this phone. */
const coming = new Set<string>()
const saved = () => chatDownloadFileSaveList.get() || {}

/** Opens a file that somebody sent. It comes from our own server, once. */
export async function openChatFile(link: string, name: string): Promise<void> {
  const copy = saved()[link]
  if (copy) {
    try {
      return await files.open(copy, name)
    }
    catch {
      toast('文件失效重新下载！')
    }
  }
  if (coming.has(link))
    return
  coming.add(link)
  const page = pages.top
  loading.show('正在下载')
  try {
    const path = await files.save(apiUrl(`/${link.replace(/^\/+/, '')}`))
    chatDownloadFileSaveList.set({ ...saved(), [link]: path })
    // Whoever has gone elsewhere meanwhile reads it when they are back.
    if (pages.top === page)
      await files.open(path, name)
  }
  catch (reason) {
    failToast(reason instanceof Error ? null : reason, '文件下载失败，请稍后再试')
  }
  finally {
    coming.delete(link)
    loading.hide()
  }
}
