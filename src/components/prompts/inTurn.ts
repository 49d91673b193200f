import { ref, watch } from 'vue'
import { pages } from '@/phone/pages'
import { ui } from '@/phone/ui'
import { useIndexStore } from '@/store/modules/index'

let last = Promise.resolve()
/** A prompt is on screen. */
export const prompting = ref(false)

/** Until the page is in front and nobody asks the person anything. */
function free(route: string) {
  const isFree = () => pages.top?.route === route && !ui.dialogs.length && !ui.sheets.length && !useIndexStore().togetherGoOnline.show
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
  return last = last.then(async () => {
    await free(route)
    prompting.value = true
    try {
      await show()
    }
    catch (error) {
      console.error(error)
    }
    prompting.value = false
  })
}
