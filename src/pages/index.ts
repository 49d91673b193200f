import type { Component } from 'vue'
import { log } from '@/common/log'
import { pageTable } from '@/pageTable'
import { app } from '@/phone/app'
import { pages } from '@/phone/pages'
import { toast } from '@/phone/ui'

// A page's file lies at its route; its parts lie beside it, with a capital letter.
const files = import.meta.glob<{ default: Component }>(['./**/[a-z]*.vue', './subPack/util/H5Pay.vue'])

// The first page is on its way while the app gets ready.
files['./index/index.vue']!().catch(() => {})

/** All icons but those of home's first screen, which has the line for itself. */
const loadIcons = () => void import('virtual:uno:later.css')
setTimeout(loadIcons, 1500)

async function load(route: string) {
  if (route !== 'pages/index/index')
    loadIcons()
  const file = files[`./${route.replace('pages/', '')}.vue`] ?? files['./unbuilt.vue']!
  try {
    return (await file()).default
  }
  catch (error) {
    log.warn('页面加载失败', route, error)
    toast('页面打开失败，请检查网络后重试')
  }
}

export const setUpPages = () => pages.setUp({ table: pageTable, load, quit: app.quit })
