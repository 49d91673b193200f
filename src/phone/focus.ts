import type { Ref } from 'vue'
import { watch } from 'vue'
import { topOverlay } from './overlay'
import { pages } from './pages'
import { ui } from './ui'

/** What comes to the top takes the focus; what comes there again finds it where it was. */
export function followFocus(screen: Ref<HTMLElement | null>) {
  const top = () => ui.dialogs[0] ?? ui.sheets[0] ?? topOverlay.value ?? pages.top
  const places = new WeakMap<object, HTMLElement>()

  watch(top, (_, left) => {
    const place = document.activeElement
    if (left && place instanceof HTMLElement && place !== document.body)
      places.set(left, place)
  }, { flush: 'sync' })

  watch(top, (next, left) => {
    // Dialogs and sheets fetch it themselves.
    const layers = topOverlay.value ? '.overlay:not(.overlay-leave-active)' : '.page:not([inert], .page-leave-active) > .page-scroll'
    const layer = Array.from(screen.value?.querySelectorAll<HTMLElement>(layers) ?? []).at(-1)
    if (!next || !layer || ui.dialogs.length || ui.sheets.length || layer.contains(document.activeElement))
      return
    const place = places.get(next)
    const target = place?.isConnected ? place : layer
    const focus = () => target.focus({ preventScroll: true })
    // It makes the browser measure the page: the very first one is drawn before.
    if (left)
      focus()
    else
      requestAnimationFrame(() => setTimeout(focus))
  }, { flush: 'post' })
}
