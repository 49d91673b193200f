/*
 * Keeps listeners per name, and ask calls them at once in the order they were added; a wish
 * without a listener is dropped, not stored.
 */
import type { ConversationContext, PageWishes } from '../conversation'

/** Wishes between the parts of one page. */
export function createWishes(): Pick<ConversationContext, 'on' | 'ask'> {
  const listeners = new Map<string, ((wish: never) => void)[]>()
  return {
    on(name, listener) {
      listeners.set(name, [...listeners.get(name) ?? [], listener])
    },
    ask(name: keyof PageWishes, ...[wish]: unknown[]) {
      listeners.get(name)?.forEach(listener => listener(wish as never))
    },
  }
}
