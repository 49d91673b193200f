import type { Form, PaymentExtra, purpose, ReleaseTask } from '../../../contract'
import type { Content } from '../content/content'
import type { Payment } from '../money/sales'
import { contentKind } from '../../../contract'
import { toCents } from '../../../contract/money'
import { only } from '../../form'
import { refuse } from '../../handler'
import { daysAgo, timeText } from '../clock'
import { titleOf } from '../content/contents'
import { book, giveBack, handOn, held } from '../money/ledger'
import { tell } from '../myOrders/tell'
import { masseurs } from '../people/life'
import { table } from '../table'
import { seeds } from './bookingSeeds'
import { asList, offered } from './offered'

type Asked = Form<PaymentExtra<typeof purpose.homeService>>

/** A home service that somebody has paid for. Until it is done the money waits in the ledger as `service` and this id. */
export interface Booking {
  /** Its payment's number. */
  id: string
  content: Content
  user_id: string
  at: number
  cents: number
  services: (ReleaseTask & { num: number })[]
  place: Asked['delivery_address']
  /** When they come, as it was chosen. */
  time: string
  start: number
  /** 1 paid, 2 accepted, 3 begun, 7 done, 8 reviewed, 9 refused, 10 cancelled. */
  code: '1' | '2' | '3' | '7' | '8' | '9' | '10'
}

export const moneyOf = ({ id }: Pick<Booking, 'id'>) => `service ${id}`

/** 小林 has booked one in every state. They were paid through another app, and what has ended is paid out or back. */
export const bookings = table<Booking>(() => seeds().map((booking) => {
  const { user_id, cents, code } = booking
  book({ user_id, account: 'outside', amount: -cents, title: '预约上门服务' }, held(moneyOf(booking), user_id, cents))
  if (['7', '8'].includes(code))
    earn(booking)
  if (['9', '10'].includes(code))
    giveBack(moneyOf(booking))
  return booking
}))

/** It is done: whoever has done it gets the money. */
export function earn(booking: Booking) {
  handOn(moneyOf(booking), [{ user_id: booking.content.user_id, account: 'money', amount: booking.cents, title: '上门服务收入' }])
}

/** So many days ahead somebody can be booked. */
const DAYS = 7

/** Each part of the day in which somebody works, as "13:30-18:00". */
export function hoursOf({ ServicePeriodMorning, ServicePeriodAfternoon, ServicePeriodEvening }: Content) {
  return [ServicePeriodMorning, ServicePeriodAfternoon, ServicePeriodEvening].flatMap(period => period?.length === 2 ? [period.join('-')] : [])
}

/** An hour each, from the beginning of every part of the day. */
function hoursOn(day: number, content: Content) {
  return hoursOf(content).flatMap((period) => {
    const [from, to] = period.split('-').map(time => daysAgo(-day, time)) as [number, number]
    return Array.from({ length: Math.max(0, Math.floor((to - from) / 3_600_000)) }, (_, hour) => from + hour * 3_600_000)
  })
}

/** When somebody can still come. One person is in one place, whatever they offer. */
function freeHours(content: Content) {
  const taken = bookings.filter(({ content: { user_id }, code }) => user_id === content.user_id && ['1', '2', '3'].includes(code)).map(({ start }) => start)
  return Array.from({ length: DAYS }, (_, day) => hoursOn(day, content)).flat().filter(time => time > Date.now() && !taken.includes(time))
}
export const freeTimes = (content: Content) => freeHours(content).map(timeText)

type Paid = Payment<typeof purpose.homeService>

/** What is asked for, at today's prices. */
function asked(content: Content, { massage_list }: Asked) {
  return asList(massage_list).filter(({ value }) => Number(value)).map(({ txt, upper_limit, value }) => {
    // The same thing may be had for longer.
    const service = asList(content.massage_category).find(service => service.txt === txt && service.upper_limit === upper_limit) ?? refuse(2001, '该服务已下架，请重新选择')
    return /^\d+$/.test(value) ? { ...service, num: Number(value) } : refuse(2001, '请至少选择一个服务')
  })
}

export const homeService = {
  title: '预约上门服务',
  price({ s_id, buyer, beiz }: Paid) {
    const content = offered(s_id, contentKind.massage, buyer.user_id)
    if (masseurs.find(({ user_id }) => user_id === content.user_id)?.state)
      refuse(2001, '对方正在休息，暂时不能预约')
    const { address, house_number } = beiz.delivery_address ?? {}
    if (!address || !house_number)
      refuse(2001, '请完善地址')
    if (!freeTimes(content).includes(beiz.upper_door_time))
      refuse(2001, '该时间已不可预约，请重新选择')
    return asked(content, beiz).reduce((sum, { gold_coins, num }) => sum + toCents(gold_coins) * num, 0) || refuse(2001, '请至少选择一个服务')
  },
  holds: ({ order_num: id, cents }: Paid) => ({ [moneyOf({ id })]: cents }),
  then({ order_num: id, s_id, buyer: { user_id }, cents, beiz }: Paid) {
    const content = offered(s_id, contentKind.massage, user_id)
    bookings.unshift({ id, content, user_id, at: Date.now(), cents, services: asked(content, beiz), place: only(beiz.delivery_address, 'address', 'lat', 'lng', 'house_number'), time: beiz.upper_door_time, start: freeHours(content).find(hour => timeText(hour) === beiz.upper_door_time)!, code: '1' })
    tell(content.user_id, `「${titleOf(content)}」有新的预约：${beiz.upper_door_time}，请确认是否接单`)
  },
}
