import { pageTable } from '@/pageTable'
import { pageUrl, readAddress } from '@/phone/address'
import { openUrl } from '@/phone/outside'
import { pages } from '@/phone/pages'
import { toast } from '@/phone/ui'

/**
 * Follows a link that the server gave: a page of the app, with or without its leading slash, or a web address, which
 * the browser takes. Anything else is refused, and the person is told. Without a link nothing happens.
 */
export async function openPath(link?: string | null): Promise<boolean> {
  const address = link?.trim()
  if (!address)
    return false
  if (/^https?:\/\//i.test(address)) {
    openUrl(address)
    return true
  }
  const { route, query } = readAddress(address)
  if (!Object.hasOwn(pageTable, route)) {
    toast('暂时无法打开该内容')
    return false
  }
  // A tab that is open already takes new values only when it is relaunched.
  return pageTable[route]!.tab && Object.keys(query).length
    ? pages.relaunch(pageUrl(route, query))
    : pages.open(pageUrl(route, query))
}
