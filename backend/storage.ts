import type { IncomingMessage, ServerResponse } from 'node:http'
import type { Fields } from './form'
import { Buffer } from 'node:buffer'
import { createHmac, randomBytes } from 'node:crypto'
import { extname } from 'node:path'
import { film } from './films'
import { paper } from './papers'
import { picture } from './pictures'
import { scene } from './pictures/address'
import { recording } from './sounds'
import { table } from './world/table'

interface StoredFile {
  path: string
  content: Blob
  /** The user who uploaded it; '' without a login. */
  owner: string
}

/** Uploads stay in memory. When the room is full, the oldest make place. */
const room = 512 * 2 ** 20
const files = table<StoredFile>(() => [])
const find = (path: string) => files.find(file => file.path === path)

export function store(path: string, content: Blob, owner: string): string {
  files.push({ path, content, owner })
  let size = files.reduce((sum, file) => sum + file.content.size, 0)
  while (size > room)
    size -= files.shift()!.content.size
  return path
}

/** Only who uploaded a file may take it back. */
export function remove(path: string, owner: string): boolean {
  const file = find(path)
  if (file?.owner !== owner)
    return false
  files.splice(files.indexOf(file), 1)
  return true
}

const seal = randomBytes(32)
const secretOf = (id: string) => createHmac('sha256', seal).update(id).digest('base64url')

/** Everybody signs with a key of their own, so the bucket knows whose a file is. */
export function bucketKey(owner: string) {
  const id = `local-${owner}`
  return { OSSAccessKeyId: id, OssAccesskeySercet: secretOf(id) }
}

/** The bucket: takes a form whose policy is signed and allows the file, and answers with an HTTP status. */
export function putObject({ key, policy, signature, OSSAccessKeyId: id, success_action_status: status, file }: Fields): number {
  if (typeof key !== 'string' || !key || typeof policy !== 'string' || typeof id !== 'string' || !(file instanceof File))
    return 400
  if (signature !== createHmac('sha1', secretOf(id)).update(policy).digest('base64'))
    return 403
  const { expiration, conditions } = JSON.parse(Buffer.from(policy, 'base64').toString()) as { expiration: string, conditions: [string, number, number][] }
  if (!(Date.parse(expiration) > Date.now()))
    return 403
  if (conditions.some(([name, least, most]) => name === 'content-length-range' && (file.size < least || file.size > most)))
    return 400
  if (find(key))
    return 409
  store(key, file, id.replace('local-', ''))
  return status === '200' ? 200 : 204
}

/** What a browser may show. Everything else is a file to save. */
const types: Record<string, string> = {
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.jpeg': 'image/jpeg',
  '.gif': 'image/gif',
  '.webp': 'image/webp',
  '.svg': 'image/svg+xml',
  '.mp4': 'video/mp4',
  '.mov': 'video/quicktime',
  '.webm': 'video/webm',
  '.mp3': 'audio/mpeg',
  '.m4a': 'audio/mp4',
  '.aac': 'audio/aac',
  '.wav': 'audio/wav',
  '.pdf': 'application/pdf',
}

/** Sends a stored file, or the part of it that a player asks for; false when there is none. */
export async function sendStored(request: IncomingMessage, response: ServerResponse, path: string): Promise<boolean> {
  // Nobody's upload takes the place of what the app shows to all.
  const content = recording(path) ?? paper(path) ?? film(path) ?? find(path)?.content
  if (!content)
    return false
  // People upload what they like: none of it may run on the app's own address.
  response.setHeader('x-content-type-options', 'nosniff')
  response.setHeader('content-security-policy', 'default-src \'none\'; style-src \'unsafe-inline\'; sandbox')
  if (request.url!.includes('x-oss-process=video/snapshot')) {
    response.setHeader('content-type', 'image/svg+xml')
    response.end(picture(scene('slate', ['clapper-board'], 'wide')))
    return true
  }
  response.setHeader('content-type', types[extname(path).toLowerCase()] ?? 'application/octet-stream')
  response.setHeader('accept-ranges', 'bytes')
  const { size } = content
  const [, from, to] = request.headers.range?.match(/^bytes=(\d+)-(\d*)$/) ?? []
  const start = Number(from ?? 0)
  const end = Math.min(to ? Number(to) + 1 : size, size)
  if (from) {
    response.statusCode = start < end ? 206 : 416
    response.setHeader('content-range', start < end ? `bytes ${start}-${end - 1}/${size}` : `bytes */${size}`)
  }
  response.end(Buffer.from(await content.slice(start, end).arrayBuffer()))
  return true
}
