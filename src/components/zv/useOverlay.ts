import type { Ref } from 'vue'
import { getCurrentInstance, nextTick, onBeforeUnmount, onMounted, ref, watch } from 'vue'
import { focusOn } from '@/phone/focus'
import { onBack } from '@/phone/page'

/** What lies open, the last one on top: the ground of each, and itself. */
const layers: HTMLElement[][] = []
/** A value of its own: what a page makes inert meanwhile stays so. */
const COVERED = 'covered'
// Some of a page may come later than what lies over it.
const changes = new MutationObserver(cover)

const pageOf = ([ground]: HTMLElement[]) => ground!.closest('.page, .overlay')

/** On each page only what lies on top can be read and touched. */
function cover() {
  changes.disconnect()
  document.querySelectorAll(`[inert="${COVERED}"]`).forEach(element => element.removeAttribute('inert'))
  const pages = new Set<Element | null>()
  for (const layer of layers.toReversed()) {
    const page = pageOf(layer)
    if (pages.has(page))
      continue
    pages.add(page)
    for (let part: Element = layer[0]!; part !== page && part.parentElement; part = part.parentElement) {
      changes.observe(part.parentElement, { childList: true })
      for (const other of part.parentElement.children) {
        if (other !== part && !layer.includes(other as HTMLElement) && !other.hasAttribute('inert'))
          other.setAttribute('inert', COVERED)
      }
    }
  }
}

/**
 * Something that lies over its page, in a component of its own that holds its ground and itself: meanwhile nothing else there
 * can be reached. The phone's back key closes it first, the one on top before the others, where a tap beside it would too.
 * It takes the focus, and what had it gets it back. `writing`: the open keyboard stays, and with it the page as it is.
 */
export function useOverlay(closable = () => true, show: Ref<boolean> = ref(false), writing = false) {
  const { proxy } = getCurrentInstance()!
  let before = document.activeElement
  let layer: HTMLElement[] | undefined
  const raise = onBack((from) => {
    if (from !== 'system' || !show.value || !closable())
      return false
    show.value = false
    return true
  })

  /** Gives the page that was below, if it could be reached until now. */
  function uncover() {
    const page = layer && pageOf(layer)
    // Whoever has gone on to something else stays there.
    const isHere = document.activeElement === document.body || layer?.[1]!.contains(document.activeElement)
    layers.splice(0, layers.length, ...layers.filter(other => other !== layer))
    layer = undefined
    cover()
    return isHere && page
  }

  watch(show, (open) => {
    if (open) {
      raise()
      before = document.activeElement
      return
    }
    const page = uncover()
    if (page)
      focusOn(page, before)
  }, { flush: 'sync' })

  async function enter() {
    // Before that the panel can't take the focus.
    await nextTick()
    if (!show.value || layer || writing || !proxy!.$el.isConnected)
      return
    const ground = (proxy!.$el as Text).nextElementSibling as HTMLElement
    const panel = ground.nextElementSibling as HTMLElement
    if (ground.getAttribute('role') === 'button')
      ground.setAttribute('aria-label', '空白处')
    layers.push(layer = [ground, panel])
    cover()
    if (!panel.contains(document.activeElement))
      panel.focus({ preventScroll: true })
  }
  onMounted(enter)
  watch(show, enter, { flush: 'post' })
  onBeforeUnmount(uncover)
  return show
}
