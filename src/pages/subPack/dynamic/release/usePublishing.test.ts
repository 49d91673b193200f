/*
 * Plays through posts whose answer is lost, with the person's album as the only witness. The steps
 * build on each other: ids 1, 2 and 3 stand for an ever newer post with the same words.
 */
import type { NewPost } from '@contract'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { server } from '@/common/api/testing'
import { usePublishing } from './usePublishing'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))

const ALBUM = '/coach/details-album'
const RELEASE = '/dynamic/release-dynamic'
const lost = { errMsg: 'request:fail' }
/**
 * Fails anew whenever it is awaited, with the same object, which `toBe` relies on.
 */
const failing = { then: (_: unknown, fail: (reason: object) => void) => fail(lost) }
const newest = (id: string) => ({ list: [{ id, content: '早安' }] })

it('publishes without having seen what was there before, and never takes an older post for a lost one', async () => {
  setActivePinia(createPinia())
  server.reset()
  const post = { content: '早安', img: [] as string[] } as NewPost
  const open = async (album: object) => {
    Object.assign(server.answers, { [ALBUM]: album, [RELEASE]: '' })
    const publish = usePublishing()
    // Lets the first load of the album settle, so that `publish` knows the newest post or that
    // there is none to know.
    await new Promise(resolve => setTimeout(resolve))
    return publish
  }
  expect(await (await open(failing))(post)).toMatchObject({ code: 200 })

  const publish = await open(newest('1'))
  Object.assign(server.answers, { [RELEASE]: failing, [ALBUM]: failing })
  await expect(publish(post)).rejects.toBe(lost)
  server.answers[ALBUM] = newest('2')
  expect(await publish(post)).toEqual({ msg: '刚才已经发布成功' })
  // The lost post was accounted for by the call before, so this one is sent again.
  await expect(publish(post), 'the next one').rejects.toBe(lost)
  server.answers[ALBUM] = newest('3')
  await expect(publish({ ...post, img: ['a.jpg'] })).rejects.toThrow('再次点击会另外发布一条')
})
