/*
 * Runs the uploader component against a fake server and a fake sender, so that a test decides when
 * each file arrives or fails. A chosen file goes from the mocked chooser through the component to
 * `sendUpload`, whose open promise waits in `sending` under the file's name. `settle` then moves
 * the fake clock and lets Vue render before the list, the labels and the requests are compared.
 * Anything that waits must go through it, as real time does not pass here.
 */
import type { UploadListItem } from './uploads'
import { beforeEach, expect, it, vi } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import { server } from '@/common/api/testing'
import { phoneFile } from '@/phone/http'
import { ui } from '@/phone/ui'
import { chooseUploads, sendUpload } from '@/services/upload'
import { ZvUploadImg, ZvUploadMultipleVideo } from './uploaders'
import { checkUploads } from './uploads'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))
// The cropper confirms at once with the same picture, so a cropped upload needs neither a chooser
// nor an entry in `sending`.
vi.mock('@/services/pickers', () => ({ mixinsCropper: ({ confirm }: { confirm: (picture: object) => void }) => confirm({ src: 'uploads/new' }) }))
vi.mock('@/services/upload', () => ({ chooseUploads: vi.fn(), sendUpload: vi.fn() }))

async function settle(time = 0) {
  await vi.advanceTimersByTimeAsync(time)
  await nextTick()
}
const stored = (name: string): UploadListItem => ({ url: `uploads/${name}`, path: `https://media.example/${name}`, id: '7', online: 1 })

/** What was sent, to be answered by the test in any order. */
let sending: Record<string, { arrive: (url: string) => void, fail: () => void }>

beforeEach(() => {
  vi.useFakeTimers()
  server.reset()
  sending = {}
  ui.toast = undefined
  // Drops recorded calls and unused answers of the test before; the test of the disabled uploader
  // compares the whole list of calls with an empty one.
  vi.mocked(chooseUploads).mockReset()
  // The promise stays open until the test settles it. Names are the keys, so two files in one test
  // need different names, and sending a file again replaces its earlier pair of functions.
  vi.mocked(sendUpload).mockImplementation((_, { name }) => new Promise((arrive, fail) => sending[name] = { arrive, fail }))
  // Vitest runs the returned function after each test, which gives the real clock back.
  return () => vi.useRealTimers()
})

function open(props: object = {}, uploader = ZvUploadImg, list = ref<UploadListItem[]>([])) {
  const place = document.createElement('div')
  const component = ref()
  const onChange = vi.fn()
  // Rendering reads `list.value`, so each list the component emits comes back to it as its
  // `modelValue`, as with a form that uses `v-model`. `props` is spread last and can replace any
  // of these.
  createApp(() => h(uploader, { 'ref': component, 'modelValue': list.value, 'onUpdate:modelValue': (next: UploadListItem[]) => list.value = next, onChange, ...props })).mount(place)
  return {
    list,
    onChange,
    component,
    urls: () => list.value.map(({ url }) => url),
    labels: () => [...place.querySelectorAll('button')].map(button => button.getAttribute('aria-label')),
    async choose(...names: string[]) {
      // Holds for one call only: each choice has to name its own files.
      vi.mocked(chooseUploads).mockResolvedValueOnce(names.map(name => phoneFile(new Blob(), name)))
      component.value.selectImg()
      await settle()
    },
  }
}

it('gives each file its own address, whatever happens to the list meanwhile', async () => {
  const { list, urls, choose, component, onChange } = open()
  await choose('a', 'b', 'c')
  // Nothing has failed, but all three urls are still '', so the second check of `checkUploads`
  // speaks.
  expect(() => checkUploads(list.value)).toThrow('图片解析中，请耐心等待')
  // Takes out 'a' while it is on its way. Its url is still '', so there is nothing to delete yet;
  // only when it arrives below does `sendEntry` find it dropped and take it back.
  component.value.remove(0)
  // 'c' has moved from index 2 to 1 by now and arrives before 'b'. Matching answers to files by
  // position or by order of arrival would mix up the two urls.
  sending.c!.arrive('uploads/c')
  await settle(50)
  sending.b!.arrive('uploads/b')
  // Gone from the list, but the server has it.
  sending.a!.arrive('uploads/a')
  await settle(100)
  expect(urls()).toEqual(['uploads/b', 'uploads/c'])
  expect(() => checkUploads(list.value)).not.toThrow()
  expect(server.sentTo('/public/delete')).toEqual([{ url: 'uploads/a' }])
  // Two files arrived, yet `onChange` hears a single 'up' for both, after the 'remove'.
  expect(onChange.mock.calls.map(([, { code, index }]) => [code, index])).toEqual([['remove', 0], ['up', 0]])
})

