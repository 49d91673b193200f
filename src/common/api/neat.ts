import { toRaw } from 'vue'
import { isObject, listOf } from '@/common/tool/data'

/**
 * An answer as the app reads it, however the server writes it. What is null is left out, so that what stands in for it
 * does; rows, too. Numbers are text, as codes and ids are compared; only 0 stays, for it often says "none".
 */
export function neat(value: unknown): unknown {
  if (typeof value === 'number')
    return value && String(value)
  if (Array.isArray(value))
    return from(value, value.filter(row => row !== null).map(neat))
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

/** Lists as they were sent, where rows have gone since. */
const originals = new WeakMap<readonly unknown[], readonly unknown[]>()
const asSent = (list: readonly unknown[]) => originals.get(list) ?? list

function from<T>(sent: readonly unknown[], list: T[]): T[] {
  if (sent.length !== list.length)
    originals.set(list, sent)
  return list
}

/** Where a record stands in its list for the server, which counts what has gone as well. */
export const placeOf = (list: readonly object[], record: object): number => asSent(toRaw(list)).indexOf(toRaw(record))

/** Whether more may follow this page of a list: it is as full as it was sent. */
export const isFull = (page: unknown, size = 10): boolean => asSent(listOf(page)).length >= size

/** A page of a list with its rows as the app shows them. */
export function mapPage<T, R>(page: readonly T[] | null | undefined, show: (row: T) => R): R[] {
  const rows = listOf<T>(page)
  return from(asSent(rows), rows.map(row => show(row)))
}
