/*
 * Steps for tests that spend money: what is owned can be read before and after, and paying goes
 * through the cashier's page up to the last digit of the password.
 */
import type { Phone } from './app'
import { expect } from './app'

/** What somebody owns, in yuan. */
export const balance = async (phone: Phone) => Number((await phone.get('/home/user-balance', {})).currency)

/**
 * The names have to match exactly, or a digit would also fit every button that merely contains it.
 */
export async function enterPassword(phone: Phone) {
  for (const digit of '123456')
    await phone.top.getByRole('button', { name: digit, exact: true }).click()
}

/** From the cashier's page, with the balance. */
export async function payFrom(phone: Phone, sum: string) {
  // Opens nothing itself: the caller must already have been led to the cashier.
  await phone.shows('pages/subPack/order/payOrder')
  await expect(phone.top).toContainText(sum)
  await phone.top.getByRole('radio', { name: /余额支付/ }).click()
  await phone.top.getByRole('button', { name: '确认支付' }).click()
  await enterPassword(phone)
}

/** An item by its title. */
export async function idOf(phone: Phone, keyword: string) {
  // Takes the first hit, and throws when nothing is found.
  const { list: [{ id }] } = await phone.get('/circle/circle-card-mode', { search: '1', activeTab: '1', keyword, page: '1', num: '1' })
  return id as string
}
