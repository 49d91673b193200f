/** Small values that outlive the app. What is absent or unreadable reads as ''. */
export const storage = {
  get<T = unknown>(key: string): T | '' {
    try {
      return JSON.parse(localStorage.getItem(key) ?? '""') ?? ''
    }
    catch {
      return ''
    }
  },

  set(key: string, value: unknown) {
    try {
      localStorage.setItem(key, JSON.stringify(value ?? ''))
    }
    catch (error) {
      // A full or forbidden store costs the value, not the page.
      console.error(`"${key}" could not be stored`, error)
    }
  },

  remove(key: string) {
    try {
      localStorage.removeItem(key)
    }
    catch {}
  },

  /** Of what is stored under keys that begin like this. */
  keys(start: string): string[] {
    try {
      return Object.keys(localStorage).filter(key => key.startsWith(start))
    }
    catch {
      return []
    }
  },
}
