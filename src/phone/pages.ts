import type { Component } from 'vue'
import { computed, markRaw, nextTick, shallowReactive } from 'vue'
import { pageUrl, readAddress } from './address'

/** How a page stands on the phone. */
export interface PageStyle {
  /** The phone's own navigation bar: solid, clear until the page scrolls, or none because the page draws its own. */
  bar: 'solid' | 'clear' | 'none'
  title: string
  /** The one button of the phone's bar. */
  button: string
  /** Transparent: the page below stays visible. */
  overlay: boolean
  /** Reached by switching tabs; lives as long as the app. */
  tab: boolean
  /** The phone's back key leaves the app here. */
  quit: boolean
  /** Styled as a natively drawn page. */
  native: boolean
  animation: 'slide' | 'up' | 'fade' | 'none'
  /** Time and battery above a dark page are light; an overlay leaves those of the page below. */
  signs?: Signs
}

export type Signs = 'dark' | 'light'

export type BackFrom = 'system' | 'app'
export type Navigation = 'open' | 'redirect' | 'relaunch' | 'switchTab'

export interface PageEvents {
  load: [query: Record<string, string>]
  ready: []
  show: []
  hide: []
  scroll: [position: { scrollTop: number }]
  barButton: []
  /** Somebody has signed in. `isNew`: they had opened it as a guest, and what it shows loads again; on their own pages only what could not be loaded does. */
  signIn: [isNew: boolean]
}

/** One page on the stack. */
export interface Page {
  readonly id: number
  readonly route: string
  url: string
  query: Record<string, string>
  /** The account for which it was opened; '' for a guest. */
  owner: string
  readonly style: PageStyle
  readonly component: Component
  /** Shown in the phone's bar; a page may change it. */
  title: string
  /** Those of its style, until the page changes them. */
  signs?: Signs
  /** The phone's clear bar has turned solid over the scrolled page, and is light by itself. */
  barSolid?: boolean
  listeners: { [K in keyof PageEvents]?: Set<(...args: PageEvents[K]) => unknown> }
  /** Each may refuse that the page is left. The last one lies on top, and hears first. */
  backHandlers: Set<(from: BackFrom) => boolean | void>
  /** Each tells whether something that a person has written there would go with it. */
  unsaved?: Set<() => boolean>
  /** Called by the screen once the page is drawn. */
  mounted: () => void
}

/** Stands in front of every navigation; `false` refuses it. */
export interface Guard {
  forward?: (url: string, kind: Navigation) => boolean | void
  back?: () => boolean | void
}

interface Setup {
  table: Record<string, PageStyle>
  /** Nothing when the page cannot be had, which the person has been told. */
  load: (route: string) => Promise<Component | undefined>
  /** The phone's back key on a page that leaves the app. */
  quit: () => void
  /** The account of whoever is here; '' for a guest. */
  owner: () => string
}

const state = shallowReactive({ stack: [] as Page[], tabs: [] as Page[], fetched: 0 })
const guards = new Set<Guard>()
let setup: Setup
let shown: Page | undefined
let lastId = 0
let turn: Promise<unknown> = Promise.resolve()

/** Pages that were opened with a question, and who asked. */
const questions = new Map<Page, { asker?: Page, answer?: unknown, resolve: (answer: unknown) => void }>()

/** Pages that have ended, but are all that lies under a dialog. */
const ended = new WeakSet<Page>()

/** Navigations run one after the other, in the order in which they were asked for. */
function inTurn<T>(job: () => Promise<T>): Promise<T> {
  const result = turn.then(job)
  turn = result.catch(error => console.error(error))
  return result
}

export function emitPage<K extends keyof PageEvents>(page: Page, name: K, ...args: PageEvents[K]): unknown[] {
  return [...page.listeners[name] ?? []].map((listener) => {
    try {
      return (listener as (...args: PageEvents[K]) => unknown)(...args)
    }
    catch (error) {
      console.error(error)
      return undefined
    }
  })
}

/** For what a tap has asked for: until it is here, no other tap counts. */
export async function fetching<T>(load: () => Promise<T>): Promise<T> {
  state.fetched++
  try {
    return await load()
  }
  finally {
    state.fetched--
  }
}

/** Tells the page that left the top and the one that came there. */
async function settle(drawn?: Promise<void>): Promise<void> {
  await (drawn ?? nextTick())
  const top = state.stack.at(-1)
  if (shown !== top) {
    if (shown && (state.stack.includes(shown) || state.tabs.includes(shown)))
      emitPage(shown, 'hide')
    shown = top
    if (top)
      emitPage(top, 'show')
  }
  if (top && drawn)
    emitPage(top, 'ready')
  if (top && ended.delete(top))
    void pages.close(top)
  tellAskers()
}

/** Whoever asked hears the answer on their own page: while another covers it they wait, once it is gone there is none. */
function tellAskers() {
  for (const [page, { asker, answer, resolve }] of questions) {
    if (state.stack.includes(page))
      continue
    const left = !asker || !state.stack.includes(asker)
    if (answer !== undefined && !left && asker !== state.stack.at(-1))
      continue
    questions.delete(page)
    resolve(left ? undefined : answer)
  }
}

function begin({ route, url, query, style, component }: Pick<Page, 'route' | 'url' | 'query' | 'style' | 'component'>, owner: string, mounted = () => {}): Page {
  const signs = style.signs ?? (style.overlay ? undefined : 'dark')
  return shallowReactive({ id: ++lastId, route, url, query, owner, style, component, title: style.title, signs, listeners: {}, backHandlers: new Set(), mounted })
}

