const refills: (() => void)[] = []

/** A list of the world. `reset` fills it with its seed again; the list itself stays the same. */
export function table<T>(seed: () => T[]): T[] {
  const rows: T[] = seed()
  refills.push(() => rows.splice(0, rows.length, ...seed()))
  return rows
}

export function reset() {
  refills.forEach(refill => refill())
}
