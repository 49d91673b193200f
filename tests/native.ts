import type { FileChooser, Locator, Page } from '@playwright/test'
import { existsSync, readdirSync, readFileSync } from 'node:fs'
import manifest from '../package.json' with { type: 'json' }
import { test as base, expect } from './app'

export { expect }

type Os = 'ios' | 'android'
type Permission = 'camera' | 'photos' | 'location' | 'coarseLocation' | 'display' | 'badge'

/** A call of a plugin, as it crosses Capacitor's bridge. */
interface Call { callbackId: string, pluginId: string, methodName: string, options: any }

const home = 'https://localhost'
const place = { latitude: 30.6595, longitude: 104.0633 }
const silence = new Promise<never>(() => {})

function refuse(message: string, code?: string): never {
  throw Object.assign(new Error(message), { code })
}

/** What the plugins answer, by the sources named above them. A call that is not among these fails the test. */
const answers: Record<string, unknown> = {
  // Plugin.java, CAPPlugin.swift: from then on it hears of events.
  'App.addListener': silence,
  // BadgePlugin.java, Badge.swift: whoever was not asked before is asked for the badge alone.
  'Badge.set': ({ permissions, ask }: System) => permissions.display === 'prompt' ? ask('badge') : {},
  // CameraPlugin.java, CameraPlugin.swift; Plugin.java: without anything to ask for nothing ever comes back.
  'Camera.checkPermissions': ({ permissions: { camera, photos } }: System) => ({ camera, photos }),
  'Camera.requestPermissions': ({ os, ask }: System, { permissions }: { permissions: Permission[] }) =>
    os === 'android' && String(permissions) === 'photos' ? silence : ask(...permissions),
  // CapacitorUpdaterPlugin.java, CapacitorUpdaterPlugin.swift
  'CapacitorUpdater.notifyAppReady': { bundle: { id: 'builtin' } },
  'CapacitorUpdater.download': (_: System, { version, checksum }: Record<string, string>) => ({ id: 'q7Yw2LpXeA', version, checksum, status: 'pending' }),
  'CapacitorUpdater.next': (_: System, { id }: Record<string, string>) => ({ id, status: 'pending' }),
  'CapacitorUpdater.reload': {},
  // ClipboardPlugin.java, ClipboardPlugin.swift
  'Clipboard.read': () => refuse('There is no data on the clipboard'),
  // Console.swift
  'Console.log': silence,
  // DevicePlugin.java, DevicePlugin.swift
  'Device.getInfo': ({ os }: System) => ({ manufacturer: os === 'ios' ? 'Apple' : 'HUAWEI' }),
  // GeolocationPlugin.kt, GeolocationErrors.kt, GeolocationPlugin.swift
  'Geolocation.checkPermissions': ({ permissions: { location, coarseLocation } }: System) => ({ location, coarseLocation }),
  'Geolocation.requestPermissions': ({ ask }: System) => ask('location', 'coarseLocation'),
  'Geolocation.getCurrentPosition': async ({ ask, isLost }: System, { enableHighAccuracy }: { enableHighAccuracy: boolean }) => {
    await ask(enableHighAccuracy ? 'location' : 'coarseLocation')
    return isLost ? refuse('There was an error trying to obtain the location.', 'OS-PLUG-GLOC-0002') : { coords: place }
  },
  // LocalNotificationsPlugin.java, LocalNotificationsPlugin.swift
  'LocalNotifications.checkPermissions': ({ permissions: { display } }: System) => ({ display }),
  'LocalNotifications.requestPermissions': ({ ask }: System) => ask('display'),
  'LocalNotifications.createChannel': {},
  // SecureStorage.java, Plugin.swift
  'SecureStorage.internalGetItem': ({ secrets }: System, { prefixedKey }: Record<string, string>) => ({ data: secrets.get(prefixedKey!) ?? null }),
  'SecureStorage.internalSetItem': ({ secrets }: System, { prefixedKey, data }: Record<string, string>) => void secrets.set(prefixedKey!, data!),
  'SecureStorage.internalRemoveItem': ({ secrets }: System, { prefixedKey }: Record<string, string>) => ({ success: secrets.delete(prefixedKey!) }),
  // SystemBars.java, SystemBars.swift
  'SystemBars.setStyle': {},
}