/** Nothing when it was refused. */
async function go(asked: Navigation, url: string): Promise<Page | undefined> {
  const { route, query } = readAddress(url)
  const style = setup.table[route]
  if (!style || !Object.hasOwn(setup.table, route)) {
    console.warn(`There is no page at ${route}: src/pageTable.ts does not name it`)
    return
  }
  const kind = style.tab && asked !== 'relaunch' ? 'switchTab' : asked
  // Guards see one spelling of an address, however it was written.
  const address = pageUrl(route, query)
  for (const guard of guards) {
    if (guard.forward?.(address, kind) === false)
      return
  }
  const kept = style.tab && state.tabs.find(page => page.route === route)
  if (kept) {
    state.stack = [kept]
    if (kind === 'relaunch' && address !== kept.url) {
      Object.assign(kept, { url: address, query })
      emitPage(kept, 'load', query)
    }
    await settle()
    return kept
  }
  const component = await fetching(() => setup.load(route))
  if (!component)
    return
  let mounted = () => {}
  const drawn = new Promise<void>(resolve => mounted = resolve)
  const page = begin({ route, url: address, query, style, component: markRaw(component) }, setup.owner(), mounted)
  if (style.tab)
    state.tabs = [...state.tabs, page]
  const below = { open: state.stack, redirect: state.stack.slice(0, -1), relaunch: [], switchTab: [] }[kind]
  state.stack = [...below, page]
  await settle(drawn)
  return page
}

async function leave(count: number, from: BackFrom): Promise<boolean> {
  const top = state.stack.at(-1)
  if (!top || [...top.backHandlers].reverse().some(refuses => refuses(from)))
    return false
  if (from === 'system' && top.style.quit) {
    setup.quit()
    return false
  }
  return drop(count)
}

async function drop(count: number): Promise<boolean> {
  for (const guard of guards) {
    if (guard.back?.() === false)
      return false
  }
  if (state.stack.length < 2)
    return false
  state.stack = state.stack.slice(0, Math.max(1, state.stack.length - count))
  await settle()
  return true
}

async function close(page: Page): Promise<boolean> {
  if (state.stack.at(-1) === page)
    return drop(1)
  if (state.stack[0] === page && state.stack.slice(1).every(({ style }) => style.overlay)) {
    ended.add(page)
    return false
  }
  state.stack = state.stack.filter(other => other !== page)
  await settle()
  return false
}

async function ask(url: string, resolve: (answer: any) => void) {
  const asker = state.stack.at(-1)
  const page = await go('open', url)
  if (page)
    questions.set(page, { asker, resolve })
  else
    resolve(undefined)
}

async function answer(page: Page, answer: unknown): Promise<boolean> {
  const question = questions.get(page)
  if (question && state.stack.includes(page))
    question.answer = answer
  return close(page)
}

/** The page stack. Each call resolves once the target shows; false when it was refused. */
export const pages = {
  setUp(options: Setup) {
    setup = options
  },
  open: (url: string) => inTurn(async () => !!await go('open', url)),
  redirect: (url: string) => inTurn(async () => !!await go('redirect', url)),
  relaunch: (url: string) => inTurn(async () => !!await go('relaunch', url)),
  switchTab: (url: string) => inTurn(async () => !!await go('switchTab', url)),
  /** Opens a page for the one thing that it answers; nothing when the person went back or never got there. */
  ask: <T>(url: string) => new Promise<T | undefined>((resolve, reject) => inTurn(() => ask(url, resolve)).catch(reject)),
  /** Closes an asked page; whoever asked hears the answer once their own page shows again. */
  answer: (page: Page, value: unknown) => inTurn(() => answer(page, value)),
  back: (count = 1) => inTurn(() => leave(count, 'app')),
  /** It was opened for an answer that somebody waits for. */
  isAsked: (page: Page) => questions.has(page),
  /** The phone's back key and back gesture. */
  systemBack: () => inTurn(() => leave(1, 'system')),
  /** Closes one page wherever it lies in the stack, and only that page. */
  close: (page: Page) => inTurn(() => close(page)),
  /** For another person the tabs begin anew; one that is on screen does so once it has been left. */
  forgetTabs() {
    state.tabs = []
  },
  /**
   * Somebody has signed in, and goes on with their own pages and those of a guest; resolves once these have loaded again.
   * What another person left open goes, and their tabs begin anew.
   */
  async signIn(owner: string): Promise<void> {
    const isOwn = (page: Page) => !page.owner || page.owner === owner
    const kept = livePages.value.filter(isOwn)
    if (kept.length < livePages.value.length) {
      const anew = state.stack.filter(page => page.style.tab && !isOwn(page)).map(page => begin(page, owner))
      state.stack = [...anew, ...state.stack.filter(isOwn)]
      state.tabs = [...anew, ...state.tabs.filter(isOwn)]
      await settle()
    }
    await Promise.all(kept.flatMap((page) => {
      const isNew = !page.owner
      page.owner = owner
      return emitPage(page, 'signIn', isNew)
    }))
  },
  guard(guard: Guard) {
    guards.add(guard)
    return () => guards.delete(guard)
  },
  get stack(): readonly Page[] {
    return state.stack
  },
  get top(): Page | undefined {
    return state.stack.at(-1)
  },
  /** True while a page, or a view over it, is being fetched: taps on the old one would open it twice. */
  get busy() {
    return state.fetched > 0
  },
}

export const holdsWords = (page: Page) => [...page.unsaved ?? []].some(isUnsaved => isUnsaved())

/** Every page that is kept alive, the oldest first: a page that changes its place among the others loses where it was scrolled to. */
export const livePages = computed(() => [...new Set([...state.tabs, ...state.stack])].sort((a, b) => a.id - b.id))
