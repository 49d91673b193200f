/*
 * Mounts the sheet twice with a different picture each time, while the first upload reaches the
 * server but its answer is lost. The second sheet must speak of that earlier success before it
 * sends anything, and only a further confirmation sends the new picture. `works` counts the
 * uploads, so each step can show whether one took place.
 */
import { expect, it, vi } from 'vitest'
import { createApp, h, nextTick } from 'vue'
import { server } from '@/common/api/testing'
import { ui } from '@/phone/ui'
import WorkSheet from './WorkSheet.vue'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))
/** Each time it is chosen a picture lies elsewhere on the server. */
const { picture } = vi.hoisted(() => ({ picture: { url: '' } }))
vi.mock('@/components/media/PicturesAndFilms.vue', () => ({
  default: { emits: ['update:pictures'], setup: (_: object, { emit }: any) => emit('update:pictures', [{ ...picture }]), render: () => null },
}))

it('a work that was lost is not sent again from the next page without a word', async () => {
  const works: unknown[] = []
  const lost = () => Promise.reject({ errMsg: 'request:fail' })
  let isOffline = false
  server.reset()
  server.answers = {
    // A getter, so the file is noted and the answer decided at the moment it is read, when
    // `server.sent` already ends with this upload.
    get '/lug-activity/upload-compete-works'() {
      works.push((server.sent.at(-1)![1] as { image_list: string }).image_list)
      isOffline = works.length === 1
      return isOffline ? lost() : ''
    },
  }
  const told = () => ui.toast?.title
  async function open(url: string) {
    picture.url = url
    // While offline this check fails too, so the sheet cannot learn whether the first work
    // arrived.
    const hasArrived = async (file: string) => isOffline ? lost() : works.includes(file)
    const place = document.createElement('div')
    const sent = vi.fn()
    const app = createApp(() => h(WorkSheet, { contest: '9', hasArrived, modelValue: true, onSent: sent }))
    app.mount(place)
    await nextTick()
    const confirm = async () => {
      ui.toast = undefined
      ;[...place.querySelectorAll('button')].find(({ textContent }) => textContent.trim() === '确定')!.click()
      // Either a message or the `sent` event ends an attempt; the toast was cleared first, or an
      // old one would end the wait at once.
      await vi.waitFor(() => expect(told() ?? sent.mock.lastCall).toBeTruthy())
      return [told(), works.length]
    }
    return { app, confirm }
  }
  const first = await open('a.png')
  expect(await first.confirm()).toEqual(['网络异常，作品可能已经上传，请刷新后查看', 1])
  first.app.unmount()
  isOffline = false

  const second = await open('b.png')
  expect(await second.confirm()).toEqual([expect.stringContaining('上次提交的已经成功'), 1])
  expect(await second.confirm(), 'it is another one').toEqual([undefined, 2])
  second.app.unmount()
})
