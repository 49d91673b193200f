import { $config } from '@/settings'

const { needLoginPage, guestPages } = $config.router
const exact = new Set<string>(needLoginPage.filter(entry => !entry.includes('*')))
const free = new Set<string>(guestPages)
const folders = needLoginPage.filter(entry => entry.includes('*')).map(entry => entry.slice(0, entry.indexOf('*') - 1))

/** Whether a page (path without its query) opens only for people who are signed in. */
export function isLoginOnly(path: string): boolean {
  return exact.has(path) || (!free.has(path) && folders.some(folder => path === folder || path.startsWith(`${folder}/`)))
}
