import { onScopeDispose, ref, watch } from 'vue'
import { usePage } from '@/phone/page'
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

/**
 * What pages ask by themselves comes one after the other. `show` resolves when the person is done with it; a component
 * that goes holds up nobody.
 */
export function useInTurn() {
  const { route } = usePage()
  let present = true
  const gone = new Promise<void>(resolve => onScopeDispose(() => {
    present = false
    resolve()
  }))

  return (show: () => unknown): Promise<void> => last = last.then(async () => {
    await Promise.race([gone, free(route)])
    if (!present)
      return
    prompting.value = true
    try {
      await Promise.race([gone, show()])
    }
    catch (error) {
      console.error(error)
    }
    prompting.value = false
  })
}
