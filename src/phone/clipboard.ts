import { phone, simulated } from './simulate'

export const clipboard = {
  async get(): Promise<string> {
    if (simulated)
      return phone.clipboard
    const { Clipboard } = await import('@capacitor/clipboard')
    // An empty clipboard is no failure.
    return Clipboard.read().then(({ value }) => value, () => '')
  },

  async set(text: string): Promise<void> {
    if (!simulated) {
      const { Clipboard } = await import('@capacitor/clipboard')
      return Clipboard.write({ string: text })
    }
    phone.clipboard = text
    // A person at a desk can paste it elsewhere; the played phone does not depend on it.
    void navigator.clipboard?.writeText(text).catch(() => {})
  },
}
