/*
 * Holds the catalogue of gifts, the record of what has been given, and the gifts that some people
 * want before they are written to. Ids come from a gift's position in the catalogue, so a new one
 * in the middle would shift the ids of those after it. The record and the wishes name gifts by id,
 * and prices are looked up in the catalogue whenever they are needed.
 */
import type { GiftOffer } from '../../../contract'
import { refuse } from '../../handler'
import { gift as picture } from '../../pictures/address'
import { daysAgo, minutesAgo } from '../clock'
import { table } from '../table'

/** What people can give each other. */
export const gifts: GiftOffer[] = ([
  ['比心', 'sparkling-heart', 5],
  ['小红花', 'hibiscus', 10],
  ['热咖啡', 'hot-beverage', 18],
  ['小蛋糕', 'shortcake', 20],
  ['气球', 'balloon', 30],
  ['冰淇淋', 'ice-cream', 36],
  ['奶茶', 'bubble-tea', 66],
  ['鲜花', 'bouquet', 66],
  ['加油', 'megaphone', 88],
  ['羽毛球拍', 'badminton', 99],
  ['金牌', 'sports-medal', 128],
  ['小熊', 'teddy-bear', 166],
  ['奖杯', 'trophy', 188],
  ['烟花', 'fireworks', 288],
  ['皇冠', 'crown', 520],
  ['火箭', 'rocket', 1314],
] as const).map(([title, emoji, money], index) => ({ id: String(index + 1), title, url: picture(emoji), money }))

/**
 * For titles written in the code, which must match the catalogue exactly: the result is not
 * checked, and a misspelt title would fail as soon as its id is read.
 */
export const titled = (title: string) => gifts.find(gift => gift.title === title)!
/**
 * For ids that may not exist: an unknown one is refused, so callers can use the result without
 * checking it.
 */
export const offer = (id: string) => gifts.find(gift => gift.id === id) ?? refuse(2001, '该礼物已下架')

/** What has come into somebody's hands; pieces from an envelope count once they are taken. */
interface Given { from: string, to: string, gift: string, num: number, at: number }

export const given = table<Given>(() => {
  const rows: [from: string, to: string, title: string, num: number, at: number][] = [
    ['1003', '1001', '鲜花', 3, daysAgo(41, '20:16')],
    ['1001', '1006', '奶茶', 1, daysAgo(33, '22:18')],
    ['1008', '1001', '热咖啡', 2, daysAgo(30, '8:12')],
    ['1002', '1001', '奖杯', 1, daysAgo(26, '21:40')],
    ['1005', '1001', '气球', 6, daysAgo(22, '7:55')],
    ['1001', '1002', '金牌', 1, daysAgo(21, '18:30')],
    ['1004', '1001', '气球', 2, daysAgo(18, '19:02')],
    ['1012', '1001', '鲜花', 1, daysAgo(15, '12:20')],
    ['1002', '1001', '奖杯', 2, daysAgo(12, '21:35')],
    ['1008', '1001', '鲜花', 6, daysAgo(9, '20:50')],
    ['1006', '1001', '鲜花', 1, daysAgo(7, '13:14')],
    ['1009', '1001', '加油', 1, daysAgo(5, '9:05')],
    ['1004', '1001', '热咖啡', 7, daysAgo(3, '23:10')],
    ['1010', '1001', '鲜花', 1, daysAgo(1, '17:26')],
    ['1001', '1003', '小红花', 1, minutesAgo(40)],
    ['1001', '1002', '热咖啡', 2, daysAgo(10, '8:30')],
    ['1004', '1002', '奖杯', 1, daysAgo(6, '21:00')],
    ['1009', '1002', '热咖啡', 3, daysAgo(4, '8:40')],
    ['1010', '1003', '鲜花', 9, daysAgo(8, '19:45')],
    ['1002', '1003', '奖杯', 1, daysAgo(2, '20:10')],
    ['1005', '1004', '气球', 5, daysAgo(5, '15:30')],
    ['1007', '1008', '冰淇淋', 2, daysAgo(3, '16:05')],
    ['1002', '1010', '鲜花', 12, daysAgo(11, '18:20')],
    ['1003', '1010', '奖杯', 3, daysAgo(9, '21:10')],
    ['1008', '1010', '热咖啡', 9, daysAgo(6, '8:05')],
    ['1004', '1010', '气球', 2, daysAgo(2, '15:00')],
  ]
  // Titles become ids and the rows are put in order of time, oldest first. Gifts recorded later
  // are pushed at the end with the current time, which keeps that order.
  return rows.map(([from, to, title, num, at]) => ({ from, to, gift: titled(title).id, num, at })).sort((a, b) => a.at - b.at)
})

/** People who want a gift before somebody writes to them. */
export const chatGifts = table<{ owner: string, gift: string }>(() => [{ owner: '1012', gift: titled('小红花').id }])

/** The gift that this person still has to give; nothing once the other side has it. */
export function giftForChat(owner: string, user_id: string) {
  // Undefined when the owner has no row in `chatGifts`, and then nothing is asked for.
  const wanted = gifts.find(({ id }) => id === chatGifts.find(row => row.owner === owner)?.gift)
  // Any gift worth at least as much will do, judged by the price of one piece and not by `num`.
  // For '1012', who wants a 小红花 at 10 coins, a 热咖啡 at 18 settles it and a 比心 at 5 does not. With
  // no wanted gift the comparison is with NaN, which is false.
  const has = given.some(row => row.from === user_id && row.to === owner && Number(offer(row.gift).money) >= Number(wanted?.money))
  return has ? undefined : wanted
}
