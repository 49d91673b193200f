import type { Signs } from './pages'
import { computed } from 'vue'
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

/** The phone's own bar, which has a ground of its own above the page. */
export async function drawStatusBar(signs: Signs) {
  const { StatusBar, Style } = await import('@capacitor/status-bar')
  // The plugin names the ground, not the signs.
  await StatusBar.setStyle({ style: signs === 'light' ? Style.Dark : Style.Light })
  await StatusBar.setBackgroundColor({ color: signs === 'light' ? '#0E151D' : '#F6F7F9' })
}
