import type { Cover } from '@contract'
import { IsBasicUrl } from '@/common/tool/media'
import { mixinPreviewImage, playVideo } from '@/services/media'

/** Large: a picture among the other pictures, a video before the other videos. */
export function showMedia({ code, url }: Cover, all: Cover[]): void {
  const alike = all.filter(entry => entry.code === code).map(entry => entry.url)
  if (code === '2')
    playVideo(url, alike)
  else if (code === '1')
    mixinPreviewImage(alike.indexOf(url), alike.map(path => IsBasicUrl(path)))
}
