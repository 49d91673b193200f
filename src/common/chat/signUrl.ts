import type { ChatType } from '@contract'
import { queryPairs } from '@/common/tool/links'

let last = 0

/** Pairs a sent message with the server's echo. It is the time, moved on where two messages leave in one millisecond. */
export function newRaiseID(): string {
  last = Math.max(Date.now(), last + 1)
  return last.toString(36)
}

/** Nothing in it is encoded; the content comes first, so that the real fields win over any that it holds. */
export function writeSignUrl({ content = '', uid, ChatId, ChatCode, raiseID = newRaiseID() }: {
  content?: string
  uid: string | number
  ChatId: string | number
  ChatCode: ChatType
  raiseID?: string
}): string {
  return `content=${content}&uid=${uid}&raiseID=${raiseID}&ChatId=${ChatId}&ChatCode=${ChatCode}`
}

export function parseSignUrl(text?: string | null): Record<string, string | undefined> {
  return queryPairs(text || '')
}

/** The mark that a message left with; nothing when the server has lost it. */
export const raiseID = ({ SignUrl }: { SignUrl?: string | null }): string | undefined => parseSignUrl(SignUrl).raiseID
