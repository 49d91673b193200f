import type { ChatMessage } from './message'

// The messages of a conversation, newest first. Lists are never changed in place, messages are.

/** The server numbers its messages in the order in which it took them. */
const number = ({ id }: { id: string }) => /^\d+$/.test(id) ? Number(id) : undefined

const isNumbered = (message: ChatMessage) => number(message) !== undefined

/** The message with this id. Among numbers nobody looks further back than it can be. */
export function findMessage(list: readonly ChatMessage[], wanted: unknown): ChatMessage | undefined {
  const id = String(wanted ?? '')
  const own = number({ id }) ?? 0
  for (const message of list) {
    if (id && message.id === id)
      return message
    if ((number(message) ?? own) < own)
      return
  }
}

/** Puts a message where its number belongs; without one, or when the others have none, it is the newest. */
export function place(list: readonly ChatMessage[], message: ChatMessage): ChatMessage[] {
  const others = list.includes(message) ? list.filter(other => other !== message) : list
  const own = number(message) ?? Number.POSITIVE_INFINITY
  const older = others.findIndex(other => (number(other) ?? Number.POSITIVE_INFINITY) < own)
  const at = others.slice(0, older < 0 ? undefined : older).findLastIndex(other => (number(other) ?? 0) > own) + 1
  // The quickest way to a new list of thousands.
  return others.slice(0, at).concat([message], at ? others.slice(at) : others)
}

/** A message has got its number: it moves only when it stands among the wrong ones. */
export function settle(list: readonly ChatMessage[], message: ChatMessage): readonly ChatMessage[] {
  const own = number(message)
  const at = list.indexOf(message)
  if (own === undefined || at < 0)
    return list
  const newer = list.slice(0, at).findLast(isNumbered)
  const older = list.slice(at + 1).find(isNumbered)
  return (!newer || number(newer)! > own) && (!older || number(older)! < own) ? list : place(list, message)
}

/**
 * Adds an older page. `page` holds the very messages of the list where both know them: those stay, but for the user's own
 * that got their numbers from this page. New ones may belong among the others, where a frame was lost.
 */
export function addOlder(list: readonly ChatMessage[], page: readonly ChatMessage[]): readonly ChatMessage[] {
  const known = new Set(list)
  const settled = page.filter(message => known.has(message)).reduce(settle, list)
  const last = settled.findLast(isNumbered)
  const isBetween = (message: ChatMessage) => !!last && isNumbered(message) && number(message)! > number(last)!
  const fresh = page.filter(message => !known.has(message))
  return [...fresh.filter(isBetween).reduce(place, settled), ...fresh.filter(message => !isBetween(message))]
}

/** Puts in what the server never got, where it was written. What belongs further back than the list waits for its page. */
export function addUnsent(list: readonly ChatMessage[], unsent: readonly ChatMessage[], complete: boolean): readonly ChatMessage[] {
  return unsent.filter(message => !list.includes(message)).reduce((list, message) => {
    const before = list.findIndex(({ send_time }) => send_time <= message.send_time)
    return before < 0 && !complete ? list : list.toSpliced(before < 0 ? list.length : before, 0, message)
  }, list)
}

/**
 * Brings the newest page up to date. `page` holds the very messages of the list where both know them; `before` are the
 * numbers that the list held when the page was asked for. Older messages stay when the page reaches them; otherwise
 * something is missing between, and paging starts again behind the page.
 */
export function renew(list: readonly ChatMessage[], page: readonly ChatMessage[], before: ReadonlySet<string>): { list: readonly ChatMessage[], joined: boolean } {
  const fresh = new Set(page)
  const last = list.findLastIndex(message => fresh.has(message))
  const older = last < 0 ? [] : list.slice(last + 1).filter(({ id }) => id)
  let next: readonly ChatMessage[] = [...page, ...older]
  for (const message of list.filter(message => !fresh.has(message)).reverse()) {
    // What came meanwhile the page cannot know, and what the server never got it will never know.
    if (message.id)
      next = before.has(message.id) ? next : place(next, message)
    else
      next = above(next, message, list)
  }
  return { list: next, joined: last >= 0 }
}

/** Where a message without a number stood: on top of the same neighbour. */
function above(next: readonly ChatMessage[], message: ChatMessage, list: readonly ChatMessage[]) {
  const at = list.slice(list.indexOf(message) + 1).map(other => next.indexOf(other)).find(index => index >= 0) ?? 0
  return [...next.slice(0, at), message, ...next.slice(at)]
}
