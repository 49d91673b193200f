import type { Choice } from '@contract'
import { sameId } from '@/common/tool/data'

/** Two ids of a list of choices; empty ones stand for no limit. */
export type Range = [from: string, to: string]

/** What can end a range that begins at this place: everything after "all", the last one only with itself, else what lies above. */
export function endsFor(choices: Choice[], start: number): Choice[] {
  return choices.slice(start === 0 || start === choices.length - 1 ? start : start + 1)
}

/** The places of a range in the two columns. */
export function placesOf(choices: Choice[], [from, to]: Range): [number, number] {
  const place = (list: Choice[], id: string) => Math.max(0, list.findIndex(choice => sameId(choice.id, id)))
  const start = place(choices, from)
  return [start, place(endsFor(choices, start), to)]
}

export function rangeAt(choices: Choice[], [start, end]: [number, number]): Range {
  return [String(choices[start]?.id ?? ''), String(endsFor(choices, start)[end]?.id ?? '')]
}

export function rangeText(choices: Choice[], range: Range) {
  const [start, end] = placesOf(choices, range)
  return start === 0 ? choices[0]?.type ?? '' : `${choices[start]!.type} - ${endsFor(choices, start)[end]!.type}`
}

/** As the shared filter holds it: both ids or none. */
export const joinRange = ([from, to]: Range) => from && to ? `${from},${to}` : ''
export const splitRange = (text = ''): Range => [text.split(',')[0] ?? '', text.split(',')[1] ?? '']
