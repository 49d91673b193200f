const moment = Symbol('as of')

/** Dates a record and all within it: it says how things stood at this time. Copies know it as well. */
export function dated<T>(record: T, time: number): T {
  if (typeof record === 'object' && record !== null) {
    Object.values(record).forEach(inner => dated(inner, time))
    if (!Array.isArray(record))
      Object.assign(record, { [moment]: time })
  }
  return record
}

/** An answer of the server dates from when it was asked for; what this phone says by itself is of now. */
export const asOf = (record: object): number => (record as { [moment]?: number })[moment] ?? performance.now()
