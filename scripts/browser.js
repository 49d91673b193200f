import { accessSync, constants, readFileSync } from 'node:fs'
import { delimiter, join } from 'node:path'

/** The phone that tests and pictures use. */
export const phone = {
  viewport: { width: 390, height: 844 },
  deviceScaleFactor: 2,
  isMobile: true,
  hasTouch: true,
  locale: 'zh-CN',
  timezoneId: 'Asia/Shanghai',
}

// The back end of tests and pictures runs in this process, and writes times as text.
process.env.TZ = phone.timezoneId

/** A phone has the app's files at hand: nothing packs them on the way. */
export function unpacked() {
  return {
    name: 'unpacked',
    configurePreviewServer: ({ middlewares }) => void middlewares.use(({ headers }, _, next) => {
      delete headers['accept-encoding']
      next()
    }),
  }
}

/** The browser named by CHROMIUM, or the first one on the PATH: best the shell, which draws no window around each phone. */
export function findChromium() {
  const names = ['chromium-headless-shell', 'chromium', 'chromium-browser', 'google-chrome']
  const places = (process.env.PATH ?? '').split(delimiter).filter(Boolean)
  return process.env.CHROMIUM || names.flatMap(name => places.map(place => join(place, name))).find(isProgram)
}

/** Whether this is Debian, and ours to install packages on. */
export function mayInstall() {
  try {
    return process.getuid?.() === 0 && /^ID=debian$/m.test(readFileSync('/etc/os-release', 'utf8'))
  }
  catch {
    return false
  }
}

/** @param {string} file */
function isProgram(file) {
  try {
    accessSync(file, constants.X_OK)
    return true
  }
  catch {
    return false
  }
}
