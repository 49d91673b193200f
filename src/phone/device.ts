import { Capacitor } from '@capacitor/core'
import { privacy } from './privacy'
import { phone, simulated } from './simulate'
import { storage } from './storage'

const osName = findOs()
const deviceId = findDeviceId()
const BRAND = 'phone.brand'

// The system tells a moment after the start, which is too late for the first requests: kept for the next one.
if (!simulated) {
  void privacy.whenAgreed()
    .then(() => import('@capacitor/device'))
    .then(({ Device }) => Device.getInfo())
    .then(({ manufacturer }) => storage.set(BRAND, manufacturer.toLowerCase()))
}

/** What the phone cannot know of the app that it carries. */
let app = { appId: '', appVersion: '', appVersionCode: 0 }

export const device = {
  simulated,
  setUp(about: typeof app) {
    app = about
  },

  info() {
    const frame = () => document.getElementById('phone')
    // What has to be measured holds everything up until the page is laid out: only who asks for it waits.
    return {
      osName,
      platform: osName,
      brand: storage.get<string>(BRAND),
      ...app,
      deviceId,
      // No system gives an advertising identifier to a web view.
      oaid: '',
      get windowWidth() { return frame()?.clientWidth || innerWidth },
      get windowHeight() { return frame()?.clientHeight || innerHeight },
      get screenWidth(): number { return simulated ? this.windowWidth : screen.width },
      get screenHeight(): number { return simulated ? this.windowHeight : screen.height },
      get safeAreaInsets() { return measureInsets() },
      get statusBarHeight(): number { return this.safeAreaInsets.top },
    }
  },

  async settings() {
    return { locationEnabled: simulated ? phone.location.enabled : await locationEnabled() }
  },
}

export type SystemInfo = ReturnType<typeof device.info>

export function vibrate(length: 'short' | 'long') {
  if (simulated) {
    navigator.vibrate?.(length === 'short' ? 15 : 400)
    return
  }
  void import('@capacitor/haptics').then(({ Haptics }) => Haptics.vibrate({ duration: length === 'short' ? 15 : 400 }))
}

let awake: Promise<WakeLockSentinel | undefined> | undefined

const wakeful = new Set<string>()

/** Keeps the screen from going dark, or no longer. It may sleep once none of those that keep it on does. */
export function keepScreenOn(on: boolean, who = '') {
  wakeful[on ? 'add' : 'delete'](who)
  void awake?.then(lock => lock?.release())
  // Not every web view can, and none does for an app in the background.
  awake = wakeful.size ? navigator.wakeLock?.request('screen').catch(() => undefined) : undefined
}

/** The plugin can tell of permissions only while the phone's location switch is on. */
async function locationEnabled() {
  const { Geolocation } = await import('@capacitor/geolocation')
  return Geolocation.checkPermissions().then(() => true, () => false)
}

function findOs(): 'ios' | 'android' {
  if (!simulated)
    return Capacitor.getPlatform() === 'ios' ? 'ios' : 'android'
  const KEY = 'phone.os'
  let name = new URLSearchParams(location.search).get('os')
  try {
    // The choice holds for the tab, also when a reload has lost the query.
    if (name)
      sessionStorage.setItem(KEY, name)
    name ??= sessionStorage.getItem(KEY)
  }
  catch {}
  return name === 'ios' || (name !== 'android' && /iPhone|iPad|iPod/.test(navigator.userAgent)) ? 'ios' : 'android'
}

function findDeviceId() {
  const KEY = 'phone.deviceId'
  const known = storage.get<string>(KEY)
  if (known)
    return known
  const id = Array.from(crypto.getRandomValues(new Uint8Array(16)), byte => byte.toString(16).padStart(2, '0')).join('')
  storage.set(KEY, id)
  return id
}

/** The insets as the styles see them: only a laid out element knows them in pixels. */
function measureInsets() {
  const probe = document.createElement('div')
  probe.style.cssText = 'position:fixed;visibility:hidden;'
    + 'padding:var(--safe-top,env(safe-area-inset-top)) env(safe-area-inset-right) var(--safe-bottom,env(safe-area-inset-bottom)) env(safe-area-inset-left)'
  ;(document.getElementById('phone') ?? document.body).append(probe)
  const { paddingTop, paddingRight, paddingBottom, paddingLeft } = getComputedStyle(probe)
  const insets = {
    top: Number.parseFloat(paddingTop) || 0,
    right: Number.parseFloat(paddingRight) || 0,
    bottom: Number.parseFloat(paddingBottom) || 0,
    left: Number.parseFloat(paddingLeft) || 0,
  }
  probe.remove()
  return insets
}
