/*
 * Imports the modules for requests, secrets, HTML and toasts inside the page and calls them there,
 * without going through the app's screens. Module addresses are passed as arguments, because a
 * function given to page.evaluate runs in the browser and sees nothing of the test's scope. What
 * comes back has to be serialisable, so outcomes are reduced to strings, flags and plain objects.
 * Network behaviour is set with page.route before the call that meets it.
 */
import { expect, test } from './app'

// The abilities that lean on the browser itself, each called straight from its module.
const http = '/src/phone/http.js'
const secrets = '/src/phone/secrets.js'
const sanitizer = '/src/phone/sanitize.js'

test.use({ sources: true })
test.beforeEach(({ page }) => page.goto('/'))

test('other people\'s HTML keeps its text and nothing that runs, loads a frame or covers the app', async ({ page }) => {
  // Pairs of input and expected output. An empty output means that an element goes with all it
  // holds, as svg, iframe, form and math do. Browsers ignore line breaks inside a scheme and its
  // letter case, so java&#10;script: has to be caught as well. Of styles, harmless ones such as
  // color stay, while position, a negative margin or a calc line height are dropped.
  const cases = [
    ['<p>你好<script>alert(1)</script></p>', '<p>你好</p>'],
    ['<img src=x onerror=alert(1)>', '<img src="x">'],
    ['<svg onload=alert(1)><a href="javascript:alert(1)">x</a></svg>', ''],
    ['<a href="java&#10;script:alert(1)">x</a>', '<a>x</a>'],
    ['<a href=" JAVASCRIPT:alert(1)">x</a>', '<a>x</a>'],
    ['<a href="data:text/html,x">x</a>', '<a>x</a>'],
    ['<a href="/pages/util/agreement?code=2" target="_top">x</a>', '<a href="/pages/util/agreement?code=2">x</a>'],
    ['<img src="data:image/png;base64,AA=="><img src="data:text/html,x">', '<img src="data:image/png;base64,AA=="><img>'],
    ['<iframe src="https://a.b"></iframe><form action="/x"><input name="a"></form>', ''],
    ['<div class="fixed" id="phone" style="position:fixed;inset:0;background:url(//a.b);color:red">x</div>', '<div style="color: red">x</div>'],
    ['<p style="margin-top:20px;margin-bottom:-20px;line-height:calc(0px - 9em);background-color:#0f0">x</p>', '<p style="background-color: rgb(0, 255, 0); margin-top: 20px">x</p>'],
    ['<math><mtext><table><mglyph><style><img src=x onerror=alert(1)></style>', ''],
  ]
  const results = await page.evaluate(async ([module, cases]) => {
    const { sanitize } = await import(module)
    return cases.map(([html]) => sanitize(html))
  }, [sanitizer, cases] as const)
  expect(results).toEqual(cases.map(([, safe]) => safe))
})

test('a secret survives a reload, unreadable in every store', async ({ page }) => {
  await page.evaluate(async (module) => {
    const { secrets } = await import(module)
    // Not awaited: the calls take effect in their order all the same.
    void secrets.set('old', 'token-1')
    void secrets.remove('old')
    // Both writes are under way at once and the later call has to win. Its value is not plain
    // ASCII, so the text encoding is tried as well.
    await Promise.all([secrets.set('token', 'token-1'), secrets.set('token', 'token-二')])
  }, secrets)
  await page.reload()
  const kept = await page.evaluate(async (module) => {
    const { secrets } = await import(module)
    const database = await new Promise<IDBDatabase>((resolve) => {
      const request = indexedDB.open('phone')
      request.onsuccess = () => resolve(request.result)
    })
    const entries = await new Promise<any[]>((resolve) => {
      const request = database.transaction('secrets').objectStore('secrets').getAll()
      request.onsuccess = () => resolve(request.result)
    })
    // A removed name and one never set both give an empty string. The search for clear text covers
    // the raw stored bytes and localStorage. The list of keys has one flag for each key found, so
    // [false] means a single key, which can be used but not exported.
    return {
      values: [await secrets.get('token'), await secrets.get('old'), await secrets.get('never')],
      readable: entries.some(entry => entry.data && new TextDecoder().decode(entry.data).includes('token'))
        || JSON.stringify({ ...localStorage }).includes('token-'),
      exportable: entries.filter(entry => entry instanceof CryptoKey).map(key => key.extractable),
    }
  }, secrets)
  expect(kept).toEqual({ values: ['token-二', '', ''], readable: false, exportable: [false] })
})

test('a call that gets no usable answer rejects with a failure record', async ({ page }) => {
  // A handler that neither answers nor aborts leaves the request hanging, so only a timeout or an
  // abort can end it.
  await page.route('**/silent', () => {})
  await page.route('**/refused', route => route.abort())
  await page.route('**/missing.png', route => route.fulfill({ status: 404 }))
  const failures = await page.evaluate(async (module) => {
    const { download, phoneFile, request, upload } = await import(module)
    const stopped = upload({ url: '/silent', file: phoneFile(new Blob(['x']), 'x.txt') })
    // abort is handed over without its object, so it has to work without this.
    setTimeout(stopped.abort, 20)
    const calls: [string, Promise<unknown>][] = [
      ['refused', request({ url: '/refused' })],
      ['late', request({ url: '/silent', timeout: 50 })],
      ['stopped', stopped.done],
      ['unsendable', request({ url: '/silent', headers: { 'not a name': '1' } })],
      ['missing', download({ url: '/missing.png' })],
    ]
    window.phone.network('none')
    calls.push(['offline', request({ url: '/' })])
    // A call that wrongly succeeds gives its name instead of a type, so a failing comparison tells
    // which one it was.
    return Promise.all(calls.map(([name, call]) => call.then(() => name, reason => typeof reason.errMsg)))
  }, http)
  expect(failures).toEqual(Array.from({ length: 6 }).fill('string'))
})

test('an upload sends its fields before the file, and any status is an answer', async ({ page }) => {
  // The reply repeats the body it was sent, which lets the test read the form from the answer.
  await page.route('**/store', route => route.fulfill({ status: 500, body: route.request().postData() ?? '' }))
  const answer = await page.evaluate(async (module) => {
    const { phoneFile, upload } = await import(module)
    return upload({ url: '/store', name: 'picture', file: phoneFile(new Blob(['pixels']), '图.png'), fields: { size: 6 } }).done
  }, http)
  expect(answer.status).toBe(500)
  // The pattern matches from left to right, so size has to stand before the picture and its bytes.
  expect(answer.text).toMatch(/name="size"\s+6[\s\S]*name="picture"; filename="图\.png"[\s\S]*pixels/)
})

test('a toast lets touches through, and only a mask holds them back', async ({ page }) => {
  const touched = async (mask: boolean) => {
    await page.evaluate(async ([ui, mask]) => (await import(ui)).toast('稍等', { mask, duration: 60_000 }), ['/src/phone/ui.js', mask] as const)
    // elementFromPoint gives the element that would take a touch at the text's corner, passing
    // over those that ignore pointers. The nearest known ancestor then names the layer that was
    // hit.
    return page.getByText('稍等').evaluate((text) => {
      const { left, top } = text.getBoundingClientRect()
      return document.elementFromPoint(left, top)!.closest('.page, .phone-mask, .van-toast')?.classList[0]
    })
  }
  await expect.poll(() => touched(false)).toBe('page')
  // Both toasts bear the same text, and evaluate throws when a locator matches two elements, so
  // the new toast has to replace the old one.
  expect(await touched(true)).toBe('phone-mask')
})
