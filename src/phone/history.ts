import { app } from './app'
import { pages } from './pages'

/**
 * The browser's back button takes the road of the phone's back key: one extra history entry catches it.
 * `isAsked`: a new address was typed or pasted over the old one.
 */
export function followHistory(isBack: () => Promise<unknown>, isAsked: () => Promise<unknown>) {
  const trap = () => history.pushState({ top: true }, '', location.href)
  history.replaceState({ floor: true }, '', location.href)
  trap()
  addEventListener('popstate', async ({ state }) => {
    // Who has left the app may leave the site.
    if (app.closed)
      return history.back()
    // The new entry also cuts off what lies ahead: the forward button would look like another way back.
    if (state)
      trap()
    else
      history.replaceState({ top: true }, '', location.href)
    await (state ? isBack() : isAsked())
    // Where that was refused, the address is still another page's.
    showAddress()
  })
}

/** The hash names the top page, so that a reload or a shared link opens it; under a dialog, the page that asked. */
export function showAddress() {
  const page = pages.stack.findLast(({ style }) => !style.overlay)
  if (page)
    history.replaceState(history.state, '', `#${page.url}`)
}

export const hashAddress = () => location.hash.startsWith('#/pages/') ? location.hash.slice(1) : ''
