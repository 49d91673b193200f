import { mkdirSync, rmSync, writeFileSync } from 'node:fs'
import { resolve } from 'node:path'
import { gzipSync } from 'node:zlib'
import { chromium } from '@playwright/test'
import { build, preview, runnerImport } from 'vite'
import { findChromium, phone, unpacked } from './browser.js'

// The built app beside an empty Vue page, what a thousand pages leave in memory,
// how the messages tab bears ten thousand pushed frames, how a conversation of ten thousand messages scrolls and grows,
// and how a hundred people are swiped through.
// `npm run bench longTalk` runs that part alone.

const folder = resolve('node_modules/.bench')
mkdirSync(`${folder}/empty`, { recursive: true })
writeFileSync(`${folder}/empty/index.html`, '<!doctype html><div id="app"></div><script type="module" src="./main.js"></script>')
writeFileSync(`${folder}/empty/main.js`, 'import { createApp, h } from "vue"\ncreateApp({ render: () => h("p", "Zolvan") }).mount("#app")')

// Where each request comes from is noted while the code is read, not in the middle of a visit: without a tool watching, nobody asks.
const browser = await chromium.launch({ executablePath: findChromium(), args: ['--js-flags=--no-enable-lazy-source-positions'] })
const empty = await serve('empty-built', { configFile: false, root: `${folder}/empty` })
const app = await serve('app', {})

const parts = {
  firstVisit: async () => ({ 'empty Vue page': await firstVisit(empty, 'p'), 'Zolvan, first cards': await firstVisit(app, 'article') }),
  scrollCards: () => scrollCards(app, 2000),
  openAndClose: () => openAndClose(app, 1000),
  pushFrames: () => pushFrames(app, 10_000, 1000),
  longTalk: () => longTalk(app, 10_000),
  swipeCards: () => swipeCards(app, 100),
}
const asked = process.argv.slice(2)
for (const part of asked.length ? asked : Object.keys(parts))
  console.table(await parts[part]())

rmSync(folder, { recursive: true })
process.exit()

async function serve(name, options) {
  const common = { ...options, plugins: [unpacked()], logLevel: 'error', preview: { port: 0 }, build: { outDir: `${folder}/${name}`, emptyOutDir: true } }
  await build(common)
  return (await preview(common)).resolvedUrls.local[0]
}

async function newPage(url) {
  const page = await browser.newPage(phone)
  await page.addInitScript(() => {
    localStorage.setItem('phone.privacyAgreed', 'true')
    // Nobody is asked for their place in the middle of it.
    localStorage.setItem('systemPermissions', '{"promptGetLocation":1}')
  })
  await page.goto(url)
  return page
}

/** The median of seven visits by browsers that know nothing yet. */
async function firstVisit(url, selector) {
  const visits = []
  while (visits.length < 7) {
    const page = await newPage('about:blank')
    // Timed inside the page: the way to this process does not count.
    await page.addInitScript((selector) => {
      const look = () => document.querySelector(selector) ? window.shownAt = performance.now() : requestAnimationFrame(look)
      look()
    }, selector)
    await page.goto(url)
    const shownAt = await page.waitForFunction(() => window.shownAt).then(handle => handle.jsonValue())
    const files = await page.evaluate(until => performance.getEntriesByType('resource').filter(({ startTime }) => startTime < until).map(({ name }) => name), shownAt)
    visits.push({ ms: Math.round(shownAt), files })
    await page.context().close()
  }
  const { ms, files } = visits.sort((a, b) => a.ms - b.ms)[3]
  const code = files.filter(name => /\.(?:js|css)$/.test(name))
  const bodies = await Promise.all(code.map(async name => gzipSync(await (await fetch(name)).text())))
  return { 'kB of script and style, gzipped': kilo(bodies.reduce((sum, { length }) => sum + length, 0)), 'requests': files.length + 1, ms }
}

