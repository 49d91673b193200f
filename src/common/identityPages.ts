import { pages } from '@/phone/pages'
import { $config } from '@/settings'

/** Where people say who they are. Both open above the page on which that was asked for, and lead back to it. */
export const PROFILE = '/pages/subPack/util/account/personalInfo'
export const REAL_NAME = '/pages/subPack/user/coach/realName'

const isAt = (address: string) => `/${pages.top?.route}` === address

/** Also below another page. Nothing opens it again by itself: an empty copy would cover the form that somebody fills in. */
export const isOpen = (address: string) => pages.stack.some(({ route }) => `/${route}` === address)

/** Whoever asks for the profile editor gets back to the one that is open. */
export async function completeProfile(): Promise<void> {
  if (!isOpen(PROFILE))
    await pages.open(PROFILE)
  while (!isAt(PROFILE) && await pages.back());
}

/** Past such a page: back to what it lies above, or home from a tab. */
export async function passBy(page: { close: () => Promise<unknown> }): Promise<void> {
  const [below, ...above] = pages.stack
  await (below?.style.tab && above.length === 1 ? pages.switchTab($config.router.redirectPage) : page.close())
}
