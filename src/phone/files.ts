import { download } from './http'
import { openUrl } from './outside'
import { phone, simulated } from './simulate'

const shelf = () => caches.open('files')

/** Files that stay on the phone after they were fetched. The phone app leaves both to the phone's own browser and viewers. */
export const files = {
  /** Says where the copy lies. */
  async save(url: string): Promise<string> {
    if (simulated) {
      const { blob } = await download({ url })
      await (await shelf()).put(url, new Response(blob))
    }
    return url
  },

  /** Rejects when the copy is gone. */
  async open(path: string): Promise<void> {
    if (!simulated)
      return openUrl(path)
    const copy = await (await shelf()).match(path)
    if (!copy)
      throw new Error(`open:fail ${path} is gone`)
    phone.opened.push(path)
    if (!phone.quiet)
      window.open(URL.createObjectURL(await copy.blob()), '_blank', 'noopener')
  },
}
