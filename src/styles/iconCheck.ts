import type { Plugin } from 'vite'
import { icons } from '@iconify-json/ph'
import { iconsIn } from './icons.ts'

/** What the phone's own toasts show. */
const signs = ['i-ph-success', 'i-ph-none']
/** Not every icon that can be chosen has a filled look; then it keeps the other. */
const exists = (icon: string) => !icon.startsWith('i-ph-') || signs.includes(icon) || [icon, icon.replace(/-fill$/, '')].some(name => icons.icons[name.slice('i-ph-'.length)])

/** A misspelt icon would draw nothing, and nobody would notice: its file does not build. */
export function iconCheck(): Plugin {
  return {
    name: 'icon-check',
    enforce: 'pre',
    transform(code, id) {
      if (!/\/src\/(?!styles\/).*\.(?:vue|ts)$/.test(id) || id.endsWith('.test.ts'))
        return
      const unknown = iconsIn(code).find(icon => !exists(icon))
      if (unknown)
        this.error(`There is no icon "${unknown.replace('i-ph-', '')}": see https://phosphoricons.com`)
    },
  }
}