/** What styles say that the oldest web view does not understand. */
const newer = /(?<=[\d.])(?:dvh|cq[hwi])|(?<=[;{])(?:scale|rotate|translate):|(?<=@)container|(?<=:)has\(|color-mix/g

const active = { isActive: true }
const inactive = { isActive: false }

/** Android or iOS under the packed app. */
export class System {
  calls: Call[] = []
  /** Calls that the table does not know. */
  unanswered: string[] = []
  permissions: Record<Permission, 'prompt' | 'granted' | 'denied'>
  /** What the person was asked for, and grants unless it was refused before. */
  questions: Permission[] = []
  /** The phone can't tell where it is. */
  isLost = false
  isOld = false
  /** What the app has put into the protected storage. */
  secrets = new Map<string, string>()

  constructor(readonly os: Os, private page: Page) {
    const iphones = os === 'ios' ? 'prompt' : 'granted'
    this.permissions = { camera: 'prompt', location: 'prompt', coarseLocation: 'prompt', photos: iphones, display: iphones, badge: iphones }
  }

  ask = async (...names: Permission[]) => {
    const asked = names.filter(name => this.permissions[name] !== 'granted')
    this.questions.push(...asked)
    for (const name of asked.filter(name => this.permissions[name] === 'prompt'))
      this.permissions[name] = 'granted'
    return this.permissions
  }

  /** A question of the system's lies above the app, and is answered. */
  async question() {
    await this.tell(...this.os === 'ios' ? [inactive, active] : ['pause', active, 'resume'])
  }

  /** The person goes to another app, and comes back. */
  leave = () => this.tell(...this.os === 'ios' ? [inactive, 'pause'] : ['pause', inactive])
  comeBack = () => this.tell(...this.os === 'ios' ? ['resume', active] : [active, 'resume'])

  /** The person picks something from the gallery, which on Android is another app. */
  async pick(open: Locator, files: Parameters<FileChooser['setFiles']>[0]) {
    const [chooser] = await Promise.all([this.page.waitForEvent('filechooser'), open.click()])
    if (this.os === 'android')
      await this.leave()
    await chooser.setFiles(files)
    if (this.os === 'android')
      await this.comeBack()
  }

  /** Android needs the memory while the person is in the gallery, and ends the app. */
  async endBehind(open: Locator) {
    await Promise.all([this.page.waitForEvent('filechooser'), open.click()])
    await this.leave()
    await expect.poll(() => this.secrets.size).toBe(1)
    this.calls = []
    await this.page.goto('about:blank')
  }

  /** How much of the page lies under the system's bars. */
  async cover(top: number, bottom: number) {
    const browser = await this.page.context().newCDPSession(this.page)
    await browser.send('Emulation.setSafeAreaInsetsOverride', { insets: { top, bottom } })
  }

  /** The system knows no page of the app's, only the app. */
  start = () => this.page.goto(home)

  /** The oldest web view that the app supports stays between the bars, and knows neither some units nor some calls. */
  async growOld() {
    this.isOld = true
    await this.cover(0, 0)
    await this.page.addInitScript(() => {
      ['toReversed', 'toSorted', 'toSpliced'].forEach(name => Reflect.deleteProperty(Array.prototype, name))
      Reflect.deleteProperty(HTMLElement.prototype, 'inert')
    })
  }

  private async tell(...events: (string | { isActive: boolean })[]) {
    for (const event of events) {
      const [name, data] = typeof event === 'string' ? [event] : ['appStateChange', event]
      const listeners = this.calls.filter(({ methodName, options }) => methodName === 'addListener' && options.eventName === name)
      await this.page.evaluate(results => results.forEach(result => (window as any).Capacitor.fromNative(result)), listeners.map(({ callbackId }) => ({ callbackId, success: true, save: true, data })))
    }
  }

  answer = async (call: Call) => {
    this.calls.push(call)
    const name = `${call.pluginId}.${call.methodName}`
    if (!(name in answers))
      this.unanswered.push(name)
    const answer = answers[name]
    try {
      return { success: true, data: await (typeof answer === 'function' ? answer(this, call.options) : answer) }
    }
    catch (error) {
      const { message, code } = error as { message: string, code?: string }
      return { success: false, error: { message, code } }
    }
  }
}

export const test = base.extend<{ system: System }>({
  home,

  system: [async ({ page, origin, os }, use) => {
    const system = new System(os, page)
    await (os === 'ios' ? system.cover(47, 34) : system.cover(24, 16))
    await page.exposeFunction('system', system.answer)
    await page.addInitScript(connect, { os, plugins: pluginsOf(os), home, origin })
    await page.addInitScript({ path: `${core}/assets/native-bridge.js` })
    await page.route(`${home}/**`, async (route) => {
      const response = await route.fetch({ url: route.request().url().replace(home, origin) })
      await route.fulfill({ response, body: system.isOld && route.request().url().endsWith('.css') ? (await response.text()).replace(newer, 'unknown$&') : undefined })
    })
    await page.context().grantPermissions(['local-network-access', 'microphone'])
    await use(system)
    await page.unrouteAll({ behavior: 'ignoreErrors' })
    expect(system.unanswered, 'calls without an answer').toEqual([])
  }, { auto: true }],
})

/** The app's end of the line. */
function connect({ os, plugins, home, origin }: { os: Os, plugins: object[], home: string, origin: string }) {
  const own = window as any
  const send = async (call: Call) => own.Capacitor.fromNative({ ...call, ...await own.system(call) })
  if (os === 'android')
    own.androidBridge = { postMessage: (text: string) => void send(JSON.parse(text)) }
  else
    own.webkit = { messageHandlers: { bridge: { postMessage: send } } }
  own.Capacitor = { Plugins: {}, PluginHeaders: plugins }
  own.WebSocket = class extends WebSocket {
    constructor(url: string) {
      super(url.replace(home.replace('http', 'ws'), origin.replace('http', 'ws')))
    }
  }
}

const core = 'node_modules/@capacitor/android/capacitor/src/main'

/** Which calls the installed plugins know, read from their sources. */
function pluginsOf(os: Os) {
  const java = /@PluginMethod(?:\([^)]*RETURN_(?<type>\w+)\))?[^(]*(?:void|fun) (?<name>\w+)\(/g
  const swift = /(?:name: "|#selector\(|METHOD\()(?<name>\w+)\W{1,3}(?:returnType: )?(?:CAPPluginReturn(?<type>\w+))?/g
  const common = readFileSync(`${core}/java/com/getcapacitor/Plugin.java`, 'utf8')
  const folders = Object.keys(manifest.dependencies).map(name => `node_modules/${name}/${os}`).filter(existsSync)
  const sources = folders.map(folder => readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter(file => /\.(?:java|kt|swift|m)$/.test(file))
    .map(file => readFileSync(`${folder}/${file}`, 'utf8'))
    .join('\n'))
  const bars = os === 'ios' ? 'node_modules/@capacitor/ios/Capacitor/Capacitor/Plugins/SystemBars.swift' : `${core}/java/com/getcapacitor/plugin/SystemBars.java`
  return [...sources, readFileSync(bars, 'utf8')].map((source) => {
    const methods = [...common.matchAll(java), ...source.matchAll(os === 'ios' ? swift : java)]
    return {
      name: /@CapacitorPlugin(?:\(\s*name = "|\s+public class )(\w+)|jsName = "(\w+)"|CAP_PLUGIN\(\w+, "(\w+)"/.exec(source)!.slice(1).find(Boolean),
      methods: methods.map(({ groups }) => ({ name: groups!.name, rtype: (groups!.type ?? 'promise').toLowerCase() })),
    }
  })
}
