import { $config } from '@/settings'

/** The pairs of a query text as they stand there, not decoded. A later pair replaces an earlier one. */
export function queryPairs(text: string): Record<string, string | undefined> {
  return Object.fromEntries(text.split('&').filter(Boolean).map((pair) => {
    const [key, value] = pair.split('=')
    return [key, value]
  }))
}

/** The page address and query of a web link. A number at the end of the path is an id and becomes the whole query. */
export function getHrefQuery(link: string): { router: string, query: Record<string, string | undefined> } {
  const path = `/${link.split('/').slice(3).join('/')}`
  const mark = path.lastIndexOf('?')
  if (mark < 0)
    return { router: path, query: {} }
  const slash = path.lastIndexOf('/')
  const id = path.slice(slash + 1, mark)
  return Number(id)
    ? { router: path.slice(0, slash), query: { id } }
    : { router: path.slice(0, mark), query: queryPairs(path.slice(mark + 1)) }
}

export function removeParamFromUrl(text: string, name: string): string {
  const literal = name.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')
  return text
    .replace(new RegExp(`([?&])${literal}=[^&]*(?:&|$)`, 'i'), '$1')
    .replace(/&$/, '')
    .replace(/^\?/, '')
}

/** The path of a stored object: in our media store, or on a host that ends in `.com`. Any other address stays as it is. */
export function extractDomain(address: string): string {
  return address.replace(`${$config.mediaHeader}/`, '').replace(/^(?:https?:\/\/)?[^/]*\.com(?::\d+)?(?=\/|$)[^\p{L}\p{N}]*/u, '')
}

export function hasHead(text: string): boolean {
  return /^https?:\/\//.test(text)
}
