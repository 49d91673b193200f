const refills: (() => void)[] = []

/** A list of the world. `reset` fills it with its seed again; the list itself stays the same. */
export function table<T>(seed: () => T[]): T[] {
  const rows: T[] = []
  const fill = () => {
    rows.splice(0, rows.length, ...seed())
    lastIds.set(rows, highestId(rows))
  }
  fill()
  onReset(fill)
  return rows
}

/** The highest number that each table has given. */
const lastIds = new WeakMap<object, number>()
const highestId = (rows: unknown[]) => Math.max(0, ...rows.map(row => Number((row as { id?: unknown }).id) || 0))

export function onReset(start: () => void) {
  refills.push(start)
}

export function reset() {
  refills.forEach(refill => refill())
}

/** A number for a new row, as text. Nobody gets that of a row that is gone: what was said there would be theirs. */
export function nextId(rows: { id: string }[]) {
  const id = Math.max(lastIds.get(rows) ?? 0, highestId(rows)) + 1
  lastIds.set(rows, id)
  return String(id)
}
