import { isObject, listOf } from '@/common/tool/data'

/**
 * An answer as the app reads it, however the server writes it. What is null is left out, so that what stands in for it
 * does; rows, too. Numbers are text, as codes and ids are compared; only 0 stays, for it often says "none".
 */
export function neat(value: unknown): unknown {
  if (typeof value === 'number')
    return value && String(value)
  if (Array.isArray(value))
    return sized(value.filter(row => row !== null).map(neat), value.length)
  if (isObject(value)) {
    for (const [name, field] of Object.entries(value)) {
      if (field === null)
        delete value[name]
      else
        value[name] = neat(field)
    }
  }
  return value
}

/** How many rows were sent, where some have gone since. */
const sizes = new WeakMap<readonly unknown[], number>()
const sizeOf = (page: readonly unknown[]) => sizes.get(page) ?? page.length

function sized<T>(page: T[], size: number): T[] {
  if (size !== page.length)
    sizes.set(page, size)
  return page
}

/** Whether more may follow this page of a list: it is as full as it was sent. */
export const isFull = (page: unknown, size = 10): boolean => sizeOf(listOf(page)) >= size

/** A page of a list with its rows as the app shows them. */
export function mapPage<T, R>(page: readonly T[] | null | undefined, show: (row: T) => R): R[] {
  const rows = listOf<T>(page)
  return sized(rows.map(row => show(row)), sizeOf(rows))
}
