/*
 * Takes one picture of one page as a phone shows it, driven by the command line. The address
 * becomes the hash route and, without a second argument, the file name. Server, browser and
 * sign-in helpers are got ready side by side; consent and login then go into the browser's storage
 * before the page first loads. The steps run on the open page in the order typed, and `settled`
 * waits after the load and after each step, going by the requests counted in `loading`. The
 * picture comes last.
 */
import { mkdirSync } from 'node:fs'
import { dirname } from 'node:path'
import { parseArgs } from 'node:util'
import { chromium } from '@playwright/test'
import { createLogger, createServer, runnerImport } from 'vite'
import { findChromium, phone } from './browser.js'

const help = `Opens a page as a demo person and saves a picture of it.

  npm run look -- /pages/util/setUp [file.png]

  --os ios            on an iPhone (android otherwise)
  --as 13800000002    as another person
  --out               without a login
  --fresh             before the consent to the agreements
  --next '{"path": "/home/info", "status": 500}'   what the next calls of a path get
  --height 2000       a taller phone, for a long page
  --width 320         a narrower one
  --letters 130       as large as the phone's settings make them, in percent
  --url http://…      uses a running server, which is faster than starting one

Steps on the open page, in the order given:
  --click 文字        --type 文字        --wait 300        --run "phone.backKey()"`

/**
 * `values` groups options by name, which loses the order between a click and a type. `tokens`
 * keeps it, so the steps are read from there.
 */
const { values: options, positionals: [address, file], tokens } = parseArgs({
  allowPositionals: true,
  tokens: true,
  options: {
    os: { type: 'string', default: 'android' },
    as: { type: 'string', default: '13800000001' },
    out: { type: 'boolean' },
    fresh: { type: 'boolean' },
    next: { type: 'string', multiple: true, default: [] },
    url: { type: 'string' },
    height: { type: 'string', default: '844' },
    width: { type: 'string', default: '390' },
    letters: { type: 'string', default: '100' },
    click: { type: 'string', multiple: true },
    type: { type: 'string', multiple: true },
    wait: { type: 'string', multiple: true },
    run: { type: 'string', multiple: true },
  },
})

if (!address) {
  console.log(help)
  process.exit()
}

/**
 * `#/pages/util/setUp` and `pages/util/setUp` both become `/pages/util/setUp`, and the picture
 * `shots/util-setUp.png`. A query stays in the address but not in the file name.
 */
const url = `/${address.replace(/^[#/]+/, '')}`
const picture = file ?? `shots/${url.split('?')[0].replace('/pages/', '').replaceAll('/', '-')}.png`

const [server, browser, { module: { signIn, storageState } }] = await Promise.all([
  options.url ? undefined : startServer(),
  chromium.launch({ executablePath: findChromium() }),
  runnerImport('./tests/signIn.ts'),
])
/**
 * With port 0 the system picks a free port, so the address is known only once the server listens.
 */
const { origin } = new URL(options.url ?? server.resolvedUrls.local[0])

for (const rule of options.next)
  await fetch(`${origin}/dev/next`, { method: 'POST', body: rule })
/**
 * Spreading `false` adds nothing: `--fresh` leaves the consent out, and with `--out` nobody is
 * signed in at all.
 */
const values = { ...!options.fresh && { 'phone.privacyAgreed': true }, ...!options.out && await signIn(origin, options.as) }
const page = await browser.newPage({ ...phone, viewport: { width: Number(options.width), height: Number(options.height) }, storageState: storageState(origin, values) })
page.on('pageerror', error => console.log('Error:', error.message))
page.on('console', message => ['error', 'warning'].includes(message.type()) && console.log('Console:', message.text(), message.location().url))

/**
 * Requests under way, listened for before the page opens. A failed one must leave too, or
 * `settled` would wait for it until its tries run out.
 */
const loading = new Set()
page.on('request', request => loading.add(request))
page.on('requestfinished', request => loading.delete(request))
page.on('requestfailed', request => loading.delete(request))

// This function runs inside the page and can't see this script's variables, so the size is passed
// in.
await page.addInitScript(letters => addEventListener('DOMContentLoaded', () => document.documentElement.style.textSizeAdjust = `${letters}%`), options.letters)
await page.goto(`${origin}/?os=${options.os}#${url}`)
await page.locator('.page:not([inert])').first().waitFor({ timeout: 20_000 })
await settled()

const steps = {
  click: async (text) => {
    // The top page and what the phone shows above it.
    const screen = page.locator('.pages:not([inert]) > .page:not([inert], .page-leave-active), #phone > :not(.pages)')
    const find = exact => screen.getByText(text, { exact }).or(screen.getByLabel(text, { exact })).or(screen.getByPlaceholder(text, { exact })).filter({ visible: true })
    const exact = find(true)
    // An exact match wins over one that merely contains the text. `count` doesn't wait, so it
    // relies on the page having settled.
    await (await exact.count() ? exact : find(false)).first().click({ timeout: 5000 })
  },
  type: text => page.keyboard.insertText(text),
  wait: time => page.waitForTimeout(Number(time)),
  run: script => page.evaluate(script),
}
for (const token of tokens) {
  // Tokens also hold options such as `--os`, which are no steps.
  if (token.kind === 'option' && token.name in steps) {
    await steps[token.name](token.value)
    await settled()
  }
}

mkdirSync(dirname(picture), { recursive: true })
await page.screenshot({ path: picture })
console.log(picture, await page.evaluate(() => location.hash.slice(1)))
// The open browser and server would keep the process alive.
process.exit()

/** Until nothing has been loading, and nothing moving, for a moment. */
async function settled() {
  // Three calm looks in a row, 100 ms apart, are enough; a request under way starts the count
  // again. After 50 looks, about five seconds, it goes on regardless.
  for (let calm = 0, tries = 0; calm < 3 && tries < 50; tries++) {
    await page.waitForTimeout(100)
    calm = loading.size ? 0 : calm + 1
  }
}

async function startServer() {
  const logger = createLogger('error')
  // A source file that the page needs is broken: nothing will come up.
  logger.error = (message) => {
    console.log(message.split('\n').filter((line, index) => !index || line.includes('File:')).join('\n'))
    process.exit(1)
  }
  // Files that change meanwhile belong to the next picture.
  const server = await createServer({ customLogger: logger, server: { port: 0, watch: null } })
  return server.listen()
}
