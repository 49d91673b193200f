import type { PhoneFile } from '@/phone/http'
import { IsBasicUrl } from '@/common/tool/media'
import { pageUrl } from '@/phone/address'
import { chooseImages, MediaFailure, previewImages } from '@/phone/media'
import { pages } from '@/phone/pages'
import { sound } from '@/phone/sound'
import { toast } from '@/phone/ui'
import { useMediaStore } from '@/store/modules/media'
import { useSystemPermissionsStore } from '@/store/modules/systemPermissions'

/** The picture that the user takes or picks; nothing when they go back or refuse. */
export async function chooseImage(): Promise<PhoneFile | undefined> {
  try {
    return (await chooseImages())[0]
  }
  catch (error) {
    noteRefusal(error)
  }
}

/** Remembers which permission kept the chooser from opening. */
export function noteRefusal(error: unknown): void {
  const code = error instanceof MediaFailure && error.code
  if (code)
    useSystemPermissionsStore().EDIT_INIT({ keyCode: code === 2 ? 'camera' : 'album', value: 2 })
}

/** Pictures over the whole screen. The preview stays inside the app, which therefore does not go to the background. */
export function mixinPreviewImage<T>(index = 0, list: T[] = [], map: (item: T) => string = String): void {
  if (list.length)
    void previewImages({ urls: list.map(item => map(item)), current: index })
}

export function playVideo(url: string, list: string[] = []): void {
  useMediaStore().SET_VIDEO_LIST(list)
  void pages.open(pageUrl('/pages/subPack/util/playVideo/video', { url }))
}

/** Until it ends, in whatever way; `key` tells the sounds of one address apart. */
export async function playSound(url: string | undefined, key: string): Promise<void> {
  if (await sound.play(IsBasicUrl(url), key) === 'failed')
    toast('播放失败，请稍后再试')
}

export function playAudio({ url, name }: { url: string, name: string }): void {
  void pages.open(pageUrl('/pages/subPack/util/playAudio/audio', { url, name }))
}
