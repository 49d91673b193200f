/** Writes a record as a form: `a[b]` for nested records, `a[0]` for lists. What is absent is left out, null is sent empty. */
export function toForm(data: object): string {
  return pairs(data).map(([key, value]) => `${encode(key)}=${encode(value)}`).join('&')
}

function pairs(value: unknown, key = ''): [string, string][] {
  if (value === undefined)
    return []
  if (typeof value === 'object' && value !== null)
    return Object.entries(value).flatMap(([name, item]) => pairs(item, key ? `${key}[${name}]` : name))
  return [[key, value === null ? '' : String(value)]]
}

// encodeURIComponent leaves a few marks alone that a form has to encode.
const encode = (text: string) => encodeURIComponent(text).replace(/[!'()*]/g, mark => `%${mark.charCodeAt(0).toString(16).toUpperCase()}`)
