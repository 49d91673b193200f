import type { Run } from './markup'
import { runLabel } from './markup'

/** What people take for one character, however many make it up. */
const segmenter = new Intl.Segmenter('zh')

/** The beginning of a text of runs: an emoji counts as one character, and nothing but words is ever divided. */
export function cutRuns(runs: Run[], limit: number): { runs: Run[], whole: boolean } {
  let left = limit
  const kept: Run[] = []
  for (const run of runs) {
    const letters = run.type === 'face' ? [run.alt] : Array.from(segmenter.segment(runLabel(run)), ({ segment }) => segment)
    if (letters.length > left) {
      const text = run.type === 'text' ? letters.slice(0, left).join('') : ''
      return { runs: [...kept, { type: 'text', text: `${text}...` }], whole: false }
    }
    kept.push(run)
    left -= letters.length
  }
  return { runs, whole: true }
}
