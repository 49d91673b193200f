import type { Run } from './markup'
import { runLabel } from './markup'

/** The beginning of a text of runs: an emoji counts as one character, and nothing but words is ever divided. */
export function cutRuns(runs: Run[], limit: number): { runs: Run[], whole: boolean } {
  let left = limit
  const kept: Run[] = []
  for (const run of runs) {
    const letters = [...run.type === 'face' ? '☺' : runLabel(run)]
    if (letters.length > left) {
      const text = run.type === 'text' ? letters.slice(0, left).join('') : ''
      return { runs: [...kept, { type: 'text', text: `${text}...` }], whole: false }
    }
    kept.push(run)
    left -= letters.length
  }
  return { runs, whole: true }
}
