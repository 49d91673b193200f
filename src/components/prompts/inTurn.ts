import { watch } from 'vue'
import { pages } from '@/phone/pages'
import { ui } from '@/phone/ui'

let last = Promise.resolve()

/** Until the page is in front and nobody asks the person anything. */
function free(route: string) {
  const isFree = () => pages.top?.route === route && !ui.dialogs.length && !ui.sheets.length
  return new Promise<void>((resolve) => {
    const stop = watch(isFree, (now) => {
      if (!now)
        return
      resolve()
      queueMicrotask(() => stop())
    }, { immediate: true })
  })
}

/** What a page asks by itself comes one after the other. `show` resolves when the person is done with it. */
export function inTurn(route: string, show: () => unknown): Promise<void> {
  return last = last.then(() => free(route)).then(async () => void await show()).catch(error => console.error(error))
}
