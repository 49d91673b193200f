import { expect, it, vi } from 'vitest'
import { $http } from '@/common/api/api'
import { toggleLike } from './likes'

vi.mock('./signedIn', () => ({ signedIn: () => true }))

it('never leaves the server with the opposite of what shows after a refused like', async () => {
  const video = { id: '1', label_id: '12', is_like: '0', like_num: '喜欢' }
  let likedOnServer = false
  const post = vi.spyOn($http, 'post').mockRejectedValueOnce({ code: 500, msg: '', data: '' })
  post.mockImplementation((async () => void (likedOnServer = !likedOnServer)) as never)

  await toggleLike(video, { stays: true })
  expect(video).toMatchObject({ is_like: '1', like_num: 1 })
  await toggleLike(video, { stays: true })
  expect([video.is_like, likedOnServer]).toEqual(['0', false])
  await toggleLike(video, { stays: true })
  expect([video.is_like, likedOnServer]).toEqual(['1', true])
})
