import type { UploadListItem } from '@/components/media/uploads'
import { onScopeDispose, watch } from 'vue'
import { dropEntry } from '@/components/media/uploads'
import { storage } from '@/phone/storage'

/** Somebody will want to go on with it. */
function isInDraft(url: string) {
  return storage.keys('releaseIdeaParams').some(key => JSON.stringify(storage.get(key)).includes(JSON.stringify(url)))
}

/** Entries that have left what people publish, for good: the server need not keep their files, except for a draft. */
export function dropFiles(entries: UploadListItem[]) {
  entries.filter(({ url }) => !url || !isInDraft(url)).forEach(dropEntry)
}

/** What becomes of the files that come and go in a sheet: nothing until `settle`, which the sheet calls when it is confirmed. */
export function useFiles(entries: () => UploadListItem[]) {
  const before = entries().map(({ path }) => path)
  const seen = new Map<string, UploadListItem>()
  let settled = false
  watch(entries, now => now.forEach(entry => seen.set(entry.path, entry)), { immediate: true, flush: 'sync' })

  onScopeDispose(() => {
    // Nobody waits for them any more.
    if (!settled)
      dropFiles([...seen.values()].filter(({ path, url }) => !url && !before.includes(path)))
  })

  return {
    settle() {
      settled = true
      const kept = entries().map(({ path }) => path)
      dropFiles([...seen.values()].filter(({ path }) => !kept.includes(path)))
    },
  }
}
