/*
 * Serves two fixed earlier orders, a lesson and a court booking, and lets somebody other than the
 * provider appraise them. The appraisal is stored nowhere here; it only becomes a message to the
 * provider. Order ids key both `orders` and `providers`, so an order needs an entry in each.
 */
import type { OrderDetails } from '../../../contract'
import type { Appraisable } from '../appraisals'
import { serviceSays } from '../../companion'
import { cover } from '../../pictures/address'
import { daysAgo, stamp } from '../clock'

const hall = { address: '杭州市滨江区江南大道3880号', lat: '30.2076', lng: '120.2107' }
/**
 * Id '2' becomes ZV202600000002, paid two minutes after it was made.
 */
const paid = (id: string, days: number) => ({ order_num: `ZV2026${id.padStart(8, '0')}`, creation_time: stamp(daysAgo(days, '19:12')), pay_time: stamp(daysAgo(days, '19:14')) })

/** Orders from the time before circles sold lessons and courts. */
const orders: Record<string, () => OrderDetails> = {
  // A function, so that the dates stay relative to the day of the lookup.
  1: () => ({
    ...hall,
    ...paid('1', 6),
    type: '0',
    title: '羽毛球一对一，从发球到后场',
    cover: cover('shuttlecock'),
    tel: '13800000001',
    pay_type: '3',
    u_id: { name: '陈教练' },
    mess: '反手总是发不上力，想重点练一下',
    total_money: '360.00',
    payment: '320.00',
    info: { time_slot: [`${stamp(daysAgo(-1, '14:00'))} - 15:00`, `${stamp(daysAgo(-1, '15:00'))} - 16:00`], total: 2, price: '180.00' },
  }),
  2: () => ({
    ...hall,
    ...paid('2', 3),
    type: '1',
    title: '滨江体育馆 羽毛球场',
    pic_path: cover('badminton-hall'),
    tel: '13800000001',
    pay_type: '2',
    u_id: { name: '老王' },
    mess: '',
    total_money: '180.00',
    payment: '180.00',
    info: { time_slot: [{ time_slot: '19:00 - 20:00', quantity: 2 }, { time_slot: '20:00 - 21:00', quantity: 1 }], total: 3, price: '60.00' },
  }),
}

const providers: Record<string, string> = { 1: '1003', 2: '1007' }

/** The provider hears of it. */
export const appraiseEarlier: Appraisable = (order_id, { user_id, name }) => {
  const [order, provider] = [orderOf(order_id), providers[order_id]!]
  // Without such an order, or for the provider's own, there is no function to appraise with.
  return order && user_id !== provider ? ({ star, content }) => serviceSays(provider, { message: `${name}评价了「${order.title}」：${star}星，${content}` }) : undefined
}

/**
 * Builds a new object on each call, so changes to the result are not kept.
 */
export const orderOf = (id: string) => orders[id]?.()
