import { createAvatar } from '@dicebear/core'
import * as notionists from '@dicebear/notionists'

const pastels = ['e3e8ff', 'dff5f1', 'ffe9d6', 'ffe4ec', 'efe6ff', 'fff3cf']

/** A drawn person: the same one for the same seed. */
export function drawFace(seed: string) {
  const number = [...seed].reduce((sum, letter) => sum + letter.codePointAt(0)!, 0)
  return createAvatar(notionists, { seed, size: 240, backgroundColor: [pastels[number % pastels.length]!] }).toString()
}

/** Somebody who smiles, without a ground, to stand in another picture. */
export function person(seed: string, x: number, y: number, size: number) {
  return createAvatar(notionists, { seed, size, lips: ['variant03'], eyes: ['variant05'], brows: ['variant13'] }).toString().replace('<svg ', `<svg x="${x}" y="${y}" `)
}
