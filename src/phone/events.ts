import { onScopeDispose } from 'vue'

// Each event carries what its sender and its listeners agree on.

export type Listener = (...args: any[]) => void

/** A synchronous bus: `emit` returns when every listener has run. */
export function createEvents() {
  const listeners = new Map<string, { fn: Listener, once: boolean }[]>()

  function add(name: string, fn: Listener, once: boolean) {
    listeners.set(name, [...listeners.get(name) ?? [], { fn, once }])
  }

  function off(name: string, fn?: Listener) {
    const left = fn ? (listeners.get(name) ?? []).filter(entry => entry.fn !== fn) : []
    if (left.length)
      listeners.set(name, left)
    else
      listeners.delete(name)
  }

  function emit(name: string, ...args: unknown[]) {
    // The list is never changed in place: who joins now hears the next event, who left hears this one no more.
    for (const entry of listeners.get(name) ?? []) {
      const current = listeners.get(name) ?? []
      if (!current.includes(entry))
        continue
      if (entry.once)
        listeners.set(name, current.filter(other => other !== entry))
      try {
        entry.fn(...args)
      }
      catch (error) {
        console.error(`Listener of "${name}" failed`, error)
      }
    }
  }

  return {
    on: (name: string, fn: Listener) => add(name, fn, false),
    once: (name: string, fn: Listener) => add(name, fn, true),
    off,
    emit,
  }
}

export const events = createEvents()

/** Listens as long as the component lives. */
export function useEvent(name: string, fn: Listener) {
  events.on(name, fn)
  onScopeDispose(() => events.off(name, fn))
}
