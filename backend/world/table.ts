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

/** A number for a new row, as text. */
export function nextId(rows: { id: string }[]) {
  return String(Math.max(0, ...rows.map(row => Number(row.id))) + 1)
}
