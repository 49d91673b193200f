import type { Page } from '@playwright/test'
import type { Line } from '../backend/sockets'
import type { decide } from '../backend/world/approvals'
import type { Frame } from '../contract'
import { test as base, expect } from '@playwright/test'
import { preview } from 'vite'
import { backend } from '../backend'
import { unpacked } from '../scripts/browser'
import { buildModules } from './build'
import { get, post, signIn } from './signIn'

export { expect }

interface Options {
  os: 'ios' | 'android'
  /** Whether the person agreed to the agreements before. */
  consent: boolean
  /** Where the app stands, if not at the back end's own address. */
  home?: string
}

/** What the next calls of a path get instead of their answer. */
interface Rule { path: string, times?: number, status?: number, reply?: unknown, delay?: number, drop?: boolean, done?: boolean }

interface Arrival { method: string, path: string, headers: Record<string, string>, fields: any, time: number }

/** A person's phone with the app on it. */
export class Phone {
  /** The page on top of the stack. */
  readonly top
  private stored: { token?: string, [key: string]: unknown }
  private home
  private turns = 0

  /** `errors`: what went wrong in the app. A test that provokes errors empties it. */
  constructor(readonly page: Page, readonly origin: string, private options: Options, readonly errors: string[] = []) {
    this.home = options.home ?? origin
    this.top = page.locator('.page:not([inert], .page-leave-active)')
    // The question for the place comes by itself, after some seconds on a tab: not in the middle of a test. Forms begin with the last place.
    const location = { latitude: '30.657000', longitude: '104.066002', province: '四川省', city: '成都市', area: '武侯区', address: '四川省成都市' }
    this.stored = options.consent ? { 'phone.privacyAgreed': true, 'systemPermissions': { promptGetLocation: 1 }, 'frontOption': { location } } : {}
    page.on('pageerror', error => this.errors.push(error.message))
    page.on('console', message => message.type() === 'error' && this.errors.push(message.text()))
  }

  /** Lays values into the phone's storage; an app that is open starts anew. */
  async keep(values: object) {
    this.stored = { ...this.stored, ...values }
    // Laid down before the app reads it: a page only to write it would cost every test a browser process.
    await this.page.addInitScript(({ home, stored, turn }) => {
      if (window !== top || location.origin !== home || Number(sessionStorage.turn ?? 0) >= turn)
        return
      localStorage.clear()
      Object.entries(stored).forEach(([name, value]) => localStorage.setItem(name, JSON.stringify(value)))
      sessionStorage.turn = turn
    }, { home: this.home, stored: this.stored, turn: ++this.turns })
    if (this.isOpen())
      await this.page.reload()
  }

  /** Signs in without the login page. */
  signIn = async (number = '13800000001') => this.keep(await signIn(this.origin, number))

  /** Starts the app at a page; an app that is open opens the page above the others. */
  async open(address = '/pages/index/index') {
    const isOpen = this.isOpen()
    if (!isOpen) {
      await this.keep({})
      await this.page.goto(`${this.home}/?os=${this.options.os}#${address}`)
      await this.top.waitFor()
    }
    // The page that was on top has buttons of the same names. Some addresses are refused, or ask for a login first: then
    // nothing comes for a while, counted in frames, of which a busy machine draws fewer. Others lead out of the app.
    await this.page.evaluate(async ({ address, isOpen }) => {
      const top = () => document.querySelector<HTMLElement>('.page:not([inert], .page-leave-active)')!
      const before = isOpen && location.hash !== `#${address}` ? top() : undefined
      if (isOpen)
        location.hash = address
      for (let still = 0; still < 120; still++) {
        const page = top()
        if ((page !== before && address.split('?')[0] === `/${page.dataset.route}`) || page.dataset.overlay)
          return
        if (document.querySelector('#phone.busy'))
          still = 0
        await new Promise(requestAnimationFrame)
      }
    }, { address, isOpen }).catch((error: Error) => {
      if (!error.message.includes('because of a navigation'))
        throw error
    })
  }

