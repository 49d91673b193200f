/** Ids and codes come as text or as numbers, so they compare as text. What is absent or empty equals nothing. */
export function sameId(a: unknown, b: unknown): boolean {
  return a != null && b != null && a !== '' && String(a) === String(b)
}

export function isObject(value: unknown): value is Record<string, unknown> {
  return typeof value === 'object' && value !== null && !Array.isArray(value)
}

/** A list as it came. Servers write an empty one in many ways. */
export function listOf<T>(value: T[] | null | undefined): T[]
export function listOf<T>(value: unknown): T[]
export function listOf(value: unknown): unknown[] {
  return Array.isArray(value) ? value : []
}

/** The record that a JSON text holds, if it holds one. */
export function parseRecord(text: string): Record<string, unknown> | undefined {
  try {
    const value: unknown = JSON.parse(text)
    return isObject(value) ? value : undefined
  }
  catch {
    return undefined
  }
}

/** Whether the list holds the value, compared as text. */
export function IsInArray(list: readonly unknown[], value: unknown): boolean {
  return list.some(item => String(item) === String(value))
}

/** A copy of lists and plain records to any depth; files, dates and the like stay the same object. */
export function deepCopy<T>(value: T): T {
  if (Array.isArray(value))
    return value.map(deepCopy) as T
  if (isObject(value) && [Object.prototype, null].includes(Object.getPrototypeOf(value)))
    return Object.fromEntries(Object.entries(value).map(([key, item]) => [key, deepCopy(item)])) as T
  return value
}
