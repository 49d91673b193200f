import type { ReleaseIdeaParams } from './record'
import type { UploadListItem } from '@/components/media/uploads'
import { isObject } from '@/common/tool/data'
import { IsBasicUrl } from '@/common/tool/media'
import { storage } from '@/phone/storage'
import { emptyRecord } from './record'

const media = ['image_list', 'video_list', 'audio_file', 'certificate_image_list'] as const

type Stored = Partial<ReleaseIdeaParams> & { author?: string }

/** One for each circle and person: whoever writes there next on this phone leaves it as it is. Files are kept by their addresses on the server: those of this phone mean nothing tomorrow. */
export function draftOf(room_id: string, me: () => string) {
  /** Earlier drafts lie under the circle alone. */
  const earlier = `releaseIdeaParams${room_id}`
  const own = () => `${earlier}_${me()}`
  function mine(key: string): Stored | undefined {
    const draft = storage.get<Stored>(key)
    return draft && isObject(draft) && (draft.author ?? me()) === me() ? draft : undefined
  }
  /** Tells whether it has worked. */
  function save(record: ReleaseIdeaParams) {
    return storage.set(own(), { ...record, ...withMedia(record, entries => entries.filter(({ url }) => url)), author: me() })
  }
  return {
    save,
    /** Saves what has become of it, unless it has gone meanwhile. */
    update(record: ReleaseIdeaParams) {
      if ([own(), earlier].some(mine))
        save(record)
    },
    load(): ReleaseIdeaParams | undefined {
      const draft = mine(own()) ?? mine(earlier)
      if (!draft)
        return undefined
      const { author, ...written } = draft
      const record = { ...emptyRecord(), ...written }
      return { ...record, ...withMedia(record, entries => entries.map(({ url, id, online }) => ({ url, path: IsBasicUrl(url), id, online, progress: 100 }))) }
    },
    remove: () => [own(), earlier].filter(mine).forEach(storage.remove),
  }
}

export type Draft = ReturnType<typeof draftOf>

function withMedia(record: ReleaseIdeaParams, change: (entries: UploadListItem[]) => UploadListItem[]) {
  return Object.fromEntries(media.map(name => [name, change(Array.isArray(record[name]) ? record[name] : [])]))
}
