import { $config } from '@/settings'

/** The address of a stored path: kind '0' lies on the server itself, everything else in the media store. */
export function IsBasicUrl(path?: string | null, kind?: string | number): string {
  if (!path)
    return ''
  if (path.includes('//') || (path.includes('data:') && path.includes('base64')))
    return path
  return `${String(kind) === '0' ? $config.baseUrl : $config.mediaHeader}/${path}`
}

/** The picture of a stored video: its frame after five seconds. */
export const stillOf = (path?: string | null) => path ? `${IsBasicUrl(path)}?x-oss-process=video/snapshot,t_5000,m_fast` : ''

const imageSource = /(<img\s(?:[^>]*?\s)?src\s*=\s*)(["'])(.*?)\2/gis

/** Rich text with its pictures' hosts added for display or, with `replaceSrc`, taken off for saving. */
export function FilterText(mode: 'TextToImage', options: { value?: string, type?: 'replaceSrc', online?: string }): string
export function FilterText(mode: string, options: { value?: string, type?: string, online?: string }): string | undefined
export function FilterText(mode: string, { value = '', type, online }: { value?: string, type?: string, online?: string }) {
  if (mode !== 'TextToImage')
    return undefined
  const rewrite = type === 'replaceSrc' ? withoutHost : (source: string) => withHost(source, online)
  return value.replace(imageSource, (_, start, quote, source) => `${start}${quote}${rewrite(source)}${quote}`)
}

/** The sources of all pictures in a rich text. */
export function filterHtmlImgSrc(html: string): string[] {
  return Array.from(html.matchAll(imageSource), match => match[3])
}

function withHost(source: string, online?: string) {
  if (/(?:https?|ftp|file):\/\/|data:image/.test(source))
    return source
  return `${online === '1' ? $config.mediaHeader : $config.baseUrl}/${source}`
}

function withoutHost(source: string) {
  return [$config.mediaHeader, $config.oldBaseUrl]
    .filter(Boolean)
    .reduce((rest, host) => rest.replaceAll(`${host}/`, ''), source)
}
