import type { InjectionKey } from 'vue'
import type { BackFrom, Page, PageEvents, Signs } from './pages'
import { hasInjectionContext, inject, onBeforeMount, onBeforeUnmount } from 'vue'
import { pages } from './pages'

export const pageKey: InjectionKey<Page> = Symbol('page')

/** The page in which this component stands. */
export function usePage() {
  const page = inject(pageKey)
  if (!page)
    throw new Error('usePage belongs in the setup of a page or of a component on it')
  return {
    id: page.id,
    route: page.route,
    get url() { return page.url },
    get query() { return page.query },
    get title() { return page.title },
    set title(title: string) { page.title = title },
    /** The phone's time and battery: light ones above a dark picture. */
    get signs() { return page.signs ?? 'dark' },
    set signs(signs: Signs) { page.signs = signs },
    /** Nobody has gone on to another page, or back. */
    get isOnTop() { return pages.top?.id === page.id },
    /** Closes this page and no other, even when it is called late. */
    close: () => pages.close(page),
    /** The one answer to `pages.ask`: closes this page, then the caller hears. */
    answer: (value: unknown) => pages.answer(page, value),
  }
}

/** The values of the page's address, decoded. */
export function usePageQuery<T extends { [K in keyof T]?: string } = Record<string, string>>(): Partial<T> {
  return usePage().query as Partial<T>
}

function listen<K extends keyof PageEvents>(name: K) {
  return (listener: (...args: PageEvents[K]) => unknown) => {
    const page = hasInjectionContext() ? inject(pageKey, undefined) : undefined
    if (!page)
      return
    const all = (page.listeners[name] ??= new Set() as never) as Set<typeof listener>
    all.add(listener)
    onBeforeUnmount(() => all.delete(listener))
  }
}

const onReload = listen('load')

/** Before the page is first drawn, and again when a kept tab is relaunched with other values. */
export function onLoad<T extends { [K in keyof T]?: string } = Record<string, string>>(listener: (query: Partial<T>) => unknown) {
  const page = inject(pageKey, undefined)
  onBeforeMount(() => void listener((page?.query ?? {}) as Partial<T>))
  onReload(query => listener(query as Partial<T>))
}

export const onReady = listen('ready')
/** Each time the page comes to the top, also when a dialog above it has closed. */
export const onShow = listen('show')
export const onHide = listen('hide')
export const onPageScroll = listen('scroll')
export const onBarButton = listen('barButton')
/** The sign-in waits for what the listener promises. */
export const onSignIn = listen('signIn')
export const onUnload = (listener: () => unknown) => onBeforeUnmount(() => void listener())

/** Tells whether something written here would go with the page: nothing takes that away unasked. */
export function holdWords(isUnsaved: () => boolean) {
  const page = inject(pageKey, undefined)
  if (page)
    (page.unsaved ??= new Set()).add(isUnsaved)
  onBeforeUnmount(() => page?.unsaved?.delete(isUnsaved))
}

/** Return true to stay on the page. What has come last hears first; the function given back makes this one the last. */
export function onBack(handler: (from: BackFrom) => boolean | void) {
  const page = inject(pageKey, undefined)
  const raise = () => {
    page?.backHandlers.delete(handler)
    page?.backHandlers.add(handler)
  }
  raise()
  onBeforeUnmount(() => page?.backHandlers.delete(handler))
  return raise
}
