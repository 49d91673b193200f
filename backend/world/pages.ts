/** The rows of one page; pages count from 1. */
export function pageOf<T>(rows: T[], { page, num }: { page?: string, num?: string }): T[] {
  const size = Number(num) || 10
  const start = (Math.max(Number(page) || 1, 1) - 1) * size
  return rows.slice(start, start + size)
}
