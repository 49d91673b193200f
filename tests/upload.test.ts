/*
 * Runs the app's own upload and cropping code inside the page and compares what the server has
 * stored, down to the colours. The modules are imported by their path, and their callbacks leave
 * what they get on `window` as `heard` or `cropped`, where the test waits for it. The app has to
 * ask for a file before `fromAlbum` can hand one over. Each test starts signed in on the agreement
 * page, to which the cropper returns.
 */
import type { Phone } from './app'
import { Buffer } from 'node:buffer'
import { expect, test } from './app'
import { button, file, fromAlbum, told } from './steps'

// What pages call.
test.use({ sources: true })
/**
 * Functions given to `evaluate` run in the browser and cannot see these constants, so the paths
 * are passed in as arguments.
 */
const pickers = '/src/services/pickers.js'
const api = '/src/services/upload.js'

const result = (phone: Phone) => phone.page.waitForFunction(() => (window as any).cropped).then(picture => picture.jsonValue() as Promise<{ src: string, originalSrc: string }>)

/** A picture of stripes, side by side. */
async function draw(phone: Phone, name: string, width: number, height: number, colours: string[]) {
  const text = await phone.page.evaluate(([width, height, colours]) => {
    const canvas = Object.assign(document.createElement('canvas'), { width, height })
    const context = canvas.getContext('2d')!
    colours.forEach((colour, index) => {
      // Four colours on a width of 800 give stripes of 200, starting at 0, 200, 400 and 600.
      context.fillStyle = colour
      context.fillRect(width / colours.length * index, 0, width / colours.length, height)
    })
    // What follows the comma of a data URL is the base64 text, which can cross from the browser to
    // the test as a plain string.
    return canvas.toDataURL('image/png').split(',')[1]!
  }, [width, height, colours] as const)
  return { name, mimeType: 'image/png', buffer: Buffer.from(text, 'base64') }
}

/** The size of a stored picture, and its colour near the left and the right edge. */
function look(phone: Phone, url: string) {
  return phone.page.evaluate(async (url) => {
    const picture = await createImageBitmap(await (await fetch(url)).blob())
    const context = new OffscreenCanvas(picture.width, picture.height).getContext('2d')!
    context.drawImage(picture, 0, 0)
    // Gives red, green and blue as text such as `255,0,0`, without the alpha value, from the sixth
    // row of the picture.
    const colour = (x: number) => [...context.getImageData(x, 5, 1, 1).data].slice(0, 3).join()
    return { size: [picture.width, picture.height], left: colour(5), right: colour(picture.width - 5) }
  }, url)
}

async function crop(phone: Phone, chosen: ReturnType<typeof file>, size = {}) {
  await phone.page.evaluate(async ([pickers, size]) => {
    const { mixinsCropper } = await import(pickers)
    // Not awaited: the cropper gets its file only from the next step, so waiting here would never
    // end.
    void mixinsCropper({ ...size, confirm: (picture: object) => Object.assign(window, { cropped: picture }) })
  }, [pickers, size] as const)
  await fromAlbum(phone, chosen)
  await phone.shows('pages/util/cropper')
}

test.beforeEach(async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/util/agreement?code=2')
})

