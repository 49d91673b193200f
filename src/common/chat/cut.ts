import type { Run } from './markup'
import { runLabel } from './markup'

/** What people take for one character, however many make it up. */
const segmenter = new Intl.Segmenter('zh')

/** The letters of a text, no more of them than it takes to know that there are too many. */
function firstLetters(text: string, count: number) {
  const letters: string[] = []
  for (const { segment } of segmenter.segment(text)) {
    letters.push(segment)
    if (letters.length > count)
      break
  }
  return letters
}

/** The beginning of a text of runs: an emoji counts as one character, and nothing but words is ever divided. */
export function cutRuns(runs: Run[], limit: number): { runs: Run[], whole: boolean } {
  let left = limit
  const kept: Run[] = []
  for (const run of runs) {
    const letters = run.type === 'face' ? [run.alt] : firstLetters(run.type === 'text' ? run.text : runLabel(run), left)
    if (letters.length > left) {
      const text = run.type === 'text' ? letters.slice(0, left).join('') : ''
      return { runs: [...kept, { type: 'text', text: `${text}...` }], whole: false }
    }
    kept.push(run)
    left -= letters.length
  }
  return { runs, whole: true }
}
