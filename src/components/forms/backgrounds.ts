import type { ProfileVideo } from '@contract'
import type { UploadListItem } from '@/components/media/uploads'
import { onScopeDispose, watch } from 'vue'
import { listOf } from '@/common/tool/data'
import { extractDomain } from '@/common/tool/links'
import { joinedUrls, storedEntry } from '@/components/media/uploads'
import { usePageQuery } from '@/phone/page'

/** A video and its cover, each in a list of at most one. */
export interface VideoRow { cover: UploadListItem[], video: UploadListItem[] }

/** What stands behind somebody's own page, while it is being edited. */
export interface Backgrounds { images: UploadListItem[], videos: VideoRow[] }

interface Stored { background_image?: string[], background_video?: ProfileVideo[] }

export function readBackgrounds({ background_image, background_video }: Stored): Backgrounds {
  return {
    images: listOf(background_image).map(storedEntry),
    videos: listOf(background_video).map(({ pic, video }) => ({ cover: [storedEntry(pic)], video: [storedEntry(video)] })),
  }
}

export function backgroundsRequest({ images, videos }: Backgrounds) {
  return {
    background_image: joinedUrls(images),
    background_video: videos.map(({ cover, video }) => ({ pic: cover[0]?.url ?? '', video: extractDomain(video[0]?.url ?? '') })),
  }
}

export const backgroundFiles = ({ images, videos }: Backgrounds) => [images, ...videos.flatMap(({ cover, video }) => [cover, video])]

/** What is wrong with them, '' for nothing. */
export function videoProblem({ videos }: Pick<Backgrounds, 'videos'>) {
  const index = videos.findIndex(({ cover, video }) => !cover.length || !video.length)
  return index < 0 ? '' : `请先完善主页背景视频中的第${index + 1}项`
}

/** The page's address can ask for their sheet: it rises once the form stands. */
export function useBackgroundLink(form: { data: unknown }, open: () => unknown) {
  if (usePageQuery<{ openPopup: 'userBg' }>().openPopup !== 'userBg')
    return
  let timer: ReturnType<typeof setTimeout>
  const stop = watch(() => form.data, (data) => {
    if (!data)
      return
    stop()
    timer = setTimeout(open, 500)
  })
  onScopeDispose(() => clearTimeout(timer))
}