test('uploads pictures to the server and videos to the storage', async ({ phone, origin }) => {
  const upload = (options: object) => phone.page.evaluate(async ([api, options]) => {
    const { fileUpload } = await import(api)
    const heard: unknown[][] = []
    const note = (name: string) => (...args: unknown[]) => void heard.push([name, ...args])
    fileUpload({ ...options, success: note('success'), fail: note('fail') })
    Object.assign(window, { heard })
  }, [api, options] as const)
  // Waits for exactly this many calls, successes and failures alike. Each upload starts a new
  // list, so earlier calls do not count.
  const heard = (count: number) => phone.page.waitForFunction(count => (window as any).heard.length === count && (window as any).heard, count)
    .then(list => list.jsonValue() as Promise<[string, number, any, string][]>)

  await upload({ count: 2, mode: 'chat-image' })
  await fromAlbum(phone, await draw(phone, 'a.png', 10, 10, ['#f00']), await draw(phone, 'b.png', 10, 10, ['#00f']))
  // Uploads may finish in any order, so the calls are sorted by the index of their file.
  const pictures = (await heard(2)).sort(([, a], [, b]) => a - b)
  expect(pictures.map(([name, index, , file]) => [name, index, file])).toEqual([['success', 0, 'a.png'], ['success', 1, 'b.png']])
  // The second file was blue: this ties the index and the name to the right content.
  expect((await look(phone, `${origin}/media/${pictures[1]![2].url}`)).left).toBe('0,0,255')

  await upload({ fileType: 'video' })
  await fromAlbum(phone, { ...file('clip.mov'), buffer: Buffer.from('frames') })
  const [[name, , { url }]] = await heard(1) as [[string, number, { url: string }, string]]
  expect([name, url]).toEqual(['success', expect.stringMatching(/\/media\/Upload\/.*\.MOV$/)])
  // The url of a video is complete and can be fetched as it is, while that of a picture is a path
  // below `/media/`.
  expect(await (await fetch(url)).text()).toBe('frames')
})

test('stores the part of a picture that was dragged into the frame, and the whole one', async ({ phone, origin }) => {
  await crop(phone, await draw(phone, '球场.png', 800, 200, ['#f00', '#0f0', '#00f', '#fff']))
  await expect(button(phone, '确定')).toBeEnabled()
  const { mouse } = phone.page
  await mouse.move(300, 400)
  await mouse.down()
  await mouse.move(10, 380, { steps: 5 })
  // Far more than the picture can follow: it has to stop with its right end at the frame. A square
  // of the full height, 200, is as wide as one stripe, so white can fill it from edge to edge.
  await mouse.move(-900, 380, { steps: 5 })
  await mouse.up()
  await button(phone, '确定').click()

  const { src, originalSrc } = await result(phone)
  await phone.shows('pages/util/agreement')
  expect(await look(phone, `${origin}/api/${src}`)).toEqual({ size: [450, 450], left: '255,255,255', right: '255,255,255' })
  // The stored name keeps the extension but nothing of 球场.
  expect(originalSrc).toMatch(/^Upload\/\d{4}\/\d\d\/\d\d\/\w{10}_\d{13}\.png$/)
  expect(await look(phone, `${origin}/media/${originalSrc}`)).toEqual({ size: [800, 200], left: '255,0,0', right: '255,255,255' })
})

test('stays open until everything is stored', async ({ phone, origin }) => {
  await crop(phone, { name: 'x.jpg', mimeType: 'image/jpeg', buffer: Buffer.from('not a picture') }, { width: 210, height: 374 })
  await expect(button(phone, '确定')).toBeDisabled()
  await button(phone, '选择图片').click()
  await fromAlbum(phone, await draw(phone, 'a.png', 40, 30, ['#00f']))

  // Refuses the first upload to the storage and lets later ones through.
  await phone.page.route('**/media/', route => route.fulfill({ status: 403 }), { times: 1 })
  await button(phone, '确定').click()
  await told(phone, '操作失败，请稍后再试！')
  // The whole picture goes first. When that fails, the cropped part must not be sent.
  expect(await phone.requests('/public/dow64')).toEqual([])

  // On the second try the storage accepts the whole picture and the server refuses the part. The
  // server's own words are shown, and the cropper stays open for a third try with the same
  // picture.
  await phone.next({ path: '/public/dow64', reply: { code: 2001, msg: '图片含有违规内容', data: '' } })
  await button(phone, '确定').click()
  await told(phone, '图片含有违规内容')
  await phone.shows('pages/util/cropper')

  await button(phone, '确定').click()
  const { src, originalSrc } = await result(phone)
  // The frame of 210 by 374 is stored at one and a half times its size, which gives 315 by 561.
  expect((await look(phone, `${origin}/api/${src}`)).size).toEqual([315, 561])
  // The whole picture is the one that was cropped, not the one that was given up.
  expect(await look(phone, `${origin}/media/${originalSrc}`)).toEqual({ size: [40, 30], left: '0,0,255', right: '0,0,255' })
  // The refused upload and the broken picture were wanted, so what they left in the list is
  // dropped.
  phone.errors.length = 0
})
