/*
 * Checks lists and small tools through requests to the backend: activities for guests, frames sent
 * to a signed-in user, matches for a wish, and word practice. The helpers from useBackend send the
 * requests, where an undefined login stands for a guest. The expectations lean on the titles and
 * ids of the seeded world, so changing that data can break them.
 */
import { expect, it } from 'vitest'
import { useBackend } from './testClient'

const { get, call, signIn, connect } = useBackend()

/**
 * One page of 50 has to hold the whole list, or the comparison of free and paid with everything
 * would no longer mean much.
 */
const titles = async (wanted: Record<string, string>) => (await get(undefined, '/lug-activity/list', { page: '1', num: '50', ...wanted })).list.map(({ title }: { title: string }) => title)

it('shows guests what takes place, narrowed by sport, price and days', async () => {
  const all = await titles({})
  expect(all).toContain('环湖慢骑 42 公里')
  expect(await titles({ type: '2' })).toContain('环湖慢骑 42 公里')
  const running = await titles({ type: '3' })
  expect(running).toContain('晨跑兔子招募，跑完有奖金')
  expect(running).not.toContain('环湖慢骑 42 公里')
  const [free, paid] = [await titles({ cost: '1' }), await titles({ cost: '2' })]
  // Sorted, because the two lists are joined in another order. Equality shows that each activity
  // is either free or paid, and that none is lost or counted twice.
  expect([...free, ...paid].sort()).toEqual(all.sort())
  expect(free).toContain('晨跑兔子招募，跑完有奖金')
  expect(await titles({ start_time: '2001-01-01', end_time: '2001-01-02' })).not.toContain('环湖慢骑 42 公里')

  expect((await get(undefined, '/lug/list', { type: '1', page: '1', num: '10' })).list).not.toEqual([])
  expect((await get(undefined, '/clubs/list', { quick_filtering: '5', page: '1', num: '10' })).list).toEqual([])
  // Who wishes what is for people who are known themselves.
  expect((await call('/lug/list?matching=3&matching_value=21&time=2027-02&page=1&num=10')).code).toBe(530)
})

it('calls out what is new, and who is there to talk', async () => {
  const lin = await signIn(1)
  const { frames } = await connect(lin)
  await get(lin, '/zv/index', { page: '1', num: '10' })
  await get(lin, '/zv/index', { page: '2', num: '10' })
  await call('/zv/verification?page=1', undefined, lin)
  // Frames arrive apart from the answers, hence the polling. Three requests lead to just two
  // frames: opening the second page does not bring another horn.
  await expect.poll(() => frames.map(({ type }) => type)).toEqual(['Horn', 'SpeedDatingIm'])
})

it('finds an activity of the month, a circle and people for a wish', async () => {
  const lin = await signIn(1)
  // The month in the form "2027-02", taken from the UTC date.
  const month = (days: number) => new Date(Date.now() + days * 86_400_000).toISOString().slice(0, 7)
  const found = async (time: string) => get(lin, '/lug/list', { matching: '3', matching_value: '23', time, page: '1', num: '30' })
  // The next Saturday may lie in the next month.
  const answers = [await found(month(0)), await found(month(7))]
  const kinds = answers.flatMap(({ list }) => list.map((row: { recommended_code?: string }) => row.recommended_code))
  // Rows without a recommended_code count as undefined here, so the list must mix ordinary rows
  // with both kinds of recommendation. Order and further rows don't matter.
  expect(kinds).toEqual(expect.arrayContaining(['activity', 'circles', undefined]))
  expect(answers[0]).toMatchObject({ room_id: '201', room_title: '周三羽毛球夜场' })
})

it('keeps a score for a circle that exists', async () => {
  const lin = await signIn(1)
  const { url } = await get(lin, '/small-tools/word-practice', {})
  expect(url).toHaveLength(10)
  // The right meaning has to be among the options, and the set shows four different ones.
  for (const { meaning, options } of url)
    expect([options.includes(meaning), new Set(options).size]).toEqual([true, 4])
  const keep = async (room_id: string) => (await call('/small-tools/word-practice', { code: '2', score: '90', room_id }, lin)).code
  expect([await keep('201'), await keep('nowhere')]).toEqual([200, 2001])
})
