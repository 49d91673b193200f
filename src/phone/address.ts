/** What a page address holds: `/pages/util/agreement?code=2` is the route `pages/util/agreement` with one value. */
export interface Address {
  route: string
  query: Record<string, string>
}

type Value = string | number | boolean | null | undefined

/** Builds a page address; every value is encoded here, so that a name like `a&url=x` arrives whole. */
export function pageUrl(path: string, query: Record<string, Value> = {}): string {
  const pairs = Object.entries(query)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([key, value]) => `${encode(key)}=${encode(String(value))}`)
  const start = path.startsWith('/') ? path : `/${path}`
  return pairs.length ? `${start}${start.includes('?') ? '&' : '?'}${pairs.join('&')}` : start
}

/** Reads an address and decodes its values, once. */
export function readAddress(url: string): Address {
  const cut = url.indexOf('?')
  const path = cut < 0 ? url : url.slice(0, cut)
  const query: Record<string, string> = {}
  for (const pair of cut < 0 ? [] : url.slice(cut + 1).split('&')) {
    const at = pair.indexOf('=')
    const key = decode(at < 0 ? pair : pair.slice(0, at))
    // Defined, not assigned: a link may name `__proto__`.
    if (key)
      Object.defineProperty(query, key, { value: at < 0 ? '' : decode(pair.slice(at + 1)), enumerable: true, writable: true, configurable: true })
  }
  return { route: path.replace(/^\/+/, '').replace(/\/+$/, ''), query }
}

/** Half an emoji, as a cut text may end with, cannot stand in an address. */
const encode = (text: string) => encodeURIComponent(text.replace(/\p{Surrogate}/gu, '\uFFFD'))

function decode(text: string): string {
  try {
    return decodeURIComponent(text)
  }
  catch {
    return text // A lone % was meant as it stands.
  }
}
