import { App } from '@capacitor/app'
import { reactive } from 'vue'
import { device } from './device'
import { createEvents } from './events'
import { signals, simulated } from './simulate'

const life = createEvents<{ show: [], hide: [], error: [error: unknown] }>()
let inFront = true

export const app = reactive({
  /** Set once the app has quit where the system cannot end it: the screen offers a new start. */
  closed: false,
  /** Set while the system's chooser for files is open. */
  isChoosing: false,

  /** The app comes back to the foreground; its start is not reported. Gives what ends the listening, as the next one does. */
  onShow(fn: () => void) {
    life.on('show', fn)
    return () => life.off('show', fn)
  },
  onHide(fn: () => void) {
    life.on('hide', fn)
    return () => life.off('hide', fn)
  },
  /** Errors that nobody caught, rejected promises included. */
  onError: (fn: (error: unknown) => void) => life.on('error', fn),

  async quit() {
    if (!simulated) {
      // iOS lets no app end itself.
      const ended = await App.exitApp().then(() => true, () => false)
      if (ended)
        return
    }
    move(false)
    app.closed = true
  },

  /** Whoever keeps something when the app leaves the screen does so now. */
  leave: () => move(false),

  /** Starts anew at the first page. */
  restart() {
    history.replaceState(null, '', location.pathname + location.search)
    location.reload()
  },
})

function move(toFront: boolean) {
  // Several sources may report the same change.
  if (inFront === toFront || app.closed)
    return
  inFront = toFront
  life.emit(toFront ? 'show' : 'hide')
}

/** The phone's own back key. */
export function onBackKey(fn: () => void) {
  if (simulated)
    signals.on('backKey', fn)
  else
    void App.addListener('backButton', fn)
}

addEventListener('error', ({ error, message }) => {
  // Only says that something is measured again in the next frame.
  if (!message.startsWith('ResizeObserver loop'))
    life.emit('error', error ?? message)
})
addEventListener('unhandledrejection', ({ reason }) => life.emit('error', reason))

if (simulated) {
  signals.on('background', () => move(false))
  signals.on('foreground', () => move(true))
  document.addEventListener('visibilitychange', () => move(!document.hidden))
}
else if (device.info().osName === 'android') {
  // It pauses the app under each of its own questions, too: only who was stopped has left, unless for the chooser.
  let isAtChooser = false
  void App.addListener('appStateChange', ({ isActive }) => {
    // Not every web view tells when nothing was chosen.
    if (isAtChooser)
      app.isChoosing = false
    isAtChooser = !isActive && app.isChoosing
    move(isActive || isAtChooser)
  })
}
else {
  void App.addListener('pause', () => move(false))
  void App.addListener('resume', () => move(true))
}
