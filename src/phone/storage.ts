/** What a full or forbidden store has refused, by its key: it lives as long as the app. */
const refused = new Map<string, string>()

/** Small values that outlive the app. What is absent or unreadable reads as ''. */
export const storage = {
  get<T = unknown>(key: string): T | '' {
    try {
      return JSON.parse(refused.get(key) ?? localStorage.getItem(key) ?? '""') ?? ''
    }
    catch {
      return ''
    }
  },

  /** Tells whether the value outlives the app. */
  set(key: string, value: unknown): boolean {
    const text = JSON.stringify(value ?? '')
    try {
      localStorage.setItem(key, text)
      refused.delete(key)
      return true
    }
    catch (error) {
      console.error(`"${key}" could not be stored`, error)
      refused.set(key, text)
      return false
    }
  },

  remove(key: string) {
    refused.delete(key)
    try {
      localStorage.removeItem(key)
    }
    catch {}
  },

  /** Of what is stored under keys that begin like this. */
  keys(start: string): string[] {
    let stored: string[] = []
    try {
      stored = Object.keys(localStorage)
    }
    catch {}
    return [...new Set([...stored, ...refused.keys()])].filter(key => key.startsWith(start))
  },
}