/** Two thousand cards in two columns under a finger that does not rest, on a phone four times as slow as this machine. */
async function scrollCards(url, cards) {
  const { origin } = new URL(url)
  const covers = ['surfing', 'tea-field', 'kayak', 'cherry-blossom', 'night-camp', 'skiing']
  const list = Array.from({ length: cards }, (_, id) => id % 4
    ? { id, label_id: '6', room_id: '201', file: `cover/${covers[id % 6]}.png`, url: '', title: '环湖四十二公里，最后一段顺风'.slice(0, 6 + id % 9), picture: `face/${id % 9}.png`, name: '安安', is_like: '0', like_num: id }
    : { id, room: '1', name: '环湖骑行', picture: `cover/${covers[id % 6]}.png`, file: `cover/${covers[id % 6]}.png`, member: id, brief_introduction: '周日九点少年宫出发', is_member: '0' })
  await fetch(`${origin}/dev/next`, { method: 'POST', body: JSON.stringify({ path: '/circle/circle-card-mode', reply: { code: 200, msg: '', data: { list, end: '' } } }) })
  const page = await newPage(url)
  await page.getByText('环湖骑行').first().waitFor()
  await (await page.context().newCDPSession(page)).send('Emulation.setCPUThrottlingRate', { rate: 4 })
  return { [`${cards} cards`]: smoothness(await drawnFrames(page, -14_400, 1440)) }
}

/** How long each picture stood on the screen while somebody scrolled so many pixels (down: below 0), at so many a second. */
async function drawnFrames(page, yDistance, speed) {
  const devtools = await page.context().newCDPSession(page)
  await browser.startTracing(page, { categories: ['viz'] })
  await devtools.send('Input.synthesizeScrollGesture', { x: 195, y: 500, yDistance, speed, gestureSourceType: 'mouse', preventFling: true })
  const { traceEvents } = JSON.parse(await browser.stopTracing())
  const times = traceEvents.filter(({ name }) => name === 'Display::DrawAndSwap').map(({ ts }) => ts / 1000).sort((a, b) => a - b)
  return times.slice(1).map((time, index) => time - times[index])
}

function smoothness(frames) {
  const sorted = frames.toSorted((a, b) => a - b)
  const sum = frames.reduce((total, time) => total + time, 0)
  return {
    'frames a second': Math.round(1000 * frames.length / sum),
    'slowest of a hundred, ms': Math.round(sorted[Math.floor(sorted.length * 0.99)]),
    'longest frame, ms': Math.round(sorted.at(-1)),
  }
}

/** One card after the other, as quickly as a finger can, on a phone four times as slow as this machine. */
async function swipeCards(url, cards) {
  const { origin } = new URL(url)
  const { module: { signIn, storageState } } = await runnerImport('./tests/signIn.ts')
  const page = await browser.newPage({ ...phone, storageState: storageState(origin, { 'phone.privacyAgreed': true, ...await signIn(origin, '13800000001') }) })
  await page.goto(`${url}#/pages/find/index`)
  await page.locator('.stack').waitFor()
  const devtools = await page.context().newCDPSession(page)
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  const swipe = async (times) => {
    while (times--) {
      await devtools.send('Input.synthesizeScrollGesture', { x: 195, y: 500, yDistance: -844, speed: 3000, gestureSourceType: 'mouse', preventFling: true })
      await page.waitForTimeout(300)
    }
  }
  // Every picture has been seen once.
  await swipe(20)
  const before = await memoryOf(devtools)
  // The browser names the frames that took over 50 ms, and for how long the app kept it busy.
  await page.evaluate(() => {
    window.long = []
    new PerformanceObserver(list => window.long.push(...list.getEntries())).observe({ type: 'long-animation-frame' })
  })
  await swipe(cards)
  const { passed, long } = await page.evaluate(() => ({
    passed: document.querySelector('.stack').scrollTop / 844,
    long: window.long.map(({ duration, blockingDuration }) => ({ duration, blockingDuration })),
  }))
  const frames = {
    'frames over 50 ms': long.length,
    'longest, ms': Math.round(Math.max(0, ...long.map(({ duration }) => duration))),
    'kept busy, ms': Math.round(Math.max(0, ...long.map(({ blockingDuration }) => blockingDuration))),
  }
  return { before, [`after ${cards} cards`]: { ...await memoryOf(devtools), ...frames, 'cards passed': passed } }
}

