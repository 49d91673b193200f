import type { Content } from './world/content/content'
import { deliver } from './delivery'
import { later } from './later'
import { circleOf } from './world/circles/circles'
import { contents, titleOf } from './world/content/contents'
import { naming } from './world/content/naming'
import { personOf } from './world/people/people'
import { onReset, table } from './world/table'

/** A circle publishes its own content again, one thing after each interval. */
interface Cycle {
  circle: string
  hours: number
  /** Ids of what takes part. */
  chosen: string[]
  /** When the next one comes. */
  due: number
  /** When that was published which came last. */
  last: number
}

const cycles = table<Cycle>(() => [])
const cycleOf = (circle: string) => cycles.find(cycle => cycle.circle === circle)

const HOUR = 3_600_000
const LONGEST_TIMER = 2 ** 31 - 1
const timers = new Map<string, NodeJS.Timeout>()
onReset(() => {
  timers.forEach(clearTimeout)
  timers.clear()
})

export const intervalOf = (circle: string) => cycleOf(circle)?.hours

/** The circle's content that takes part, as it will come, or the rest, the newest first. */
export function contentOf(circle: string, taking: boolean): Content[] {
  const chosen = cycleOf(circle)?.chosen ?? []
  const found = contents.filter(({ id, room_id }) => room_id === circle && chosen.includes(id) === taking)
  return found.sort((a, b) => taking ? a.at - b.at : b.at - a.at)
}

export function setCycle(circle: string, hours: number, change: (chosen: string[]) => string[]) {
  let cycle = cycleOf(circle)
  if (!cycle) {
    cycle = { circle, hours: 0, chosen: [], due: 0, last: 0 }
    cycles.push(cycle)
  }
  if (hours !== cycle.hours || !cycle.chosen.length)
    cycle.due = Date.now() + hours * HOUR
  Object.assign(cycle, { hours, chosen: change(cycle.chosen) })
  wait(cycle)
}

function wait(cycle: Cycle) {
  clearTimeout(timers.get(cycle.circle))
  if (!circleOf(cycle.circle))
    return
  timers.set(cycle.circle, later(() => {
    if (Date.now() >= cycle.due) {
      publishNext(cycle)
      cycle.due = Date.now() + cycle.hours * HOUR
    }
    wait(cycle)
  }, Math.min(cycle.due - Date.now(), LONGEST_TIMER)))
}

function publishNext(cycle: Cycle) {
  const content = contentOf(cycle.circle, true)
  const next = content.find(({ at }) => at > cycle.last) ?? content[0]
  if (!next)
    return
  cycle.last = next.at
  deliver('room', personOf(next.user_id)!, cycle.circle, { ...naming(next), message: titleOf(next) })
}
