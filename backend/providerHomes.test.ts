/*
 * Checks the public page of a venue, its reviews, and the comments below a review. Each test sends
 * requests as a guest or a signed-in user and reads the result back through the same pages that
 * people see. User numbers and logins go together, so signIn(5) acts for user 1005.
 */
import { expect, it } from 'vitest'
import { useBackend } from './testClient'
import { reservations } from './world/reservations/reservations'

const { call, dev, signIn } = useBackend()

/**
 * Without a login the page is seen as a guest sees it.
 */
const home = (user_id: string, login?: { auth: string }) => call(`/venue/venue-details?user_id=${user_id}`, undefined, login)
const reviews = async (wish: string) => (await call(`/venue/venue-appraise-list?user_id=1007&page=1&num=10&${wish}`)).data

it('shows everybody what has passed of a venue, and its owner what they have sent', async () => {
  // Empty objects match whatever stands there, so this fixes the numbers: two pieces of equipment,
  // and three comments shown of the twelve counted.
  expect((await home('1007')).data).toMatchObject({ name: '老王羽毛球馆', collect: '0', comment_num: 12, equipment: [{ name: '羽毛球场', money: '30' }, {}], comment: [{}, {}, {}] })
  const lin = await signIn()
  const venue = { 'cover': 'a.png', 'name': '江边球馆', 'lat': '30.2', 'lng': '120.2', 'city': '杭州市', 'address_str': '江边', 'tel': '13800000001', 'type': '1', 'business_hours': '+全天', 'rotation_display_img[0]': 'b.png' }
  await call('/home/venue-settlement', venue, lin)
  // While the application waits, its owner already sees the new name, but a guest is told that
  // there is no such venue.
  expect([(await home('1001', lin)).data.name, (await home('1001')).msg]).toEqual(['江边球馆', '该场馆不存在或已下架'])
  await dev('decide')
  expect((await home('1001')).data).toMatchObject({ name: '江边球馆', score: '0', comment_num: 0, comment: [] })
})

it('lists what somebody says of their order, and what they say again in its place', async () => {
  const parking = async () => (await reviews('type=1&label=4')).list.map(({ content }: { content: string }) => content)
  const before = await parking()
  // The order is looked up by its state instead of a fixed id. If the seeded data has no such
  // order, unreachable fails the test right here.
  const { id: order_id } = reservations.find(({ kind, state, user_id }) => kind === 'venue' && state === 'completed' && user_id === '1005') ?? expect.unreachable()
  const login = await signIn(5)
  // Both reviews name the same order, so the second has to take the place of the first.
  for (const content of ['关门了也不说一声', '原来是我记错了时间'])
    await call('/home/appraise-operation', { order_id, content, 'star': '1', 'label[0]': '4' }, login)
  // Just one entry is new, it holds the later words, and it comes first.
  expect(await parking()).toEqual(['原来是我记错了时间', ...before])
  const { count, list, total_star } = await reviews('type=0&label=0')
  // The count is 2 although this page alone holds ten reviews, so it tells the number of pages,
  // not of reviews.
  expect([count, list.length, total_star]).toEqual([2, 10, '4.3'])
  // A review passes with at least one picture or video, as a sum of 0 counts as false.
  expect((await reviews('type=2&label=')).list.every(({ pic, video }: { pic: unknown[], video: unknown[] }) => pic.length + video.length)).toBe(true)
})

it('lets people answer reviews, and delete only what is theirs', async () => {
  const [lin, jie] = [await signIn(), await signIn(2)]
  const thread = async () => (await call('/coach/appraise-details?id=13&page=1')).data
  // Code 0 writes and code 1 deletes. Writing answers with the new id, which the later steps need.
  const { data: id } = await call('/coach/appraise-comment', { id: '13', content: '周六还去吗', code: '0' }, lin)
  const { data: reply } = await call('/coach/comment-reply', { id, user_id: '1001', content: '去', code: '0' }, jie)
  // The reply is counted in more, below its comment, and does not raise the number of comments.
  expect(await thread()).toMatchObject({ comment: 1, comment_list: { count: 1, list: [{ id, more: 1, reply: [{ id: reply, user_name: '阿杰', u_name: '小林' }] }] } })
  // Having written the comment gives no right over the replies below it, and the next line shows
  // the same the other way round.
  expect((await call('/coach/comment-reply', { id: reply, code: '1' }, lin)).msg).toBe('只能删除自己的评论')
  expect((await call('/coach/appraise-comment', { id, code: '1' }, jie)).msg).toBe('只能删除自己的评论')
  await call('/coach/appraise-comment', { id, code: '1' }, lin)
  expect((await thread()).comment).toBe(0)
  expect((await call('/coach/appraise-comment', { id: '99', content: '在吗', code: '0' }, lin)).msg).toBe('评价不存在或已删除')
})
