import type { Cover } from '@contract'
import { IsBasicUrl } from '@/common/tool/media'
import { mixinPreviewImage, playVideo } from '@/services/media'

/** Where `url` is a small picture, `full` is the whole one. */
type Media = Cover & { full?: string }

/** Large: a picture among the other pictures, a video before the other videos. */
export function showMedia({ code, url }: Media, all: Media[]): void {
  const alike = all.filter(entry => entry.code === code)
  if (code === '2')
    playVideo(url, alike.map(entry => entry.url))
  else if (code === '1')
    mixinPreviewImage(alike.findIndex(entry => entry.url === url), alike.map(({ url, full = url }) => IsBasicUrl(full)))
}
