import type { NewPost } from '@contract'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { server } from '@/common/api/testing'
import { usePublishing } from './usePublishing'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))

it('does not take a post for the next one with the same words', async () => {
  setActivePinia(createPinia())
  const lost = { errMsg: 'request:fail' }
  const failing = { then: (_: unknown, fail: (reason: object) => void) => fail(lost) }
  const newest = (id: string) => server.answers['/coach/details-album'] = { list: [{ id, content: '早安' }] }
  const post = { content: '早安', img: [] as string[] } as NewPost
  newest('1')
  const publish = usePublishing()
  await Promise.resolve()

  Object.assign(server.answers, { '/dynamic/release-dynamic': failing, '/coach/details-album': failing })
  await expect(publish(post)).rejects.toBe(lost)
  newest('2')
  const withPicture = { ...post, img: ['a.jpg'] }
  await expect(publish(withPicture)).rejects.toThrow('之后修改的还没有提交')
  await expect(publish(withPicture), 'it was lost on its way').rejects.toBe(lost)
  newest('3')
  expect(await publish(withPicture)).toEqual({ msg: '刚才已经发布成功' })
  expect(server.sentTo('/dynamic/release-dynamic')).toHaveLength(2)
})