it('sends a failed file again, and never asks the server to delete what it does not have', async () => {
  const { list, urls, choose, component, labels } = open()
  await choose('a', 'b')
  sending.a!.fail()
  sending.b!.fail()
  await settle()
  expect(ui.toast?.title).toBe('上传失败')
  // Failed entries have no url either. The check for failures comes first, so the form is told of
  // them and not to wait.
  expect(() => checkUploads(list.value)).toThrow('有文件上传失败')
  expect(labels()).toContain('图片1，上传失败，点击重试')
  component.value.remove(1)
  // A tap on the failed tile sends the file again, which puts a new promise under 'a'. The first
  // one is already rejected, and settling it once more would change nothing.
  component.value.$el.querySelector('.show').click()
  await settle()
  sending.a!.arrive('uploads/a')
  await settle()
  expect(urls()).toEqual(['uploads/a'])
  expect(server.sent).toEqual([])
})

it('keeps the files of the stored record when they are removed, and all of them on a reset', async () => {
  const { list, urls, choose, component } = open({ initLists: [stored('x'), stored('y')], maxCount: 3 })
  await settle()
  await choose('a')
  // Two stored files count towards `maxCount`: 3 - 2 leaves one to choose.
  expect(vi.mocked(chooseUploads)).toHaveBeenCalledWith('image', 1)
  sending.a!.arrive('uploads/a')
  await settle()
  // 'x' has `online` 1, so `takeBack` leaves it on the server.
  component.value.remove(0)
  await settle()
  expect(urls()).toEqual(['uploads/y', 'uploads/a'])
  // 'b' is still on its way when the reset comes; its failure afterwards must neither raise a
  // toast nor bring an entry back.
  await choose('b')
  component.value.reset()
  sending.b!.fail()
  await settle(100)
  expect([list.value, server.sent, ui.toast?.title]).toEqual([[], [], undefined])
})

it('serves a form that hands copies of its list back, and one that hands nothing back', async () => {
  const given = ref<UploadListItem[]>([])
  // The copies are plain objects that `sendEntry` never writes to. A url can get into `given` only
  // by a further `onChange`.
  const keepCopy = (list: UploadListItem[]) => given.value = list.map(entry => ({ ...entry }))
  const place = document.createElement('div')
  const component = ref()
  createApp(() => h(ZvUploadImg, { ref: component, initLists: given.value, onChange: keepCopy })).mount(place)
  vi.mocked(chooseUploads).mockResolvedValueOnce(['a', 'b'].map(name => phoneFile(new Blob(), name)))
  component.value.selectImg()
  await settle()
  sending.a!.arrive('uploads/a')
  await settle(100)
  expect(given.value.map(({ url }) => url)).toEqual(['uploads/a', ''])
  sending.b!.arrive('uploads/b')
  await settle(100)
  expect(given.value.map(({ url }) => url)).toEqual(['uploads/a', 'uploads/b'])
  // An emptied `initLists` does not clear the uploader: both tiles stay.
  given.value = []
  await settle()
  expect(place.querySelectorAll('.show')).toHaveLength(2)
})

it('sends videos one after the other, and goes on after one that failed', async () => {
  const { urls, choose, labels } = open({ maxCount: 2 }, ZvUploadMultipleVideo)
  await choose('a.mp4', 'b.mp4')
  expect(labels()).toEqual(['视频1', '视频2'])
  // Only the first video has been handed to the sender; the second waits until that one has
  // arrived or failed.
  expect(Object.keys(sending)).toEqual(['a.mp4'])
  sending['a.mp4']!.fail()
  await settle()
  sending['b.mp4']!.arrive('https://bucket.example/b.mp4')
  await settle()
  // The failed video keeps its place with an empty url.
  expect(urls()).toEqual(['', 'https://bucket.example/b.mp4'])
})

it('changes nothing while it is disabled', async () => {
  const { list, component, labels } = open({ initLists: [stored('x')], disabled: true })
  await settle()
  component.value.remove(0)
  await component.value.selectImg(0)
  expect([list.value.length, labels(), vi.mocked(chooseUploads).mock.calls]).toEqual([1, ['图片1'], []])
})

it('leaves nothing behind of a cropped picture that another one replaces', async () => {
  // `online` 0 marks the old picture as not yet part of a record. With the 1 that `stored` gives,
  // it would stay on the server.
  const { component, urls } = open({ needCropping: true }, ZvUploadImg, ref([{ ...stored('old'), online: 0 }]))
  await component.value.selectImg(0)
  expect(urls()).toEqual(['uploads/new'])
  expect(server.sentTo('/public/delete')).toEqual([{ url: 'uploads/old' }])
})
