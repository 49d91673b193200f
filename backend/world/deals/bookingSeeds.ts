/*
 * Builds the sample home-service bookings from short rows that find their content by title. Days
 * are counted from now, so each sample keeps its distance from today. The money is not booked
 * here: bookings.ts does that for each record, by its code.
 */
import type { Booking } from './bookings'
import { toCents } from '../../../contract/money'
import { daysAgo, timeText } from '../clock'
import { seeded } from '../content/contents'

const home = { address: '浙江省杭州市西湖区文三路学府花园', lat: '30.2760', lng: '120.1310', house_number: '3幢2单元501' }

/** How many days ago somebody booked, and on which day from now they are visited. */
type Seed = [title: string, user_id: string, booked: number, visit: number, hour: string, code: Booking['code']]

const rows: Seed[] = [
  ['赛后小腿放松', '1001', 1, 2, '19:00', '1'],
  ['肩背筋膜舒缓', '1001', 1, 1, '20:00', '2'],
  ['肩背筋膜舒缓', '1001', 2, 0, '9:00', '3'],
  ['肩背筋膜舒缓', '1001', 7, -5, '19:00', '7'],
  ['赛后小腿放松', '1001', 16, -14, '18:00', '8'],
  ['肩背筋膜舒缓', '1001', 20, -18, '19:00', '9'],
  ['赛后小腿放松', '1001', 30, -28, '20:00', '10'],
]

export function seeds(): Booking[] {
  return rows.map(([title, user_id, booked, visit, hour, code], index) => {
    const content = seeded(title)
    // The content needs at least one service; the first is booked.
    const service = content.massage_category![0]!
    const num = title.includes('三人') ? 3 : 1
    const cents = toCents(service.gold_coins) * num
    // The sign is turned because daysAgo counts backwards: visit 2 becomes -2, two days ahead.
    const start = daysAgo(-visit, hour)
    return { id: `ZV${index + 101}`, content, user_id, at: daysAgo(booked, '10:20'), cents, services: [{ ...service, num: 1 }], place: home, time: timeText(start), start, code }
  })
}
