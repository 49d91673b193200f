import { log } from '@/common/log'
import { awaitCards } from '@/components/cards/firstCards'
import { pageTable } from '@/pageTable'
import { app } from '@/phone/app'
import { pages } from '@/phone/pages'
import { toast } from '@/phone/ui'
import { useUserStore } from '@/store/modules/user'
// The first page comes with the app: one file is here sooner than forty.
import home from './index/index.vue'

/** The way to all other pages, and their icons: home's first screen has the line for itself. */
async function loadOthers() {
  const [others] = await Promise.all([import('./files'), import('virtual:uno:later.css')])
  return others
}
setTimeout(() => loadOthers().catch(() => {}), 1500)

async function fileOf(route: string) {
  const { files } = await loadOthers()
  return files[`./${route.replace('pages/', '')}.vue`]!()
}

async function load(route: string) {
  try {
    if (route !== 'pages/index/index')
      return (await fileOf(route)).default
    await awaitCards()
    return home
  }
  catch (error) {
    log.warn('页面加载失败', route, error)
    toast('页面打开失败，请检查网络后重试')
  }
}

export const setUpPages = () => pages.setUp({ table: pageTable, load, quit: app.quit, owner: () => String(useUserStore().userInfo.user_id ?? '') })
