import { onScopeDispose } from 'vue'

/** Event names and what each carries. The app adds its own: `declare module '@/phone/events' { interface AppEvents { … } }`. */
export interface AppEvents {}

/** A synchronous bus: `emit` returns when every listener has run. */
export function createEvents<Events extends { [Name in keyof Events]: unknown[] }>() {
  type Name = keyof Events
  type Listener<N extends Name = Name> = (...args: Events[N]) => void
  const listeners = new Map<Name, { fn: Listener, once: boolean }[]>()

  function add(name: Name, fn: Listener, once: boolean) {
    listeners.set(name, [...listeners.get(name) ?? [], { fn, once }])
  }

  function off<N extends Name>(name: N, fn?: Listener<N>) {
    const left = fn ? (listeners.get(name) ?? []).filter(entry => entry.fn !== fn) : []
    if (left.length)
      listeners.set(name, left)
    else
      listeners.delete(name)
  }

  function emit<N extends Name>(name: N, ...args: Events[N]) {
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
        console.error(`Listener of "${String(name)}" failed`, error)
      }
    }
  }

  return {
    on: <N extends Name>(name: N, fn: Listener<N>) => add(name, fn as Listener, false),
    once: <N extends Name>(name: N, fn: Listener<N>) => add(name, fn as Listener, true),
    off,
    emit,
    /** Whether anybody listens. */
    isHeard: (name: Name) => listeners.has(name),
  }
}

export const events = createEvents<AppEvents>()

/** Listens as long as the component lives. */
export function useEvent<N extends keyof AppEvents>(name: N, fn: (...args: AppEvents[N]) => void) {
  events.on(name, fn)
  onScopeDispose(() => events.off(name, fn))
}
