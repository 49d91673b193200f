/*
 * Brings the chosen moment into the span first, then builds the wheels from the year down. Each
 * wheel depends on the values settled before it, so the order of `units` matters.
 */
import type { PickOption } from './pick'
import { padLeftZero } from '@/common/tool/dates'

const units = [['年', 1, 9999], ['月', 1, 12], ['日', 1, 31], ['时', 0, 23], ['分', 0, 59]] as const

const partsOf = (date: Date) => [date.getFullYear(), date.getMonth() + 1, date.getDate(), date.getHours(), date.getMinutes()]

/**
 * Padding makes the texts compare like the moments themselves; a part that is missing or no number
 * counts as 0.
 */
const written = (parts: (string | number)[]) => parts.map(part => padLeftZero(Number(part) || 0)).join()

/** A wheel for each unit from the year on, reaching only as far as those before it allow, and the nearest possible moment. */
export function momentWheels(from: Date, to: Date, chosen: string[], wheels: number): { columns: PickOption[][], values: string[] } {
  const earliest = partsOf(from)
  const latest = partsOf(to > from ? to : from)
  const wanted = written(chosen) < written(earliest) ? earliest : written(chosen) > written(latest) ? latest : chosen
  const moment: number[] = []
  const columns = units.slice(0, wheels).map(([unit, lowest, highest], at) => {
    // With nothing before it, the year stands at both edges, so it is bounded by both.
    const isEdge = (edge: number[]) => moment.every((value, before) => value === edge[before])
    const low = isEdge(earliest) ? earliest[at]! : lowest
    // Day 0 of the following month is the last of this one: 2028 and 2 give 29.
    const end = unit === '日' ? new Date(moment[0]!, moment[1]!, 0).getDate() : highest
    const high = isEdge(latest) ? latest[at]! : end
    moment.push(Math.min(Math.max(Number(wanted[at]) || 0, low), high))
    return Array.from({ length: high - low + 1 }, (_, index) => ({ text: `${low + index}${unit}`, value: padLeftZero(low + index) }))
  })
  return { columns, values: moment.map(padLeftZero) }
}
