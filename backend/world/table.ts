const refills: (() => void)[] = []

/** A list of the world. `reset` fills it with its seed again; the list itself stays the same. */
export function table<T>(seed: () => T[]): T[] {
  const rows: T[] = seed()
  onReset(() => rows.splice(0, rows.length, ...seed()))
  return rows
}

export function onReset(start: () => void) {
  refills.push(start)
}

export function reset() {
  refills.forEach(refill => refill())
}

/** The last number of each table. */
let last = new WeakMap<object, number>()
onReset(() => last = new WeakMap())

/** A number for a new row, as text; one that somebody had before is not given again. `waiting` are rows to come. */
export function nextId(rows: { id: string }[], waiting: { id: string }[] = []) {
  const next = Math.max(last.get(rows) ?? 0, ...[...rows, ...waiting].map(row => Number(row.id))) + 1
  last.set(rows, next)
  return String(next)
}
