import type { ChatType, GiftEnvelope, GiftOffer } from '../../../contract'
import type { Member } from '../people/people'
import type { Message } from './chats'
import { messageKind } from '../../../contract/chat/messages'
import { deliver } from '../../delivery'
import { refuse } from '../../handler'
import { gift as picture } from '../../pictures/address'
import { push } from '../../sockets'
import { daysAgo, minutesAgo } from '../clock'
import { book } from '../money/ledger'
import { personOf } from '../people/people'
import { nextId, onReset, table } from '../table'
import { membersOf } from './chats'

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

const titled = (title: string) => gifts.find(gift => gift.title === title)!
const offer = (id: string) => gifts.find(gift => gift.id === id) ?? refuse(2001, '该礼物已下架')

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
  return rows.map(([from, to, title, num, at]) => ({ from, to, gift: titled(title).id, num, at })).sort((a, b) => a.at - b.at)
})

/** Pieces that a group's or room's members take, one each. */
interface Envelope { id: string, message_id: string, type: ChatType, to: string, from: string, gift: string, num: number, claims: string[], seen: string[], expired: boolean }

/** The one in the badminton room is long over. */
export const envelopes = table<Envelope>(() => [
  { id: '1', message_id: '', type: 'room', to: '201', from: '1002', gift: titled('小蛋糕').id, num: 5, claims: ['1004', '1008'], seen: [], expired: true },
])

const timers = new Set<NodeJS.Timeout>()
onReset(() => {
  timers.forEach(clearTimeout)
  timers.clear()
})

/** People who want a gift before somebody writes to them. */
export const chatGifts = table<{ owner: string, gift: string }>(() => [{ owner: '1012', gift: titled('小红花').id }])

/** The gift that this person still has to give; nothing once the other side has it. */
export function giftForChat(owner: string, user_id: string) {
  const wanted = gifts.find(({ id }) => id === chatGifts.find(row => row.owner === owner)?.gift)
  const has = given.some(row => row.from === user_id && row.to === owner && Number(offer(row.gift).money) >= Number(wanted?.money))
  return has ? undefined : wanted
}

const DAY = 86_400_000
/** What of a gift's coins its receiver gets, in percent. The app keeps the rest. */
export const GIFT_SHARE = 70
const share = (coins: number) => Math.floor(coins * GIFT_SHARE / 100)
const face = ({ user_id, name, picture }: Member) => ({ user_id, name, picture })

export interface Giving { type: ChatType, to: string, gift: string, num: number }

/** Pays for a gift and hands it over, in the conversation where it is given. The giver's own phone has shown it already. */
export function give(giver: Member, receiver: Member, { type, to, gift, num }: Giving) {
  const { title, url: gift_url, money } = offer(gift)
  const cost = Number(money) * num
  const name = `${title}${num > 1 ? ` X${num}` : ''}`
  book(
    { user_id: giver.user_id, account: 'coins', amount: -cost, title: `送出礼物：${name}` },
    { user_id: receiver.user_id, account: 'coins', amount: share(cost), title: `收到礼物：${name}` },
  )
  given.push({ from: giver.user_id, to: receiver.user_id, gift, num, at: Date.now() })
  const people = type === 'friend' ? {} : { name1: face(giver), name2: face(receiver) }
  deliver(type, giver, to, { message: '[礼物]', status: messageKind.gift, bz: JSON.stringify({ gift_url, title: name, money, ...people }) }, false)
}

/** Pays for several pieces and lays them into a group or room. What nobody takes within a day comes back. */
export function fill(giver: Member, { type, to, gift, num }: Giving) {
  const { title, url: gift_url, money } = offer(gift)
  const name = `${title}${num > 1 ? ` X${num}` : ''}`
  book({ user_id: giver.user_id, account: 'coins', amount: -Number(money) * num, title: `礼物红包：${name}` })
  const envelope: Envelope = { id: nextId(envelopes), message_id: '', type, to, from: giver.user_id, gift, num, claims: [], seen: [], expired: false }
  envelopes.push(envelope)
  const bz = { gift_url, title: name, money, num, surplus_num: num, red_envelope_gift_id: envelope.id }
  envelope.message_id = deliver(type, giver, to, { message: '[礼物红包]', status: messageKind.giftEnvelope, bz: JSON.stringify(bz) }, false).id
  if (type === 'room')
    membersOf(type, to, giver.user_id).filter(id => id !== giver.user_id).forEach(id => push(id, { type: 'gift_ante', room_id: to }))
  const timer = setTimeout(() => {
    timers.delete(timer)
    expire(envelope)
  }, DAY).unref()
  timers.add(timer)
  return envelope
}

