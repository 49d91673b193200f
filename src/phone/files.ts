import { download } from './http'
import { openUrl } from './outside'
import { phone, simulated } from './simulate'

/** What a browser shows without running anything. Copies lie on the app's own address: a page among them could read the login. */
const harmless = /^(?:image\/(?!svg)|audio\/|video\/|application\/pdf$|text\/plain)/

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
  async open(path: string, name: string): Promise<void> {
    if (!simulated)
      return openUrl(path)
    const copy = await (await shelf()).match(path)
    if (!copy)
      throw new Error(`open:fail ${path} is gone`)
    phone.opened.push(path)
    if (!phone.quiet)
      show(await copy.blob(), name)
  },
}

function show(copy: Blob, name: string) {
  const href = URL.createObjectURL(copy)
  if (harmless.test(copy.type))
    return void window.open(href, '_blank', 'noopener')
  Object.assign(document.createElement('a'), { href, download: name }).click()
}
