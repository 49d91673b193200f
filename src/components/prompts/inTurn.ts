import { effectScope, onScopeDispose, ref, watch } from 'vue'
import { usePage } from '@/phone/page'
import { pages } from '@/phone/pages'
import { ui } from '@/phone/ui'
import { useIndexStore } from '@/store/modules/index'

/** A prompt is on screen. */
export const prompting = ref(false)

const isFree = (route: string) => pages.top?.route === route && !prompting.value && !ui.dialogs.length && !ui.sheets.length && !useIndexStore().togetherGoOnline.show

/**
 * What pages ask by themselves comes one after the other, once the page is in front and nobody asks the person anything
 * else. `show` resolves when the person is done with it; a component that goes holds up nobody.
 */
export function useInTurn() {
  const { route } = usePage()
  const scope = effectScope()
  const gone = new Promise<void>(resolve => onScopeDispose(resolve))

  /** The first who finds the page free has the turn. */
  const turn = () => new Promise<void>(resolve => scope.run(() => {
    const stop = watch(() => isFree(route), (free) => {
      if (!free)
        return
      prompting.value = true
      resolve()
      queueMicrotask(() => stop())
    }, { immediate: true })
  }))

  return async (show: () => unknown): Promise<void> => {
    if (!scope.active)
      return
    await turn()
    try {
      await Promise.race([gone, show()])
    }
    catch (error) {
      console.error(error)
    }
    prompting.value = false
  }
}
