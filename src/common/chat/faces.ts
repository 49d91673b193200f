import type { Run } from './markup'
import { parseChatMessage } from './markup'

const face = /face(\[[^\s[\]]+\])/g
/** Longer posts are folded here. */
export const FOLD = 100

/** Posts and comments are words and emoji; everything else stays as it was typed. An unknown emoji is read by its name. */
export function facesOf(text = ''): Run[] {
  return text.split(face).flatMap((piece, index): Run[] => {
    const [run] = index % 2 ? parseChatMessage(`face${piece}`, { emoji: 'v2' }) : []
    return run?.type === 'face' && run.url ? [run] : piece ? [{ type: 'text', text: piece }] : []
  })
}

/** Where a folded text ends: never within an emoji or a character. */
export function foldPoint(text: string): number {
  const whole = [...text.matchAll(face)].map(({ index, 0: { length } }) => [index, index + length]).find(([start, end]) => start! < FOLD && end! > FOLD)
  const letter = text.length > FOLD ? new Intl.Segmenter('zh').segment(text).containing(FOLD) : undefined
  return whole?.[1] ?? (letter && letter.index < FOLD ? letter.index + letter.segment.length : FOLD)
}
