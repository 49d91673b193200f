/*
 * Checks that saving marks the chosen files as uploaded in the form itself and leaves nothing that
 * counts as changed.
 */
import { expect, it, vi } from 'vitest'
import { useProfile } from './useProfile'

vi.mock('@/common/api/api', () => ({ $http: {
  get: async () => ({ data: { info: { name: '小林' } } }),
  post: async () => ({ msg: '保存成功' }),
} }))

it('what was saved belongs to the profile, whatever the phone hears afterwards', async () => {
  const { form, save, changed } = useProfile()
  await vi.waitFor(() => expect(form.value).toBeDefined())
  // A file that is only on the phone has `online` 0; after saving, the image, the cover and the
  // video must all have 1.
  const chosen = (url: string) => ({ url, path: `blob:${url}`, id: '', online: 0 })
  form.value!.images = [chosen('a.png')]
  form.value!.videos = [{ cover: [chosen('b.png')], video: [chosen('c.mp4')] }]
  expect(changed.value).toBe(true)
  await save()
  const { images, videos } = form.value!
  expect([images, ...videos.flatMap(({ cover, video }) => [cover, video])].flat().map(({ online }) => online)).toEqual([1, 1, 1])
  expect(changed.value).toBe(false)
})
