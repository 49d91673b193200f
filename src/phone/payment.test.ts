/*
 * Plays payments against the shared `phone` state: the first test answers each sheet by hand, the
 * second presets the answer so that no sheet opens.
 */
import { expect, it, vi } from 'vitest'
import { applePurchases, payThrough } from './payment'
import { phone } from './simulate'
import { ui } from './ui'

it('lets whoever sits there decide, and tells the seller of a payment', async () => {
  const seller = vi.spyOn(globalThis, 'fetch').mockResolvedValue(new Response())
  const order = 'total_amount=38.00&notify_url=%2Fpaid%3Fid%3D7'
  // 'paid' comes last because it alone calls fetch, which every round expects untouched
  // beforehand; -1 picks no entry and so falls back to 'cancelled'.
  for (const [choice, answer] of [[1, 'failed'], [-1, 'cancelled'], [0, 'paid']] as const) {
    const paying = payThrough('alipay', order)
    expect(ui.sheets[0]!.title).toContain('￥38.00')
    expect(seller).not.toHaveBeenCalled()
    ui.sheets[0]!.answer(choice)
    expect(await paying).toBe(answer)
  }
  expect(seller).toHaveBeenCalledExactlyOnceWith('/paid?id=7', expect.objectContaining({ method: 'POST' }))
  expect(phone.payment.orders).toHaveLength(3)
})

it('keeps what was bought from Apple until it is finished', async () => {
  phone.payment.answer = 'cancelled'
  await expect(applePurchases.purchase('coin', '1001')).rejects.toThrow('cancelled')
  phone.payment.answer = 'paid'
  const bought = await applePurchases.purchase('coin', '1001')
  const states = async (name: string) => (await applePurchases.unfinished(name)).map(entry => entry.transactionState)
  // The cancelled purchase was stored as '2' before it rejected, so it is listed ahead of the paid
  // one.
  expect([await states('1001'), await states('1002')]).toEqual([['2', '1'], []])
  await applePurchases.finish(bought)
  expect(await states('1001')).toEqual(['2'])
})
