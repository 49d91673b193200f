import type axe from 'axe-core'
import type { Phone } from './app'
import { createRequire } from 'node:module'

/** Whoever looks at many pages gives it to each from its start: sending it takes longer than looking. */
export const listener = { path: createRequire(import.meta.url).resolve('axe-core/axe.min.js') }

/** A name that hides the words or the number on a button, and a link that only its colour tells from the text around it. */
const rules = { 'label-content-name-mismatch': { enabled: true }, 'link-in-text-block': { enabled: true } }

/** What keeps people from using the page on top who hear it read aloud, or see badly: WCAG 2 AA. */
export async function barriers({ page }: Phone): Promise<string[]> {
  if (!await page.evaluate(() => 'axe' in window))
    await page.addScriptTag(listener)
  // What fades has no colour of its own: meanwhile things come and go at once.
  await page.emulateMedia({ reducedMotion: 'reduce' })
  const found = await page.evaluate(async (rules) => {
    const fading = document.getAnimations().filter(({ effect }) => Number(effect?.getComputedTiming().endTime) < Infinity)
    await Promise.allSettled(fading.map(({ finished }) => finished))
    // The played phone's own signs stand on pictures, whose colours nobody can read from the page.
    const { violations } = await (window as unknown as { axe: typeof axe }).axe.run({ include: ['#phone'], exclude: ['.phone-status'] }, { runOnly: ['wcag2a', 'wcag2aa'], rules })
    return violations.flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html}`))
  }, rules)
  await page.emulateMedia({ reducedMotion: null })
  return found
}
