import { pages } from './pages'

/**
 * The browser's back button takes the road of the phone's back key: one extra history entry catches it.
 * The hash names the top page, so that a reload or a shared link opens it.
 */
export function followHistory(isBack: () => Promise<unknown>) {
  const trap = () => history.pushState({ top: true }, '', location.href)
  history.replaceState({ floor: true }, '', location.href)
  trap()
  addEventListener('popstate', ({ state }) => {
    if (state) {
      if (state.floor)
        trap()
      void isBack()
    }
    else {
      // A new address was typed or pasted over the old one.
      const asked = hashAddress()
      history.replaceState({ top: true }, '', location.href)
      if (asked)
        void pages.open(asked)
    }
  })
}

export function showAddress(url: string) {
  history.replaceState(history.state, '', `#${url}`)
}

export const hashAddress = () => location.hash.startsWith('#/pages/') ? location.hash.slice(1) : ''
