import type { Signs } from './pages'
import { SystemBars, SystemBarsStyle, SystemBarType } from '@capacitor/core'
import { computed } from 'vue'
import { device } from './device'
import { topOverlay } from './overlay'
import { pages } from './pages'
import { explanation } from './permissions'

/** Of the time and battery, as what lies under them wants it. */
export const signs = computed<Signs>(() => {
  if (explanation.value)
    return 'dark'
  const page = pages.stack.findLast(page => page.signs)
  return topOverlay.value?.signs ?? (page?.barSolid ? 'dark' : page?.signs) ?? 'dark'
})

/** Where the phone's own bar does not lie on the page, its ground is light. */
export function drawStatusBar(signs: Signs) {
  const isLight = signs === 'light' && device.info().statusBarHeight > 0
  // The plugin names the ground, not the signs.
  void SystemBars.setStyle({ bar: SystemBarType.StatusBar, style: isLight ? SystemBarsStyle.Dark : SystemBarsStyle.Light })
}
