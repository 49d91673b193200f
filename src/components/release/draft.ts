import type { ReleaseIdeaParams } from './record'
import type { UploadListItem } from '@/components/media/uploads'
import { isObject } from '@/common/tool/data'
import { IsBasicUrl } from '@/common/tool/media'
import { storage } from '@/phone/storage'
import { emptyRecord } from './record'

const media = ['image_list', 'video_list', 'audio_file', 'certificate_image_list'] as const

/** One for each circle. Files are kept by their addresses on the server: those of this phone mean nothing tomorrow. */
export function draftOf(room_id: string) {
  const key = `releaseIdeaParams${room_id}`
  return {
    save(record: ReleaseIdeaParams) {
      storage.set(key, { ...record, ...withMedia(record, entries => entries.filter(({ url }) => url)) })
    },
    load(): ReleaseIdeaParams | undefined {
      const draft = storage.get<Partial<ReleaseIdeaParams>>(key)
      if (!draft || !isObject(draft))
        return undefined
      const record = { ...emptyRecord(), ...draft }
      return { ...record, ...withMedia(record, entries => entries.map(({ url, id, online }) => ({ url, path: IsBasicUrl(url), id, online, progress: 100 }))) }
    },
    remove: () => storage.remove(key),
  }
}

function withMedia(record: ReleaseIdeaParams, change: (entries: UploadListItem[]) => UploadListItem[]) {
  return Object.fromEntries(media.map(name => [name, change(Array.isArray(record[name]) ? record[name] : [])]))
}
