import type { Ref } from 'vue'
import { watch } from 'vue'
import { topOverlay } from './overlay'
import { pages } from './pages'
import { ui } from './ui'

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
    // Dialogs and sheets fetch it themselves.
    const layers = topOverlay.value ? '.overlay:not(.overlay-leave-active)' : '.page:not([inert], .page-leave-active)'
    const layer = Array.from(screen.value?.querySelectorAll(layers) ?? []).at(-1)
    if (!next || !layer || ui.dialogs.length || ui.sheets.length || layer.contains(document.activeElement))
      return
    const find = (selector: string) => Array.from(layer.querySelectorAll(selector))
    const begin = () => layer.matches('.overlay')
      ? [places.get(next), layer].some(reach)
      : [places.get(next), find('[aria-current="page"]').at(-1), ...find(TITLE)].some(reach)
    const focus = () => {
      if (begin())
        return
      // The title is still on its way.
      find('button').some(reach)
      const waiting = document.activeElement
      const changes = new MutationObserver(() => (document.activeElement !== waiting || begin()) && changes.disconnect())
      changes.observe(layer, { subtree: true, childList: true, characterData: true })
    }
    // It makes the browser measure the page: the very first one is drawn before.
    if (left)
      focus()
    else
      requestAnimationFrame(() => setTimeout(focus))
  }, { flush: 'post' })
}

/** Gives something the focus, unless it is hidden, lies under something else or has no words yet. */
function reach(target?: Element): boolean {
  if (!(target instanceof HTMLElement) || !(target.textContent || target.ariaLabel))
    return false
  if (target.tabIndex < 0)
    target.tabIndex = -1
  target.focus({ preventScroll: true })
  return document.activeElement === target
}