async function memoryOf(devtools) {
  await devtools.send('HeapProfiler.collectGarbage')
  await devtools.send('HeapProfiler.collectGarbage')
  const { usedSize } = await devtools.send('Runtime.getHeapUsage')
  const { nodes, jsEventListeners } = await devtools.send('Memory.getDOMCounters')
  return { 'kB in memory': kilo(usedSize), nodes, 'listeners': jsEventListeners }
}

async function openAndClose(url, times) {
  const page = await newPage(url)
  const devtools = await page.context().newCDPSession(page)
  const measure = () => memoryOf(devtools)
  const walk = times => page.evaluate(async (times) => {
    const top = async (route) => {
      while (document.querySelector('.page:not([inert], .page-leave-active)')?.dataset.route !== route)
        await new Promise(requestAnimationFrame)
    }
    for (let time = 0; time < times; time++) {
      location.hash = '/pages/util/agreement?code=2'
      await top('pages/util/agreement')
      history.back()
      await top('pages/index/index')
    }
    await new Promise(resolve => setTimeout(resolve, 1000))
  }, times)

  // The browser compiles what runs often: that is over before the count begins.
  await walk(200)
  const before = await measure()
  await walk(times)
  return { before, [`after ${times} pages`]: await measure() }
}

/** Frames that come as fast as the page takes them, into a list that is on screen. */
async function pushFrames(url, frames, conversations) {
  const { origin } = new URL(url)
  const { module: { signIn, storageState } } = await runnerImport('./tests/signIn.ts')
  const history = Array.from({ length: conversations }, (_, id) => ({ type: 'friend', friend_id: `f${id}`, name: `朋友${id}`, picture: '', message: '你好', message_count: 0, time: '9:00' }))
  const reply = { code: 200, msg: '', data: { contacts: {}, server: [], history } }
  await fetch(`${origin}/dev/next`, { method: 'POST', body: JSON.stringify({ path: '/live-chat/chat', times: 9, reply }) })
  const page = await browser.newPage({ ...phone, storageState: storageState(origin, { 'phone.privacyAgreed': true, ...await signIn(origin, '13800000001') }) })
  await page.addInitScript(() => {
    const { WebSocket } = window
    window.WebSocket = class extends WebSocket {
      constructor(...options) {
        super(...options)
        window.connection = this
      }
    }
  })
  await page.goto(`${url}#/pages/chat/index`)
  await page.getByText('朋友0', { exact: true }).waitFor()
  await page.waitForTimeout(1000)
  const { seconds, longest } = await page.evaluate(async ({ frames, conversations }) => {
    let longest = 0
    new PerformanceObserver(list => longest = Math.max(longest, ...list.getEntries().map(({ duration }) => duration))).observe({ type: 'longtask' })
    const nextTask = () => new Promise((resolve) => {
      const { port1, port2 } = new MessageChannel()
      port1.onmessage = () => {
        port1.close()
        resolve()
      }
      port2.postMessage('')
    })
    const began = performance.now()
    for (let number = 0; number < frames; number++) {
      const send_id = `f${number * 7919 % conversations}`
      const frame = { type: 'friend', send_id, message: number === frames - 1 ? '最后一条' : `第${number}条`, message_id: `${number}`, status: '0', bz: '', name: `朋友${send_id.slice(1)}`, picture: '', send_time_group: '9:01' }
      window.connection.dispatchEvent(new MessageEvent('message', { data: JSON.stringify(frame) }))
      await nextTask()
    }
    while (!document.querySelector('.page:not([inert])').textContent.includes('最后一条'))
      await new Promise(requestAnimationFrame)
    const seconds = (performance.now() - began) / 1000
    await new Promise(resolve => setTimeout(resolve, 500))
    return { seconds, longest }
  }, { frames, conversations })
  return { [`${frames} frames into ${conversations} conversations`]: { 'frames a second': Math.round(frames / seconds), 'longest block, ms': longest ? Math.round(longest) : 'under 50' } }
}

