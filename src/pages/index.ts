import type { Component } from 'vue'
import { pageTable } from '@/pageTable'
import { app } from '@/phone/app'
import { pages } from '@/phone/pages'

// A page's file lies at its route; its parts lie beside it, with a capital letter.
const files = import.meta.glob<{ default: Component }>('./**/[a-z]*.vue')

export function setUpPages() {
  pages.setUp({
    table: pageTable,
    load: async route => (await (files[`./${route.replace('pages/', '')}.vue`] ?? files['./unbuilt.vue']!)()).default,
    quit: app.quit,
  })
}
