/*
 * Checks who may review an order, which reviews are refused, and when the provider is told.
 */
import { expect, it } from 'vitest'
import { useBackend } from './testClient'

const { call, signIn, connect } = useBackend()

it('the provider hears once how an order was, and again when somebody thinks again', async () => {
  const [lin, coach] = [await signIn(1), await signIn(3)]
  const { frames } = await connect(coach)
  // Flattens the collected frames to their messages and skips frames without one; asked anew each
  // time, as frames keep arriving.
  const heard = () => frames.flatMap(frame => 'message' in frame ? frame.message : [])
  const words = { 'order_id': '1', 'star': '4.5', 'content': '反手终于有力了', 'label[0]': '2', 'video[0]': 'films/a.mp4' }
  const say = async (fields: Record<string, string>, login = lin) => (await call('/home/appraise-operation', { ...words, ...fields }, login)).msg

  // Each entry spoils one thing: three scores, blank words, ten pictures, somebody else's order.
  const faults = [{ star: '0.5' }, { star: '4.2' }, { star: '5.5' }, { content: ' ' }, Object.fromEntries(Array.from({ length: 10 }, (_, index) => [`pic[${index}]`, 'uploads/a'])), { order_id: '9' }]
  expect(await Promise.all(faults.map(fields => say(fields)))).toEqual([...Array.from({ length: 3 }).fill('评分不能小于1分'), '请输入评价内容', '标签、图片或视频过多', '只能评价自己的订单'])
  expect([await say({}, coach), heard()]).toEqual(['只能评价自己的订单', []])

  // Three reviews are saved but two are heard: repeating the same one tells the provider nothing
  // new.
  expect([await say({}), await say({}), await say({ star: '5' })]).toEqual(['评价成功', '评价成功', '评价成功'])
  expect(heard()).toEqual([expect.stringContaining('4.5星，反手终于有力了'), expect.stringContaining('5星，反手终于有力了')])
})
