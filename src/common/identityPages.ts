import { pages } from '@/phone/pages'
import { $config } from '@/settings'

/** Where people say who they are. Both open above the page on which that was asked for, and lead back to it. */
export const PROFILE = '/pages/subPack/util/account/personalInfo'
export const REAL_NAME = '/pages/subPack/user/coach/realName'

const isAt = (address: string) => `/${pages.top?.route}` === address

/** Also below another page. Nothing opens it again by itself: an empty copy would cover the form that somebody fills in. */
export const isOpen = (address: string) => pages.stack.some(({ route }) => `/${route}` === address)

/** Whoever asks for such a page gets back to the one that is open. */
async function comeTo(address: string, open: 'open' | 'redirect' = 'open'): Promise<void> {
  if (!isOpen(address))
    return void await pages[open](address)
  while (!isAt(address) && await pages.back());
}

export const completeProfile = () => comeTo(PROFILE)

/** `open` tells whether it takes the place of the page that has asked for it. */
export const proveName = (open?: 'open' | 'redirect') => comeTo(REAL_NAME, open)

/** Past such a page: back to what it lies above, or home from a tab. */
export async function passBy(page: { close: () => Promise<unknown> }): Promise<void> {
  const [below, ...above] = pages.stack
  await (below?.style.tab && above.length === 1 ? pages.switchTab($config.router.redirectPage) : page.close())
}
