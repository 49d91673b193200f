/*
 * Checks which notices reach two connected people when a post is commented on and a comment is
 * answered.
 */
import { expect, it, vi } from 'vitest'
import { useBackend } from './testClient'

const { call, signIn, connect } = useBackend()

it('whoever is commented on or answered hears of it, with the way to the post', async () => {
  const [lin, jie] = [await signIn(1), await signIn(2)]
  // Functions rather than lists, since frames arrive later and `waitFor` must collect them anew at
  // each try. Only frames with buttons count, as pairs of text and the link's last parameter.
  const heard = [await connect(lin), await connect(jie)].map(({ frames }) => () => frames.flatMap(frame => 'btnArr' in frame ? [[frame.message, frame.btnArr![0]!.btn_url!.split('&').at(-1)]] : []))
  const { list } = (await call('/dynamic/dynamic-list?code=2&page=1&num=20', undefined, lin)).data
  const { id } = list.find(({ user_id }: { user_id: string }) => user_id === '1001')
  const said = async () => (await call(`/dynamic/dynamic-comment-list?id=${id}&page=1&num=1`, undefined, lin)).data.list[0].id

  await call('/dynamic/write-dynamic-comments', { id, content: '算我一个' }, jie)
  await call('/dynamic/dynamic-comment-reply', { id: await said(), user_id: '1002', content: '八点见' }, lin)
  // The author comments on her own post, and the expected lists hold no notice for it.
  await call('/dynamic/write-dynamic-comments', { id, content: '还有谁？' }, lin)
  await vi.waitFor(() => expect(heard.map(frames => frames())).toEqual([[['阿杰评论了你的动态：算我一个', `id=${id}`]], [['小林回复了你：八点见', `id=${id}`]]]))
})
