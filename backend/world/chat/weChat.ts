import type { Message } from './chats'
import { table } from '../table'

/** Who has paid for which number. */
const sold = table<{ message: string, buyer: string }>(() => [])

export const hasNumber = (message: string, buyer: string) => sold.some(row => row.message === message && row.buyer === buyer)

export const buysNumber = (message: string, buyer: string) => sold.push({ message, buyer })

/** The number itself goes only to its owner and to whoever has paid. */
export function numberFor({ id, from, bz }: Message, reader: string): string {
  const { wechat, ...offer } = JSON.parse(bz || '{}') as { wechat?: string }
  const paid = sold.some(({ message, buyer }) => message === id && [from, buyer].includes(reader))
  return JSON.stringify({ ...offer, ...(paid || reader === from) && { wechat }, pay_status: paid ? '1' : '0' })
}
