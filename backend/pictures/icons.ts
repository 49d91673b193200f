import { createRequire } from 'node:module'
import { own } from '../own'

interface Icons { icons: Record<string, { body: string }>, aliases?: Record<string, { parent: string }> }

/** The sets are large: each is read once, when the first of its icons is drawn. */
const require = createRequire(import.meta.url)
const sets: Record<string, Icons> = {}

function bodyOf(set: 'fluent-emoji-flat' | 'ph', name: string): string | undefined {
  const { icons, aliases } = sets[set] ??= require(`@iconify-json/${set}/icons.json`) as Icons
  const known = own(aliases ?? {}, name)?.parent ?? name
  return own(icons, known)?.body
}

/** An emoji as a group of the given size, its top left corner at x, y. */
export function emojiAt(name: string, x: number, y: number, size: number) {
  const body = bodyOf('fluent-emoji-flat', name)
  return body && `<g transform="translate(${x} ${y}) scale(${size / 32})">${body}</g>`
}

export function iconAt(name: string, colour: string, x: number, y: number, size: number) {
  const body = bodyOf('ph', name)
  return body && `<g transform="translate(${x} ${y}) scale(${size / 256})" color="${colour}">${body}</g>`
}

/** Words on pictures and pages are set like those of the app: named first are faces that have letters, digits and Chinese. */
export const font = `-apple-system, 'PingFang SC', 'Noto Sans SC', 'Noto Sans CJK SC', sans-serif`

export function svg(width: number, height: number, body: string) {
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}" font-family="${font}">${body}</svg>`
}
