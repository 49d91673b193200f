import type { IncomingMessage } from 'node:http'
import { buffer } from 'node:stream/consumers'

export type Field = string | File | Field[] | { [name: string]: Field }
export type Fields = Record<string, Field>

/** Without a prototype, a field named `__proto__` is a field like any other. */
const record = (): Fields => Object.create(null)
function isRecord(field: Field | undefined): field is Fields {
  return typeof field === 'object' && !Array.isArray(field) && !(field instanceof File)
}

/** More than the largest file that the app sends to a server. */
const largest = 256 * 2 ** 20

/** Reads a form body; the parts of a multipart body arrive as texts and files. */
export async function readBody(request: IncomingMessage): Promise<Fields> {
  if (Number(request.headers['content-length']) > largest)
    throw new RangeError('The body is too large')
  const body = await buffer(request)
  const type = request.headers['content-type']
  if (!type || !body.length)
    return {}
  return readFields(await new Response(new Uint8Array(body), { headers: { 'content-type': type } }).formData())
}

/** `ids[0]=3&filter[sex]=1` → `{ ids: ['3'], filter: { sex: '1' } }` */
export function readFields(entries: Iterable<[string, string | File]>): Fields {
  const fields = record()
  for (const [key, value] of entries) {
    const path = key.split('[').map((part, depth) => depth ? part.replace(/\]$/, '') : part)
    const last = path.pop()!
    let parent = fields
    for (const name of path) {
      if (!isRecord(parent[name]))
        parent[name] = record()
      parent = parent[name] as Fields
    }
    parent[last] = value
  }
  for (const [name, field] of Object.entries(fields))
    fields[name] = withLists(field)
  return fields
}

/** The texts that a row takes of a form. Whatever else somebody sends has no say: whose the row is, the login tells. */
export function only<T extends object, K extends keyof T>(sent: T, ...names: K[]) {
  return Object.fromEntries(names.filter(name => typeof sent[name] === 'string').map(name => [name, sent[name]])) as Pick<T, K>
}

/** Records numbered 0, 1, 2 … were lists. */
function withLists(field: Field): Field {
  if (!isRecord(field))
    return field
  for (const [name, part] of Object.entries(field))
    field[name] = withLists(part)
  return Object.keys(field).every((name, index) => name === String(index)) ? Object.values(field) : field
}
