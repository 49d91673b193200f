import type { PhoneFile } from '@/phone/http'
import { reactive } from 'vue'
import { $http } from '@/common/api/api'
import { isUnanswered } from '@/common/feedback'
import { IsBasicUrl } from '@/common/tool/media'
import { check } from '@/common/useAction'
import { chooseUploads, sendUpload } from '@/services/upload'

/** One file in an uploader's list. Forms submit its `url`. */
export interface UploadListItem {
  /** What the server knows the file by; '' until it has arrived. */
  url: string
  /** What a tile shows. */
  path: string
  id: string
  /** 1: belongs to the record that the form edits, so the server keeps the file when the entry goes. */
  online: number | string
  /** -1 waiting, 0 to 99 on its way, 100 arrived. */
  progress?: number
  failed?: boolean
  name?: string
}

export type UploadKind = 'image' | 'video' | 'audio'

interface Transfer { kind: UploadKind, file: PhoneFile, entry: UploadListItem, abort?: () => void, dropped?: boolean }

/** What was chosen since the start, by its local address: a file stays one entry however often forms copy their lists. */
const transfers = new Map<string, Transfer>()

export async function chooseEntries(kind: UploadKind, count: number, id = ''): Promise<UploadListItem[]> {
  const files = await chooseUploads(kind, count)
  return files.map((file) => {
    const entry = reactive<UploadListItem>({ url: '', path: file.path, id, online: 0, progress: -1, name: file.name })
    transfers.set(file.path, { kind, file, entry })
    return entry
  })
}

/** A file of the stored record. */
export const storedEntry = (url: string): UploadListItem => ({ url, path: IsBasicUrl(url), id: '', online: 1 })

/**
 * Sends a record together with its files. Once it may have arrived they belong to it, so that nothing is deleted there
 * when somebody takes them out of the form.
 */
export async function sendWithFiles<T>(lists: UploadListItem[][], send: () => Promise<T>): Promise<T> {
  try {
    const answer = await send()
    settleUploads(...lists)
    return answer
  }
  catch (reason) {
    if (isUnanswered(reason))
      settleUploads(...lists)
    throw reason
  }
}

/** Files as most records keep them. */
export const joinedUrls = (files: UploadListItem[]) => files.map(({ url }) => url).join(',')

/** The record has been saved: from now on these files belong to it. */
export const settleUploads = (...lists: UploadListItem[][]) => lists.flat().forEach(entry => entry.online = 1)

export function entryOf({ url, path, id, online = 0 }: UploadListItem): UploadListItem {
  // A draft may name a file that this phone no longer holds.
  return transfers.get(path)?.entry ?? reactive({ url, path, id, online, failed: !url })
}

/** Sends an entry's file, also once more after a failure. */
export async function sendEntry({ path }: UploadListItem): Promise<'arrived' | 'failed' | 'dropped'> {
  const transfer = transfers.get(path)
  if (!transfer)
    return 'failed'
  const { kind, file, entry } = transfer
  if (transfer.dropped)
    return 'dropped'
  Object.assign(entry, { failed: false, progress: 0 })
  try {
    entry.url = await sendUpload(kind, file, {
      startTask: ({ abort }) => transfer.abort = abort,
      onProgress: percent => entry.progress = Math.min(percent, 99),
    })
    entry.progress = 100
    if (transfer.dropped)
      takeBack(entry)
  }
  catch {
    entry.failed = true
  }
  return transfer.dropped ? 'dropped' : entry.failed ? 'failed' : 'arrived'
}

/** An entry has left its list for good. */
export function dropEntry(entry: UploadListItem) {
  const transfer = transfers.get(entry.path)
  if (transfer) {
    transfer.dropped = true
    transfer.abort?.()
  }
  takeBack(entry)
}

function takeBack({ url, online }: UploadListItem) {
  if (url && String(online) !== '1')
    $http.post('/public/delete', { url }).catch(() => {})
}

/** Every form asks this before it posts: ends the action while a file is on its way or has failed. */
export function checkUploads(...lists: UploadListItem[][]) {
  const entries = lists.flat()
  check(!entries.some(({ failed }) => failed), '有文件上传失败，请点击重试或删除')
  check(entries.every(({ url }) => url), '图片解析中，请耐心等待')
}