  /** Waits until a page lies on top, at rest: `phone.shows('pages/util/setUp')`. */
  shows = (route: string) => expect(this.page.locator('#phone:not(.busy) > .pages:not(.page-enters, .tab-enters, .page-leaves) > .page:not([inert])')).toHaveAttribute('data-route', route)
  route = () => this.top.getAttribute('data-route')

  /** Waits until nothing moves: a tap on what is still on its way is lost. */
  rests = () => this.page.waitForFunction(() => !document.getAnimations().some(({ playState, effect }) => playState === 'running' && Number(effect?.getComputedTiming().endTime) < Infinity))

  /** Another person, on a played phone of their own. */
  async second(number = '13800000002') {
    const context = await this.page.context().browser()!.newContext()
    const other = new Phone(await context.newPage(), this.origin, { ...this.options, home: undefined }, this.errors)
    await other.signIn(number)
    return other
  }

  /** What the person does on pages that the test does not go through. */
  post = (path: string, fields: Record<string, string>) => post(this.origin, path, fields, this.stored.token)

  get = (path: string, fields: Record<string, string>) => get(this.origin, path, fields, this.stored.token)

  next = (rule: Rule) => this.dev('next', rule)
  /** What becomes of frames on their way to a person. */
  line = (user_id: string, line: Line) => this.dev('line', { user_id, ...line })
  /** Decides on what waits to be looked at; with a `reason` it is refused. */
  review = (about: Parameters<typeof decide>[0] = {}) => this.dev('decide', about)
  push = (user_id: string, frame: Frame) => this.dev('push', { user_id, frame })
  /** The next request to a path: resolves once its answer has arrived, however late, and what comes of it is drawn. */
  async heard(path: string) {
    const request = await this.page.waitForRequest(request => new URL(request.url()).pathname.endsWith(path))
    await (await request.response())?.finished()
    await this.page.evaluate(() => new Promise(resolve => requestAnimationFrame(() => requestAnimationFrame(resolve))))
  }

  /** What the app has sent to the back end, or to one of its paths. */
  requests = async (path = ''): Promise<Arrival[]> => (await fetch(`${this.origin}/dev/requests?path=${path}`)).json()

  private async dev(call: string, body: object) {
    await fetch(`${this.origin}/dev/${call}`, { method: 'POST', body: JSON.stringify(body) })
  }

  private isOpen = () => this.page.url().startsWith(this.home)
}

interface Server {
  /** Serves a build whose modules can be called by themselves: `import('/src/phone/http.js')`. */
  sources: boolean
  origin: string
}

export const test = base.extend<Options & { phone: Phone }, Server>({
  os: ['android', { option: true }],
  consent: [true, { option: true }],
  home: [undefined, { option: true }],

  sources: [false, { option: true, scope: 'worker' }],

  // Every worker has a server and a world of its own.
  origin: [async ({ sources }, use) => {
    const outDir = sources ? await buildModules() : process.env.APP_BUILD
    const server = await preview({ logLevel: 'error', configFile: false, plugins: [backend(), unpacked()], build: { outDir }, preview: { port: 0, host: '127.0.0.1' } })
    await use(new URL(server.resolvedUrls!.local[0]!).origin)
    await server.close()
  }, { scope: 'worker' }],

  baseURL: ({ origin }, use) => use(origin),

  phone: async ({ page, origin, os, consent, home }, use) => {
    await fetch(`${origin}/dev/reset`, { method: 'POST' })
    const phone = new Phone(page, origin, { os, consent, home })
    await use(phone)
    // A second person who stays online would meet the next test.
    const others = page.context().browser()!.contexts().filter(context => context !== page.context())
    await Promise.all(others.map(context => context.close()))
    expect(phone.errors, 'errors in the app').toEqual([])
  },
})
