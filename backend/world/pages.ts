/** The rows of one page; pages count from 1. */
export function pageOf<T>(rows: T[], { page, num }: { page?: string, num?: string }): T[] {
  const size = Number(num) || 10
  const start = (Math.max(Number(page) || 1, 1) - 1) * size
  return rows.slice(start, start + size)
}

/** One page of a list, and how many there are. */
export function countedPage<T, R = T>(rows: T[], paging: { page?: string, num?: string }, show: (row: T) => R = row => row as never) {
  return { list: pageOf(rows, paging).map(show), count: Math.ceil(rows.length / (Number(paging.num) || 10)) }
}
