import { app } from './app'
import { download } from './http'
import { phone, simulated } from './simulate'

interface Offer { url: string, version: string, sha256: string }

const plugin = () => import('@capgo/capacitor-updater')

/** Packages that take the place of the app's own files. */
export const appPackage = {
  /** Fetches a package and lays it ready. Rejects, and keeps nothing, unless its content has the SHA-256 of the offer. */
  async fetch({ url, version, sha256 }: Offer): Promise<string> {
    if (simulated) {
      if (await sha256Of((await download({ url })).blob) !== sha256)
        throw new Error('The package is not the one that was offered')
      return version
    }
    const { CapacitorUpdater: updater } = await plugin()
    const { id, checksum } = await updater.download({ url, version, checksum: sha256 })
    if (checksum === sha256)
      return id
    await updater.delete({ id })
    throw new Error('The package is not the one that was offered')
  },

  /** From the next start on the app runs from this package. */
  async install(id: string): Promise<void> {
    if (simulated)
      phone.installed.push(id)
    else
      await (await plugin()).CapacitorUpdater.next({ id })
  },

  /** Starts anew, with the package that was installed last. */
  async restart(): Promise<void> {
    app.leave()
    if (simulated)
      app.restart()
    else
      await (await plugin()).CapacitorUpdater.reload()
  },

  /** Tells the phone that this start went well; without a word it goes back to the files before. */
  async confirm(): Promise<void> {
    if (!simulated)
      await (await plugin()).CapacitorUpdater.notifyAppReady()
  },
}

async function sha256Of(content: Blob): Promise<string> {
  const digest = await crypto.subtle.digest('SHA-256', await content.arrayBuffer())
  return Array.from(new Uint8Array(digest), byte => byte.toString(16).padStart(2, '0')).join('')
}
