import type { Component } from 'vue'
import type { Signs } from './pages'
import { markRaw, shallowReactive } from 'vue'

export interface Overlay {
  id: number
  component: Component
  props: object
  signs: Signs
  close: (result?: unknown) => void
}

/** Views of the phone itself that lie over every page, such as a map or a picture; the last one is on top. */
export const overlays = shallowReactive<Overlay[]>([])
let lastId = 0

/** How a view is fetched that takes these props. */
export type LoadView<Props> = () => Promise<{ default: new (...args: any[]) => { $props: Props } }>

/** Shows a view until it emits `close` or the back key closes it; resolves with what it closed with. */
export async function showOverlay<Props extends object, T>(load: LoadView<Props>, props: NoInfer<Props>, signs: Signs = 'dark'): Promise<T | undefined> {
  const { default: component } = await load()
  return new Promise((resolve) => {
    const overlay: Overlay = {
      id: ++lastId,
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
