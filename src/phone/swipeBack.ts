import { pages } from './pages'

/** A page moves once the finger clearly means it. */
const SLACK = 10

/** iPhones have no back key: a finger from the left edge draws the page aside. */
export function followSwipes(screen: HTMLElement) {
  screen.addEventListener('pointerdown', (start) => {
    const page = (start.target as Element).closest<HTMLElement>('.page')
    const { left, width } = screen.getBoundingClientRect()
    // Only what slid in from the side leaves that way.
    if (!page || start.clientX - left > 24 || pages.stack.length < 2 || pages.top!.style.animation !== 'slide')
      return

    const listening = new AbortController()
    const listen = (name: 'pointermove' | 'pointerup' | 'pointercancel', fn: (event: PointerEvent) => void) =>
      screen.addEventListener(name, fn, { signal: listening.signal })
    let way = 0

    listen('pointermove', ({ clientX, pointerId }) => {
      way = Math.max(0, clientX - start.clientX - SLACK)
      if (!way)
        return
      // What lies under the finger at the end has not been tapped.
      screen.setPointerCapture(pointerId)
      screen.classList.add('swiping')
      Object.assign(page.style, { transform: `translateX(${way}px)`, transition: 'none' })
    })

    async function end(isBack: boolean) {
      listening.abort()
      page!.style.transition = ''
      if (isBack)
        await pages.systemBack()
      // From here the page goes on its way out, or back when it may not leave.
      page!.style.transform = ''
      screen.classList.remove('swiping')
    }
    listen('pointerup', () => void end(way > width / 3))
    listen('pointercancel', () => void end(false))
  })
}
