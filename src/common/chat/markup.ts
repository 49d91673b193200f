import type { EmojiSet } from '@/common/emoji'
import { emojiConfig } from '@/common/emoji'
import { IsBasicUrl } from '@/common/tool/media'

export interface TextRun { type: 'text', text: string }
/** An emoji; `url` and `name` are empty when the set has no such picture. */
export interface FaceRun { type: 'face', alt: string, name: string, url: string }
export interface PictureRun { type: 'images' | 'associate', path: string, url: string }
export interface FileRun { type: 'file', href: string, text: string, fileName: string }
export interface MentionRun { type: 'unite', id_name: string, user_id: string, name: string }
export interface LinkRun { type: 'a', href: string, text: string }
export type Run = TextRun | FaceRun | PictureRun | FileRun | MentionRun | LinkRun

// Stands around the number of a run that has been found; no character of any script.
const mark = '\uFFFF'

/** Each form of markup. An address never reaches into the next token, even when a word before it ends like a keyword. */
const forms = {
  face: /face(\[[^\s[\]]+\])/g,
  images: /img\[((?:(?!img\[)[^\s\]])+)\]/g,
  file: /file\(((?:(?!file\(|\)\[)[^\uFFFF])+)\)\[([^\]]{0,2000})\]file_name\[([^\]]+)\]/g,
  unite: /unite\(((?:(?!unite\()[^)])+)\)/g,
  associate: /associate\(((?:(?!associate\(|\)\[)[^\uFFFF])+)\)\[[^\]]{0,2000}\]/g,
  a: /a\(((?:(?!a\((?:https?:|\/)|\)\[)[^\uFFFF]){1,2000})\)\[([^\]]{0,2000})\]/g,
}

/**
 * What a chat text, post or comment shows, piece by piece. Text stays text: whoever draws the runs never makes
 * elements of what people wrote. Line feeds stay in the text.
 */
export function parseChatMessage(text?: string | number | null, { emoji = '' }: { emoji?: EmojiSet } = {}): Run[] {
  let rest = String(text ?? '').replaceAll(mark, '')
  // Most of what people write is text alone; every form of markup has a bracket.
  if (!/[([]/.test(rest))
    return rest ? [{ type: 'text', text: rest }] : []
  const numbers = emojiConfig.get({ v: emoji })
  const found: Run[] = []

  const readers: Record<keyof typeof forms, (...parts: string[]) => Run> = {
    face(alt) {
      const name = alt in numbers ? `${numbers[alt]}.png` : ''
      return { type: 'face', alt, name, url: name && IsBasicUrl(`static/expression/${emoji === 'v2' ? 'v2/' : ''}${name}`) }
    },
    images: path => ({ type: 'images', path, url: IsBasicUrl(path) }),
    file: (href, text, fileName) => ({ type: 'file', href, text, fileName }),
    unite(id_name) {
      const [user_id = '', ...name] = id_name.split('_')
      return { type: 'unite', id_name, user_id, name: name.join('_') }
    },
    // These paths start with the slash that other stored paths lack.
    associate: path => ({ type: 'associate', path, url: IsBasicUrl(path.replace(/^\/(?!\/)/, '')) }),
    a: (href, text) => ({ type: 'a', href, text }),
  }

  // An emoji inside a link's text or a person's name is read there by its name.
  const readable = (part: string) => part.replace(/\uFFFF(\d+)\uFFFF/g, (_, index) => runLabel(found[index]!))

  for (const [type, form] of Object.entries(forms)) {
    rest = rest.replace(form, (...match) => {
      const parts = match.slice(1, match.findIndex(part => typeof part === 'number')).map(readable)
      return `${mark}${found.push(readers[type as keyof typeof forms](...parts)) - 1}${mark}`
    })
  }
  return rest.split(mark).flatMap((piece, index): Run[] => {
    if (index % 2)
      return [found[Number(piece)]!]
    return piece ? [{ type: 'text', text: piece }] : []
  })
}

/** A run as words for places that show a single line. */
export function runLabel(run: Run): string {
  switch (run.type) {
    case 'text': return run.text.replace(/\r?\n/g, '')
    case 'face': return run.alt
    case 'images': return '[图片]'
    case 'file': return `[文件: ${run.fileName}]`
    case 'unite': return `@${run.name}`
    case 'associate': return '[反馈联想]'
    case 'a': return run.text
  }
}