export function expire(envelope: Envelope) {
  const left = envelope.num - envelope.claims.length
  if (envelope.expired || !left)
    return
  envelope.expired = true
  book({ user_id: envelope.from, account: 'coins', amount: left * Number(offer(envelope.gift).money), title: '礼物红包退回' })
}

/** Somebody takes a piece: first they hear of it, then everybody how many are left. */
export function claim(envelope: Envelope, claimer: Member) {
  const { id, message_id, type, to, from, gift, num, claims, expired } = envelope
  if (claims.includes(claimer.user_id))
    refuse(2001, '该礼物红包您已领取过啦！', 'giftReceiveRepeat')
  if (claims.length >= num)
    refuse(2001, '礼物红包已经被领完了！', 'giftReceiveEmpty')
  if (expired)
    refuse(2001, '礼物红包已失效', 'giftReceiveExpired')
  const { title, money } = offer(gift)
  book({ user_id: claimer.user_id, account: 'coins', amount: share(Number(money)), title: `收到礼物：${title}` })
  claims.push(claimer.user_id)
  given.push({ from, to: claimer.user_id, gift, num: 1, at: Date.now() })
  push(claimer.user_id, { type: 'giftReceiveSuccess', id: message_id })
  for (const member of membersOf(type, to, claimer.user_id))
    push(member, { type: 'giftReceiveSurplusNum', id: message_id, surplus_num: num - claims.length })
  const bz = { record_user_id: from, user_id: claimer.user_id, name1: claimer.name, name2: personOf(from)?.name }
  deliver(type, claimer, to, { message: `${claimer.name}领取了礼物`, status: messageKind.giftClaimed, bz: JSON.stringify(bz) })
  return id
}

/** Envelopes of a conversation in which a piece may be left for this person, who has not been led to them yet. */
export function envelopesFor(reader: string, type: ChatType, to: string) {
  return envelopes.filter(({ num, claims, seen, expired, from, ...place }) =>
    place.type === type && place.to === to && from !== reader && !expired && claims.length < num && !claims.includes(reader) && !seen.includes(reader))
}

/** An envelope's payload for one of its readers: what is left, and whether they have taken a piece. */
export function envelopeFor({ bz }: Message, reader: string) {
  const payload = JSON.parse(bz) as Partial<GiftEnvelope>
  const envelope = envelopes.find(({ id }) => id === payload.red_envelope_gift_id)
  return envelope
    ? JSON.stringify({
        ...payload,
        surplus_num: envelope.num - envelope.claims.length,
        ...envelope.claims.includes(reader) && { gift_collection: '1' },
        ...envelope.expired && { giftReceiveExpired: '1' },
      })
    : bz
}

/** Coins that the app itself gives away, by the number of their envelope. */
export const coinEnvelopes = table<{ sid: string, owner: string, coins: number, opened: boolean }>(() => [])

export function handCoins(owner: string, coins: number) {
  const sid = String(coinEnvelopes.length + 1)
  coinEnvelopes.push({ sid, owner, coins, opened: false })
  push(owner, { type: 'GoldCoinsRedEnvelope', sid, zv_money: String(coins) })
}

export function openCoins(sid: string, user_id: string) {
  const envelope = coinEnvelopes.find(envelope => envelope.sid === sid && envelope.owner === user_id) ?? refuse(2001, '红包不存在')
  // Whoever asks again has got no answer the first time.
  if (envelope.opened)
    return
  envelope.opened = true
  book({ user_id, account: 'coins', amount: envelope.coins, title: '金币红包' })
}
