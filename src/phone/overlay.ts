import type { Component } from 'vue'
import type { Page, Signs } from './pages'
import { computed, markRaw, shallowReactive, watch } from 'vue'
import { fetching, livePages, pages } from './pages'

export interface Overlay {
  id: number
  /** It was opened there, and waits while another page lies above: a call must be seen. */
  page: Page | undefined
  component: Component
  props: object
  signs: Signs
  /** The way of the back key, for a view that has something to ask first. */
  leave?: () => void
  close: (result?: unknown) => void
}

/** Views of the phone itself that lie over a whole page, such as a map or a picture; the last one is on top. */
export const overlays = shallowReactive<Overlay[]>([])
/** The one that people see. */
export const topOverlay = computed(() => overlays.findLast(({ page }) => page === pages.top))
watch(livePages, live => overlays.filter(({ page }) => page && !live.includes(page)).forEach(({ close }) => close()))

let lastId = 0

/** How a view is fetched that takes these props. */
export type LoadView<Props> = () => Promise<{ default: new (...args: any[]) => { $props: Props } }>

/** Shows a view until it emits `close` or the back key closes it; resolves with what it closed with. */
export async function showOverlay<Props extends object, T>(load: LoadView<Props>, props: NoInfer<Props>, signs: Signs = 'dark'): Promise<T | undefined> {
  const page = pages.top
  const { default: component } = await fetching(load)
  // Its page may have gone meanwhile.
  if (page && !livePages.value.includes(page))
    return undefined
  return new Promise((resolve) => {
    const overlay: Overlay = {
      id: ++lastId,
      page,
      component: markRaw(component),
      props,
      signs,
      close(result) {
        const at = overlays.indexOf(overlay)
        if (at >= 0)
          overlays.splice(at, 1)
        resolve(result as T | undefined)
      },
    }
    overlays.push(overlay)
  })
}
