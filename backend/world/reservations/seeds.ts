/*
 * Builds the reservations that the table starts with, and books the money that some of them still
 * hold. `rows` pairs a thing with a customer, a state and hours; `seeds` derives the id, sum,
 * times and payment from these. Hours are counted from the current time, so that upcoming, running
 * and past orders fit their states. Every row has a payment, and none is `unpaid`.
 */
import type { BookedHour, Reservation } from './reservations'
import { cover, face } from '../../pictures/address'
import { daysAgo, minutesAgo } from '../clock'
import { book, held } from '../money/ledger'
import { personOf } from '../people/people'

const hall = { address: '浙江省杭州市滨江区江南大道', lat: '30.2087', lng: '120.2120' }
const lesson = { kind: 'coach', provider: '1003', title: '陈教练', cover: face('35'), price: 6000, place: hall } as const
/**
 * The id and price agree with `equipment.ts`: 30 yuan for half an hour is 6000 cents for an hour.
 * `hoursOn` compares the id when it counts what is taken.
 */
const court = { kind: 'venue', provider: '1007', title: '羽毛球场', cover: cover('badminton-hall'), price: 6000, equipment: '1', place: hall } as const
const table = { ...court, title: '乒乓球台', cover: cover('table-tennis'), price: 3000, equipment: '2' } as const

/** The coach teaches in the evening, from Tuesday on every second day. */
const teaches = (days: number) => [2, 4, 6].includes(new Date(daysAgo(days, '12:00')).getDay())
/**
 * Negative days lie ahead. Among three days in a row there is always a Tuesday, Thursday or
 * Saturday, so one is found: from a Saturday, step -1 passes Sunday and Monday and gives -3,
 * Tuesday.
 */
const teachingDay = (step: 1 | -1) => [1, 2, 3].map(days => days * step).find(teaches)!

/**
 * Slots of half an hour, each beginning where the last one ends: three from 19:00 last until
 * 20:30, and `timesOf` joins them into one time.
 */
const halves = (start: number, count: number) => Array.from({ length: count }, (_, index) => hour(start + index * 1_800_000, 1, 0.5))
const hour = (start: number, units: number, hours = 1): BookedHour => ({ start, end: start + hours * 3_600_000, units })

type Seed = [thing: typeof lesson | typeof court | typeof table, user_id: string, state: Reservation['state'], message: string, hours: BookedHour[]]

/** One in every state that a provider can see. */
function rows(): Seed[] {
  return [
    [lesson, '1001', 'completed', '反手总是发不上力，想重点练一下', halves(daysAgo(7, '19:00'), 2)],
    [court, '1001', 'paid', '', [hour(daysAgo(-1, '19:00'), 2), hour(daysAgo(-1, '20:00'), 1)]],
    [lesson, '1008', 'paid', '想学正手高远球', halves(daysAgo(teachingDay(-1), '19:00'), 2)],
    [lesson, '1006', 'started', '第一次上课，没有球拍', halves(minutesAgo(20), 2)],
    [lesson, '1004', 'missed', '', halves(daysAgo(teachingDay(1), '18:00'), 1)],
    [lesson, '1002', 'completed', '周末有比赛，想练双打轮转', halves(daysAgo(7, '20:00'), 3)],
    [lesson, '1005', 'refunded', '', halves(daysAgo(9, '18:30'), 1)],
    [court, '1002', 'started', '带两个朋友，麻烦留靠边的场地', [hour(minutesAgo(15), 1)]],
    [table, '1008', 'paid', '', [hour(daysAgo(-1, '18:00'), 3), hour(daysAgo(-1, '19:00'), 2)]],
    [court, '1005', 'completed', '', [hour(daysAgo(2, '20:00'), 1), hour(daysAgo(2, '21:00'), 1)]],
    [table, '1004', 'missed', '可能会晚到十分钟', [hour(daysAgo(3, '17:00'), 1)]],
    [court, '1009', 'refunded', '', [hour(daysAgo(5, '20:00'), 2)]],
  ]
}

export function seeds(): Reservation[] {
  return rows().map(([thing, user_id, state, message, hours], index) => {
    // Ids count from '1' in the order of the rows. The ledger key below must read like that of
    // `moneyOf`, or completing or paying back would not find the money.
    const id = String(index + 1)
    // Two units in one hour and one in the next, at 6000 each, make 18000.
    const cents = hours.reduce((sum, { units }) => sum + units * thing.price, 0)
    // At least a day before the first hour and 40 minutes before now, so an order for tomorrow
    // evening wasn't placed in the future. Each further row moves back another ten minutes. Needs
    // at least one hour in the row.
    const at = Math.min(minutesAgo(40), hours[0]!.start - 86_400_000) - index * 600_000
    const isCoach = thing.kind === 'coach'
    // What was paid long ago through another app, and still waits.
    if (['paid', 'started'].includes(state) || (isCoach && state === 'missed'))
      book({ user_id, account: 'outside', amount: -cents, title: isCoach ? '教练预约' : '场馆预约' }, held(`reservation ${id}`, user_id, cents))
    // Only lessons get `lesson` and `broker`; for a venue the spread adds nothing. Of a lesson for
    // 12000 cents, 10 percent leaves the broker 1200.
    return {
      ...thing,
      id,
      user_id,
      at,
      state,
      hours,
      cents,
      message,
      tel: personOf(user_id)!.phone,
      payment: { at: at + 90_000, code: '1' },
      ...isCoach && { lesson: { course_type: hours.length > 1 ? '0' : '1', address_type: '1', course: '羽毛球教练' }, broker: { user_id: '1013', percent: 10 } },
    }
  })
}
