/*
 * Starts the app: creates the root with Pinia, hands the device, pages and map what they need,
 * installs the router interceptor, and mounts last. The same services object becomes global
 * properties, so templates and options components reach one shared set of instances, the audio
 * player among them.
 */
import { createPinia } from 'pinia'
import { createApp } from 'vue'
import { $http } from '@/common/api/api'
import { customModal } from '@/common/customModal'
import { parserParameter } from '@/common/filters'
import { askEarly } from '@/components/cards/firstCards'
import { device } from '@/phone/device'
import { $map, setUpMap } from '@/services/map'
import { $push } from '@/services/push'
import { routerInterceptor } from '@/services/routerInterceptor'
import { $config } from '@/settings'
import { $store, collectStores } from '@/store'
import { version, versionCode } from '../package.json'
import App from './App.vue'
import { setUpPages } from './pages'
import '@/phone/older'
import 'virtual:uno.css'
import '@/styles/base.css'

/** One player for the whole app: a new sound takes the place of the one before. */
const $zaudio = new Audio()

const root = createApp(App).use(createPinia().use(collectStores))
const services = { $config, $http, $map, $push, $zaudio, $store, parserParameter }

device.setUp({ appId: 'com.zolvan.app', appVersion: version, appVersionCode: versionCode })
setUpPages()
// Passed as functions, so the code of either map view is loaded only once its function is called.
setUpMap({ place: () => import('@/components/map/PlaceView.vue'), picker: () => import('@/components/map/PlacePicker.vue') })
routerInterceptor.install()
// Must come before mount, since the first render may already read these.
Object.assign(root.config.globalProperties, services)
// The console reaches the services too.
Object.assign(globalThis, { $qel: { $http, $config, $map }, customModal })
askEarly()
root.mount('#app')

/**
 * Types for the global properties above: a service added to one belongs in the other too.
 */
declare module 'vue' {
  interface ComponentCustomProperties {
    $config: typeof $config
    $http: typeof $http
    $map: typeof $map
    $push: typeof $push
    $zaudio: HTMLAudioElement
    $store: typeof $store
    parserParameter: typeof parserParameter
  }
}
