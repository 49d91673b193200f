import type { Ref } from 'vue'
import { onBeforeUnmount, onMounted } from 'vue'

let last = 0

/** Rows stand in the page from the newest up; read aloud, a talk begins with its oldest words. */
export function useReadingOrder(box: Ref<HTMLElement | undefined>) {
  const changes = new MutationObserver(() => {
    const [rows, ...older] = box.value!.children
    const order = [...older, ...Array.from(rows!.children).reverse()]
    order.forEach(row => row.id ||= `row-${++last}`)
    box.value!.setAttribute('aria-owns', order.map(({ id }) => id).join(' '))
  })
  onMounted(() => [box.value!, box.value!.firstElementChild!].forEach(part => changes.observe(part, { childList: true })))
  onBeforeUnmount(() => changes.disconnect())
}
