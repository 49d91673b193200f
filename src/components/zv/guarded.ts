import type { FunctionalComponent, VNodeChild } from 'vue'
import { h } from 'vue'
import ZvFailed from './ZvFailed.vue'

/** Draws a slot. A record that lacks what the page can't do without must not leave it white: `again` asks for another. */
export function guarded<P extends object>(propsOf: () => P, again: () => unknown) {
  const Content: FunctionalComponent<{ draw: (props: P) => VNodeChild }> = ({ draw }) => {
    try {
      return draw(propsOf())
    }
    catch (error) {
      console.error(error)
      return h(ZvFailed, { onClick: again })
    }
  }
  Content.props = ['draw']
  Content.inheritAttrs = false
  return Content
}
