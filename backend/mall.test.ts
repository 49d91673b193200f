/*
 * Buys with points under the codes '1' (money) and '2' (coins), and compares answers and balances.
 */
import { expect, it } from 'vitest'
import { useBackend } from './testClient'
import { balanceOf } from './world/money/ledger'

const { call, signIn } = useBackend()

it('goes by its own prices, and pays money to verified people only', async () => {
  const lin = await signIn(1)
  const newcomer = { auth: (await call('/logreg/sign', { username: '13900000009', code: '246810', app: '1' })).data.token }
  const redeem = (login: typeof lin, code: string, value: string, integral: string, account_info = 'lin@example.com') => call('/home/points-redemption', { code, value, integral, account_info }, login)
  // In turn: a price that is not the shop's, a value not on offer, 480 points that are not there,
  // an account of one blank, and a newcomer who is not verified.
  const refused = [await redeem(lin, '1', '50', '1'), await redeem(lin, '1', '3', '1'), await redeem(lin, '1', '5', '480'), await redeem(lin, '1', '1', '100', ' '), await redeem(newcomer, '1', '1', '100')]
  expect(refused.map(({ msg }) => msg)).toEqual(['兑换价格已变动，请刷新后重试', '该商品已下架', '积分不足', '请填写支付宝账号！', '请先完善实名认证信息！'])
  const had = [balanceOf('1001', 'points'), balanceOf('1001', 'coins')] as const
  expect([(await redeem(lin, '1', '1', '100')).code, (await redeem(lin, '2', '10', '80', '')).code]).toEqual([200, 200])
  // 100 and 80 points are gone; only the second purchase brings coins.
  expect([balanceOf('1001', 'points'), balanceOf('1001', 'coins')]).toEqual([had[0] - 180, had[1] + 10])
})
