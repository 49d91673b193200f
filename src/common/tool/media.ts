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
export const stillOf = (path?: string | null, kind?: Parameters<typeof IsBasicUrl>[1]) => path ? `${IsBasicUrl(path, kind)}?x-oss-process=video/snapshot,t_5000,m_fast` : ''

const imageSource = /(<img\s(?:[^>]*?\s)?src\s*=\s*)(["'])(.*?)\2/gis

/** By their extensions. */
const fileKinds = {
  image: 'png jpg jpeg gif tga webp',
  doc: 'doc docx',
  xls: 'xls xlsx',
  ppt: 'ppt pptx',
  pdf: 'pdf',
  psd: 'psd',
  zip: 'zip 7z rar',
  video: 'mp4 mov avi flv mkv',
  audio: 'mp3',
  three: 'fbx',
}
type FileKind = keyof typeof fileKinds | 'other'

/** `Works`: an address or a path; `suffix` says of which kind the file is. */
interface StoredFile { src: string, cover: string, name: string, size: number, duration: number, value: number, online: string, suffix: FileKind }

function readFile(Works: string, online = '1'): StoredFile {
  const name = Works.replace(/\?.*/s, '').split('/').at(-1)!
  const extension = name.includes('.') ? name.split('.').at(-1)!.trim().toLowerCase() : ''
  const suffix = (Object.keys(fileKinds) as (keyof typeof fileKinds)[]).find(kind => fileKinds[kind].split(' ').includes(extension)) ?? 'other'
  return { src: '', cover: '', name, size: 0, duration: 0, value: 100, online, suffix }
}

interface FilterOptions { value?: string, type?: string, online?: string, Works?: string }

/** "TextToImage": rich text with its pictures' hosts added for display or, with `replaceSrc`, taken off for saving. "ImageToFormat": what a stored file is. */
export function FilterText(mode: 'TextToImage', options: { value?: string, type?: 'replaceSrc', online?: string }): string
export function FilterText(mode: 'ImageToFormat', options: { Works: string, online?: string }): StoredFile
export function FilterText(mode: string, options: FilterOptions): unknown
export function FilterText(mode: string, { value = '', type, online, Works = '' }: FilterOptions) {
  if (mode === 'ImageToFormat')
    return readFile(Works, online)
  if (mode !== 'TextToImage')
    return undefined
  const rewrite = type === 'replaceSrc' ? withoutHost : (source: string) => withHost(source, online)
  return value.replace(imageSource, (_, start, quote, source) => `${start}${quote}${rewrite(source)}${quote}`)
}

export const isFilm = (path: string) => FilterText('ImageToFormat', { Works: path }).suffix === 'video'

/** The sources of all pictures in a rich text. */
export function filterHtmlImgSrc(html: string): string[] {
  return Array.from(html.matchAll(imageSource), ([,,, source = '']) => source)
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
