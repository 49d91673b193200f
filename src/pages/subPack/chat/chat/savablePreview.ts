import { previewImages, saveToAlbum } from '@/phone/media'
import { actionSheet, toast } from '@/phone/ui'

/** Pictures over the whole screen; one that a finger rests on can be kept. */
export function savablePreview(urls: string[], current = 0) {
  void previewImages({ urls, current, onHold: save })
}

async function save(url: string) {
  if (await actionSheet(['保存图像']) !== 0)
    return
  try {
    await saveToAlbum(url)
    toast('保存图像到相册成功')
  }
  catch {
    toast('保存失败，请稍后再试！')
  }
}
