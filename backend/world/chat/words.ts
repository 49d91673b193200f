/*
 * Deals vocabulary rounds out of a fixed list by moving one shared counter, and keeps the scores
 * reached in rooms.
 */
import type { PracticeWord } from '../../../contract'
import { onReset, table } from '../table'

const words = [
  ['badminton', '羽毛球'],
  ['teammate', '队友'],
  ['referee', '裁判'],
  ['warm-up', '热身'],
  ['stretch', '拉伸'],
  ['trail', '山径'],
  ['summit', '山顶'],
  ['campfire', '篝火'],
  ['helmet', '头盔'],
  ['marathon', '马拉松'],
  ['pace', '配速'],
  ['endurance', '耐力'],
  ['whistle', '哨子'],
  ['scoreboard', '记分牌'],
  ['paddle', '船桨'],
  ['tide', '潮汐'],
  ['goalkeeper', '守门员'],
  ['backpack', '背包'],
  ['balance', '平衡'],
  ['champion', '冠军'],
] as const
const SIZE = 10

/** What people have reached in the rooms of circles. */
const scores = table<{ user_id: string, room_id: string, score: number }>(() => [])
export const keepScore = (reached: typeof scores[number]) => void scores.push(reached)

let begins = 0
onReset(() => begins = 0)

/** The next ten words, each with three wrong meanings; the right one stands anywhere. */
export function practice(): PracticeWord[] {
  const at = (index: number) => words[index % words.length]!
  const first = begins
  begins += SIZE
  // The steps 3, 7 and 12 stay clear of each other and of 0 modulo the 20 words, so no option
  // repeats. With first 0 and index 1, the wrong ones come from 4, 8 and 13, and position 3 puts
  // the right one last.
  return Array.from({ length: SIZE }, (_, index) => {
    const [word, meaning] = at(first + index)
    const options: string[] = [3, 7, 12].map(step => at(first + index + step)[1])
    options.splice((first + index * 3) % 4, 0, meaning)
    return { word, meaning, options }
  })
}
