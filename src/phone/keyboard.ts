import { reactive, watch } from 'vue'
import { phone, simulated } from './simulate'

export const keyboard = reactive({
  /** What the open keyboard takes of the phone's height, in pixels. */
  height: 0,

  hide() {
    const field = document.activeElement
    // A button keeps the focus: it gets it back when what it opened has closed.
    if (field instanceof HTMLElement && field.matches('input, textarea, [contenteditable]'))
      field.blur()
  },
})

// Only some phones do by themselves what the key says. Where a form searches, it still has to hear of it.
const lastKey = 'input[enterkeyhint="done"], input[enterkeyhint="search"]:not(form *)'
addEventListener('keydown', ({ key, isComposing, target }) => {
  if (key === 'Enter' && !isComposing && (target as Element).matches(lastKey))
    keyboard.hide()
})

// The bars of a browser come and go as well.
const LOWEST = 100

/** Some phones lay the keyboard over the page and push the page up. The styles take its height off the phone's instead. */
function cover(height: number) {
  document.documentElement.style.setProperty('--keyboard', `${height}px`)
  if (height) {
    scrollTo(0, 0)
    document.activeElement?.scrollIntoView({ block: 'nearest' })
  }
}

let full = { width: innerWidth, height: innerHeight }

function measure() {
  const covered = view ? document.documentElement.clientHeight - view.height * view.scale : 0
  // Others make the window smaller; a phone that is turned is another window.
  if (full.width !== innerWidth || full.height < innerHeight)
    full = { width: innerWidth, height: innerHeight }
  const over = covered > LOWEST ? covered : 0
  const taken = over || full.height - innerHeight
  cover(over)
  keyboard.height = taken > LOWEST ? taken : 0
}

const view = window.visualViewport
if (!simulated || matchMedia('(pointer: coarse)').matches)
  (view ?? window).addEventListener('resize', measure)

if (simulated) {
  const play = () => {
    const height = document.activeElement?.matches('input, textarea, [contenteditable]') ? phone.keyboard : 0
    if (height !== keyboard.height) {
      cover(height)
      keyboard.height = height
    }
  }
  watch(() => phone.keyboard, play, { flush: 'sync' })
  addEventListener('focusin', ({ target }) => phone.keyboard && (target as Element).matches('input, textarea, [contenteditable]') && play())
  // The next field may take the focus at once, and a tap ends before the keyboard has gone.
  addEventListener('focusout', () => phone.keyboard && setTimeout(play, 100))
}
