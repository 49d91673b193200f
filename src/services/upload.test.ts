/*
 * Runs `fileUpload` and `codeOf` against mocked choosers and a mocked transport, and compares what
 * the callbacks heard, in order, with what was sent. `fileUpload` returns nothing to wait for, so
 * each test sets the chooser's answer, starts the upload, flushes and only then looks. `answers`
 * sets the transport's reply, and `listen` collects the calls of all callbacks in one list.
 */
import type { PhoneFile } from '@/phone/http'
import { Buffer } from 'node:buffer'
import { createHmac } from 'node:crypto'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { server } from '@/common/api/testing'
import { device } from '@/phone/device'
import { upload } from '@/phone/http'
import { chooseFiles, chooseImages, chooseVideos, MediaFailure } from '@/phone/media'
import { dialog, toast } from '@/phone/ui'
import { useSystemPermissionsStore } from '@/store/modules/systemPermissions'
import { codeOf, fileUpload } from './upload'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))
vi.mock('@/phone/http', () => ({ upload: vi.fn() }))
vi.mock('@/phone/ui', async original => ({ ...await original<object>(), dialog: vi.fn(async () => false), toast: vi.fn() }))
// The rest of the module stays real, above all `MediaFailure`: the upload code recognises a
// refusal with `instanceof`.
vi.mock('@/phone/media', async original => ({ ...await original<object>(), canShow: async () => true, chooseImages: vi.fn(), chooseVideos: vi.fn(), chooseFiles: vi.fn() }))

/**
 * The blob is empty whatever `size` says; the limits read `size` alone, so a file of 20 MB costs
 * no memory.
 */
const file = (name: string, size = 5): PhoneFile => ({ path: `blob:${name}`, name, size, blob: new Blob() })
/**
 * Real timers: five milliseconds let the chains of resolved promises run to their end.
 */
const flush = () => new Promise(resolve => setTimeout(resolve, 5))
const answers = (text: string, status = 200) => vi.mocked(upload).mockReturnValue({ done: Promise.resolve({ status, text }), abort() {} })
const sent = () => vi.mocked(upload).mock.calls.map(([call]) => call)

/** What the callbacks heard, in order. */
function listen() {
  const heard: unknown[][] = []
  const note = (name: string) => (...args: unknown[]) => void heard.push([name, ...args])
  return { heard, select: note('select'), success: note('success'), onProgressUpdate: note('progress'), fail: note('fail') }
}

beforeEach(() => {
  vi.clearAllMocks()
  setActivePinia(createPinia())
  server.reset()
  server.answers['/public/oss-configuration'] = { url: 'https://bucket.example.com/', OSSAccessKeyId: 'id', OssAccesskeySercet: 'secret' }
  answers('{"code":"200","data":"uploads/a.png"}')
  // Vitest runs a function returned from `beforeEach` after the test, which here takes the spy on
  // `device.info` away again.
  return () => vi.restoreAllMocks()
})

it('says that a picture has arrived only when the server does', async () => {
  // Exactly 20 * 2 ** 20 bytes is still accepted, since only a larger size is refused; the test of
  // too large files goes one byte beyond.
  vi.mocked(chooseImages).mockResolvedValue([file('a.png', 20 * 2 ** 20)])
  const { heard, ...callbacks } = listen()
  vi.mocked(upload).mockImplementation(({ onProgress }) => {
    onProgress!(40)
    onProgress!(100)
    return { done: Promise.resolve({ status: 200, text: '{"code":"200","data":"uploads/a.png"}' }), abort() {} }
  })
  fileUpload(callbacks)
  await flush()
  // 0 is reported before sending and 40 passes unchanged. The transport's 100 is held at 99, and
  // the real 100 follows only once the server's answer has been read as a success.
  expect(heard).toEqual([
    ['select', ['blob:a.png']],
    ...[0, 40, 99, 100].map(progress => ['progress', 0, { progress }]),
    ['success', 0, 'uploads/a.png', 'a.png'],
  ])
  expect(sent()[0]).toMatchObject({ url: expect.stringMatching(/\/api\/public\/dow$/), fields: { code: 'img', size: 20 * 2 ** 20, file_name: 'a.png', app: 1 }, timeout: 120_000 })
})

// Both the HTTP status and the `code` in the body must be 200. Whatever record the body holds
// becomes the reason, so a page of HTML leaves none.
it.each([
  ['{"code":530,"msg":"登录过期"}', 200, { code: 530, msg: '登录过期' }],
  ['<html>', 200, undefined],
  ['{"code":200}', 500, { code: 200 }],
])('reports the answer %s with status %s as a failure', async (text, status, reason) => {
  vi.mocked(chooseImages).mockResolvedValue([file('a.png')])
  answers(text, status)
  const { heard, fail, success } = listen()
  fileUpload({ fail, success })
  await flush()
  expect(heard).toEqual([['fail', reason]])
})

