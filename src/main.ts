import type { Stores } from '@/store'
import { createPinia } from 'pinia'
import { createApp } from 'vue'
import { $http } from '@/common/api/api'
import { customModal } from '@/common/customModal'
import { parserParameter } from '@/common/filters'
import { $map } from '@/common/map'
import { $push } from '@/common/push'
import { routerInterceptor } from '@/common/routerInterceptor'
import { $config } from '@/settings'
import { registerStores } from '@/store'
import App from './App.vue'
import { setUpPages } from './pages'
import 'virtual:uno.css'
import '@/styles/base.css'

/** One player for the whole app: a new sound takes the place of the one before. */
const $zaudio = new Audio()

const pinia = createPinia()
const root = createApp(App).use(pinia)
const services = { $config, $http, $map, $push, $zaudio, $store: registerStores(pinia), parserParameter }

setUpPages()
routerInterceptor.install()
Object.assign(root.config.globalProperties, services)
// The console reaches the services too.
Object.assign(globalThis, { $qel: { $http, $config, $map }, customModal })
root.mount('#app')

declare module 'vue' {
  interface ComponentCustomProperties {
    $config: typeof $config
    $http: typeof $http
    $map: typeof $map
    $push: typeof $push
    $zaudio: HTMLAudioElement
    $store: Stores
    parserParameter: typeof parserParameter
  }
}