/** A conversation from its newest message to its first, and a hundred new ones a second while somebody types, on a slow phone. */
async function longTalk(url, count) {
  const { origin } = new URL(url)
  const { module: { signIn, storageState } } = await runnerImport('./tests/signIn.ts')
  const rule = rule => fetch(`${origin}/dev/next`, { method: 'POST', body: JSON.stringify(rule) })
  const { rows, mention } = talk(count)
  // Other parts may have left answers behind.
  await fetch(`${origin}/dev/reset`, { method: 'POST' })
  const reply = data => ({ code: 200, msg: '', data })
  await rule({ path: '/live-chat/ante-appoint', reply: reply({ sql: rows.toReversed() }) })

  const page = await browser.newPage({ ...phone, storageState: storageState(origin, { 'phone.privacyAgreed': true, 'RoomLeftSlideGuidance': '1', ...await signIn(origin, '13800000001') }) })
  // A mention at the very beginning brings everything: nothing lies further back.
  await page.route('**/live-chat/chat-record?*', route =>
    route.fulfill({ json: reply(/[?&]page=1&/.test(route.request().url()) ? { sql: rows.slice(-20), ante: [mention] } : { sql: [] }) }))
  const devtools = await page.context().newCDPSession(page)
  await page.goto(`${url}#/pages/chat/index`)
  const top = page.locator('.page:not([inert])')
  await top.getByRole('listitem').filter({ hasText: '周三羽毛球夜场' }).first().click()
  await top.getByText('有人@我').click()
  await top.getByText('第0条').waitFor()
  await page.waitForTimeout(1500)

  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 4 })
  // Twenty throws, from the newest message to the first one. No finger throws a list faster than 8000 pixels a second.
  const frames = []
  for (let number = 0; number < 20; number++) {
    await page.evaluate((share) => {
      const box = document.querySelector('.page:not([inert]) .box')
      box.scrollTop = (box.scrollHeight - box.clientHeight - 8000) * share
    }, number / 19)
    await page.waitForTimeout(800)
    // Towards older messages.
    frames.push(...await drawnFrames(page, 8000, 8000))
  }
  await devtools.send('HeapProfiler.collectGarbage')
  const { usedSize } = await devtools.send('Runtime.getHeapUsage')
  const { nodes } = await devtools.send('Memory.getDOMCounters')

  await page.evaluate(() => document.querySelector('.page:not([inert]) .box').scrollTop = 0)
  const field = top.getByRole('textbox', { name: '消息' })
  await field.click()
  await page.evaluate(() => {
    window.blocks = [0]
    new PerformanceObserver(list => window.blocks.push(...list.getEntries().map(({ duration }) => duration))).observe({ type: 'longtask' })
  })
  let number = count
  const pushing = setInterval(() => {
    for (let more = 0; more < 5; more++) {
      const frame = { type: 'room', send_id: '201', send_id_people: '1002', name: '周三羽毛球夜场', name_: '阿杰', picture: '', message: `第${++number}条`, message_id: `${number}`, status: '0', bz: '', SignUrl: '', send_time: 1, send_time_group: '' }
      void fetch(`${origin}/dev/push`, { method: 'POST', body: JSON.stringify({ user_id: '1001', frame }) })
    }
  }, 50)
  await field.pressSequentially('一百条消息进来的时候我还在打字', { delay: 200 })
  clearInterval(pushing)
  const longest = await page.evaluate(() => Math.max(...window.blocks))
  await page.context().close()
  return { [`${count} messages, processor slowed four times`]: { ...smoothness(frames), 'nodes': nodes, 'kB in memory': kilo(usedSize), 'longest block while typing, ms': longest ? Math.round(longest) : 'under 50' } }
}

/** Talk of different heights, the oldest first. */
function talk(count) {
  const pictures = JSON.stringify({ url: ['cover/shuttlecock.png', 'cover/picnic.png'] })
  const rows = Array.from({ length: count }, (_, id) => ({
    id: String(id + 1),
    user_id: id % 3 ? '1002' : '1001',
    name: id % 3 ? '阿杰' : '小林',
    picture: 'face/66.png',
    content: id % 9 === 4 ? '[图片]' : `第${id}条 ${'今晚八点老地方见'.repeat(id % 7)}`,
    status: id % 9 === 4 ? '15' : '0',
    bz: id % 9 === 4 ? pictures : '',
    send_time: 1_700_000_000 + id * 60,
  }))
  return { rows, mention: { id: '1', record_id: '1' } }
}

function kilo(bytes) {
  return Number((bytes / 1000).toFixed(1))
}