it('sends nothing when one file of a choice is too large, or when the page cannot take the choice', async () => {
  const { heard, ...callbacks } = listen()
  vi.mocked(chooseImages).mockResolvedValue([file('a.png'), file('b.png', 20 * 2 ** 20 + 1)])
  fileUpload(callbacks)
  await flush()
  expect(toast).toHaveBeenCalledWith('文件过大！请重新选择20mb以内的文件。', { duration: 3000 })
  expect(heard).toEqual([])

  vi.mocked(chooseImages).mockResolvedValue([file('a.png')])
  // `select` is awaited before anything is sent, so its rejection ends the run in `fail` with the
  // page's own error.
  fileUpload({ ...callbacks, select: () => Promise.reject(new Error('full')) })
  await flush()
  expect(heard).toEqual([['fail', new Error('full')]])
  expect(upload).not.toHaveBeenCalled()
})

it('signs videos, sends them one by one, and ends the run at one that cannot be sent', async () => {
  vi.mocked(chooseVideos).mockResolvedValue([file('a.mov'), file('b.avi'), file('c.mp4')])
  const { heard, fail, success } = listen()
  fileUpload({ fileType: 'video', mode: 'chat-image', fail, success })
  await flush()
  const { fields, url } = sent()[0]!
  const { key, policy, signature } = fields as Record<string, string>
  // The ending `.mov` is sent as `.MOV`, and `chat-image` puts the key under `Im/`.
  expect(key).toMatch(/^Im\/\d{4}-\d\d-\d\d\/[A-Za-z2-8]{10}_\d{13}\.MOV$/)
  expect(signature).toBe(createHmac('sha1', 'secret').update(policy!).digest('base64'))
  expect(Buffer.from(policy!, 'base64').toString()).toBe('{"expiration":"2034-01-01T12:00:00.000Z","conditions":[["content-length-range",0,1048576000]]}')
  // No reason: there is nothing to say but that it failed.
  expect(heard).toEqual([['success', 0, { url: url + key }, ''], ['fail', undefined]])
  // `b.avi` is turned down by its extension before any upload starts, and the loop ends there, so
  // `c.mp4` is never tried although it could be sent.
  expect(upload).toHaveBeenCalledTimes(1)
})

it('reports a video that the storage refuses', async () => {
  vi.mocked(chooseVideos).mockResolvedValue([file('a.mp4'), file('b.mp4')])
  answers('', 403)
  const { heard, fail, success } = listen()
  fileUpload({ fileType: 'video', fail, success })
  await flush()
  // One failure for two videos: they go one after the other, and the refusal of the first ends the
  // run.
  expect(heard).toEqual([['fail', { success: false, data: '上传失败' }]])
})

it('opens the chooser on an iPhone as far as the permissions go', async () => {
  vi.spyOn(device, 'info').mockReturnValue({ ...device.info(), osName: 'ios' })
  const { EDIT_INIT } = useSystemPermissionsStore()
  vi.mocked(chooseVideos).mockRejectedValue(new MediaFailure(2))
  // A refused album stops the picture chooser before it opens. The video chooser still opens, and
  // its failure with code 2 is then recorded for the camera.
  EDIT_INIT({ keyCode: 'album', value: 2 })
  fileUpload()
  await flush()
  expect(chooseImages).not.toHaveBeenCalled()
  expect(dialog).toHaveBeenCalledWith({ title: '提示', content: '您当前未授权该权限，请前往设置打开' })

  fileUpload({ fileType: 'video' })
  await flush()
  expect(chooseVideos).toHaveBeenCalledTimes(1)
  expect(useSystemPermissionsStore().permissions.camera).toBe(2)
})

it('sends any other file with the kind that its name tells', async () => {
  vi.mocked(chooseFiles).mockResolvedValue([file('notes.docx')])
  const { heard, ...callbacks } = listen()
  fileUpload({ fileType: 'file', ...callbacks })
  await flush()
  // A single file has no index in its callbacks, and unlike pictures it announces no 0 at the
  // start.
  expect(heard).toEqual([
    ['select', [{ name: 'notes.docx', size: 5, filePath: 'blob:notes.docx' }]],
    ['progress', { progress: 100 }],
    ['success', 'uploads/a.png', 'notes.docx'],
  ])
  expect(sent()[0]!.fields!.code).toBe('word')
  // Matching respects case, so `aac` is unknown while `AAC` is sound. Only the part after the last
  // dot counts, a name without a dot has no extension, and `constructor` finds nothing because the
  // listed words are searched, not object keys.
  expect(['a.aac', 'a.AAC', 'a.b.7z', 'pdf', 'a.constructor'].map(codeOf)).toEqual(['file', 'audio', 'zip', 'file', 'file'])
})
