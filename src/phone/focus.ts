import type { Ref } from 'vue'
import { watch } from 'vue'
import { topOverlay } from './overlay'
import { pages } from './pages'
import { ui } from './ui'

// Only who goes by keys sees a frame round what has the focus.
const root = document.documentElement
addEventListener('keydown', ({ key }) => key === 'Tab' && root.toggleAttribute('data-keys', true))
addEventListener('pointerdown', () => root.removeAttribute('data-keys'), true)

/** What says which page this is. */
const TITLE = '[role="alertdialog"], h1, h2, h3, [role="tab"][aria-selected="true"]'

/** What comes to the top takes the focus; what comes there again finds it where it was. */
export function followFocus(screen: Ref<HTMLElement | null>) {
  const top = () => ui.dialogs[0] ?? ui.sheets[0] ?? topOverlay.value ?? pages.top
  const places = new WeakMap<object, Element>()
  const isTab = (view: ReturnType<typeof top>) => !!view && 'style' in view && view.style.tab

  watch(top, (next, left) => {
    const place = document.activeElement
    // Each tab has a bar of its own, in which another one was pressed.
    if (isTab(left) && isTab(next))
      places.delete(left!)
    else if (left && place && place !== document.body)
      places.set(left, place)
  }, { flush: 'sync' })

  watch(top, (next, left) => {
    // Dialogs and sheets fetch it themselves, and the very first page is read from its start.
    const layers = topOverlay.value ? '.overlay:not(.overlay-leave-active)' : '.page:not([inert], .page-leave-active)'
    const layer = Array.from(screen.value?.querySelectorAll(layers) ?? []).at(-1)
    if (next && left && layer && !ui.dialogs.length && !ui.sheets.length && !layer.contains(document.activeElement))
      focusOn(layer, places.get(next))
  }, { flush: 'post' })
}

/** Goes back to a place on a page; without one to the tab that was pressed, or to the title, as soon as that is there. */
export function focusOn(layer: Element, place?: Element | null) {
  const find = (selector: string) => Array.from(layer.querySelectorAll(selector)).filter(({ textContent, ariaLabel }) => textContent || ariaLabel)
  const begins = () => (layer.matches('.overlay') ? [layer] : [find('[aria-current="page"]').at(-1), ...find(TITLE)]).some(reach)
  if (reach(place) || begins())
    return
  find('button').some(reach)
  const waiting = document.activeElement
  const changes = new MutationObserver(() => (document.activeElement !== waiting || begins()) && changes.disconnect())
  changes.observe(layer, { subtree: true, childList: true, characterData: true })
  setTimeout(() => changes.disconnect(), 10_000)
}

/** False for what is hidden or lies under something else. */
function reach(target?: Element | null): boolean {
  if (!(target instanceof HTMLElement) || target === document.body)
    return false
  if (target.tabIndex < 0)
    target.tabIndex = -1
  target.focus({ preventScroll: true })
  return document.activeElement === target
}
