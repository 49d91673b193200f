import type { PhoneFile } from '@/phone/http'
import { hmac } from '@noble/hashes/hmac.js'
import { sha1 } from '@noble/hashes/legacy.js'
import { utf8ToBytes } from '@noble/hashes/utils.js'
import { formatDate2 } from '@/common/tool/dates'
import { upload } from '@/phone/http'
import { $http } from './api'

/** What every upload asks of the storage: a file of at most 1000 MB. */
const policy = btoa(JSON.stringify({
  expiration: '2034-01-01T12:00:00.000Z',
  conditions: [['content-length-range', 0, 1_048_576_000]],
}))

// No letters or digits that look alike.
const letters = 'ABCDEFGHJKMNPQRSTWXYZabcdefhijkmnprstwxyz2345678'

export function objectKey(prefix: string, name: string): string {
  const random = Array.from(crypto.getRandomValues(new Uint8Array(10)), byte => letters[byte % letters.length]).join('')
  return `${prefix}${random}_${Date.now()}${name.match(/\.[^./]*$/)?.[0] ?? ''}`
}

/** The day's folder: one for what is sent in chats, one for everything else. */
export function datedFolder(forChat = false): string {
  return forChat ? `Im/${formatDate2(new Date(), 'yyyy-MM-dd')}/` : `Upload/${formatDate2(new Date(), 'yyyy/MM/dd')}/`
}

interface Running {
  startTask?: (task: ReturnType<typeof upload>) => void
  onProgress?: (percent: number) => void
}

/**
 * Sends a file straight to object storage; `data` is its address there.
 * Rejects with `{ success: false, data: '上传失败' }`, or with what the back end said when it gave no key.
 */
export async function ossUpload(file: PhoneFile, name: string, prefix: string, { startTask, onProgress }: Running = {}): Promise<{ success: true, data: string }> {
  const key = objectKey(prefix, name)
  const { data: { url, OSSAccessKeyId, OssAccesskeySercet } } = await $http.get('/public/oss-configuration', {})
  const signature = btoa(String.fromCharCode(...hmac(sha1, utf8ToBytes(OssAccesskeySercet), utf8ToBytes(policy))))
  const fields = { name, key, policy, OSSAccessKeyId, success_action_status: '200', signature }
  const task = upload({ url, file, fields, onProgress })
  startTask?.(task)
  const answer = await task.done.catch(() => undefined)
  if (answer?.status !== 200)
    throw { success: false, data: '上传失败' }
  return { success: true, data: url + key }
}
