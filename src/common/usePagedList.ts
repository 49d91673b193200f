import { getCurrentScope, onScopeDispose, reactive } from 'vue'
import { isFull } from '@/common/api/neat'
import { askLater } from '@/common/api/offline'
import { failToast } from '@/common/feedback'
import { listOf } from '@/common/tool/data'
import { network } from '@/phone/network'
import { onSignIn } from '@/phone/page'

/**
 * One page of rows. A bare list is the last page when it is short. A record tells by `more`, or by `count`, the number
 * of pages; without either there is just this page.
 */
export type RowsPage<T> = T[] | { list?: T[] | null, count?: number | string, more?: boolean }

export interface PagedList<T> {
  /** The page of the list may change them in place. */
  rows: T[]
  state: 'idle' | 'loading' | 'failed' | 'ended'
  /** Why the last page failed, as the client rejects. */
  reason?: unknown
  /** The page that was asked for last, 0 at first. */
  page: number
  /** The first page has come: a list without rows is empty, not just young. */
  loaded: boolean
  /** Asks for the following page or, after a failure, for the failed one. Resolves once no page is on its way. */
  next: () => Promise<void>
  /** Begins again at page 1. The rows stay until the new ones come. */
  reload: () => Promise<void>
  /** Fetches all that is shown anew, in one go: whoever reads stays where they are. */
  renew: () => Promise<void>
  /** As `reload`, for other contents, such as another tab: the rows go at once. */
  restart: () => Promise<void>
  /** For rows that the server has dropped as well. */
  remove: (gone: (row: T) => boolean) => void
  /** For a row that has left the server's list, such as one filter's, and stays on show. The list needs a `key`. */
  detach: () => void
}

interface Options<T> {
  /** By what a row is known, where rows come and go: none is shown twice. */
  key?: (row: T) => unknown
  /** A bare list with fewer rows is the last page. */
  size?: number
  /** Milliseconds in which a newer request takes the place of this one. */
  wait?: number
  /** Told to the user when a page fails and the server gives no words of its own. */
  failure?: string
}

/**
 * Any list that grows page by page. An answer that comes after a newer request is dropped; a failed page comes by itself
 * once the server answers or the phone is connected again, and what a guest saw comes again for whoever has signed in.
 */
export function usePagedList<T>(load: (page: number) => RowsPage<T> | Promise<RowsPage<T>>, { key, size = 10, wait = 0, failure }: Options<T> = {}): PagedList<T> {
  const list = reactive({ rows: [], state: 'idle', page: 0, loaded: false, next, reload, renew, restart, remove, detach }) as PagedList<T>
  /** The page down to which rows are there. */
  let shown = 1
  let detached = 0
  let turn = 0
  let latest = Promise.resolve()

  const ask = (page: number, last = page, isTold = true) => latest = run(page, last, ++turn, isTold)

  async function run(first: number, last: number, mine: number, isTold: boolean): Promise<void> {
    const isNew = first === 1 && !detached
    list.page = first
    list.state = 'loading'
    try {
      if (wait)
        await new Promise(resolve => setTimeout(resolve, wait))
      if (mine !== turn)
        return latest
      const fresh: T[] = []
      let more = true
      let page = first
      for (; more && page <= last; page++) {
        const given = load(page)
        // What is here already is shown at once.
        const answer = (given instanceof Promise ? await given : given) || []
        if (mine !== turn)
          return latest
        fresh.push(...rowsOf(answer))
        more = hasMore(answer, page, size)
      }
      const rows = isNew ? fresh : [...list.rows, ...fresh]
      shown = page - 1
      Object.assign(list, { rows: distinct(rows), page: shown, loaded: true, state: more ? 'idle' : 'ended' })
    }
    catch (reason) {
      if (mine !== turn)
        return latest
      Object.assign(list, { state: 'failed', reason })
      if (reason instanceof Error)
        console.error(reason)
      if (failure && isTold)
        failToast(reason, failure)
      // Once: a page may be made of several answers, and the good ones would go on waking it.
      if (isTold)
        askLater(reason, () => mine === turn && ask(first, last, false))
    }
  }

  function distinct(rows: T[]) {
    const known = new Set<unknown>()
    return key ? rows.filter(row => !known.has(key(row)) && known.add(key(row))) : rows
  }

  async function next() {
    if (list.state === 'idle')
      await ask(list.page + 1)
    else if (list.state === 'failed')
      await ask(list.page)
    else
      await latest
  }

  function reload() {
    return begin(1)
  }

  /** Nobody has asked for it: after a step that went well its failure would read as that of the step. */
  function renew() {
    return begin(shown, !list.rows.length)
  }

  function begin(last: number, isTold?: boolean) {
    detached = 0
    return ask(1, last, isTold)
  }

  function restart() {
    list.rows = []
    list.loaded = false
    shown = 1
    return begin(1)
  }

  function remove(gone: (row: T) => boolean) {
    const left = list.rows.filter(row => !gone(row))
    if (left.length === list.rows.length)
      return
    list.rows = left
    // What is on its way may have been counted before, and bring them back.
    if (list.state === 'loading' && list.page === 1)
      void renew()
    else
      moveUp()
  }

  function detach() {
    detached++
    moveUp()
  }

  /** The next page is the one with the first row that is not here yet. */
  function moveUp() {
    const page = Math.floor((list.rows.length - detached) / size)
    if (list.state === 'idle')
      list.page = page
    else if (list.state === 'loading' && list.page > 1)
      void ask(page + 1)
  }

  onSignIn(isNew => isNew ? list.page && renew() : list.state === 'failed' && next())
  if (getCurrentScope()) {
    const stop = network.onChange(({ isConnected }) => {
      if (isConnected && list.state === 'failed')
        void next()
    })
    onScopeDispose(() => {
      stop()
      turn++
      latest = Promise.resolve()
    })
  }
  return list
}

/** Looks for one row in a list on the server, page by page. */
export async function findRow<T>(load: (page: number) => Promise<RowsPage<T>>, isMeant: (row: T) => boolean): Promise<T | undefined> {
  for (let page = 1, more = true; more; page++) {
    const answer = await load(page) || []
    const found = rowsOf(answer).find(isMeant)
    if (found)
      return found
    more = hasMore(answer, page, 10)
  }
}

const rowsOf = <T>(answer: RowsPage<T>): T[] => listOf(Array.isArray(answer) ? answer : answer.list)

function hasMore(answer: RowsPage<unknown>, page: number, size: number) {
  return Array.isArray(answer) ? isFull(answer, size) : answer.more ?? page < Number(answer.count ?? 1)
}
