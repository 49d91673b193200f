import { phone, simulated } from './simulate'

const plugin = async () => (await import('@capacitor/clipboard')).Clipboard

export const clipboard = {
  async get(): Promise<string> {
    if (simulated)
      return phone.clipboard
    // An empty clipboard is no failure.
    return plugin().then(async clipboard => (await clipboard.read()).value).catch(() => '')
  },

  async set(text: string): Promise<void> {
    if (!simulated)
      return (await plugin()).write({ string: text })
    phone.clipboard = text
    // A person at a desk can paste it elsewhere; the played phone does not depend on it.
    void navigator.clipboard?.writeText(text).catch(() => {})
  },
}
