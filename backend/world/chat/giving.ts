/*
 * Moves coins and gifts between people in three ways: a gift handed straight to somebody, an
 * envelope of pieces that members claim, and coins from the app itself. Each way books the coins
 * in the ledger and tells the people concerned. An envelope is paid for in full by `fill`; `claim`
 * then pays out piece by piece, and `expire` returns the price of what is left after a day. Gifts
 * that reach a person are also recorded in `given`.
 */
import type { ChatType } from '../../../contract'
import type { Member } from '../people/people'
import type { Envelope } from './envelopes'
import { messageKind } from '../../../contract/chat/messages'
import { deliver } from '../../delivery'
import { refuse } from '../../handler'
import { later } from '../../later'
import { push } from '../../sockets'
import { book } from '../money/ledger'
import { personOf } from '../people/people'
import { nextId, onReset, table } from '../table'
import { membersOf } from './chats'
import { envelopes } from './envelopes'
import { given, offer } from './gifts'

const DAY = 86_400_000
/** What of a gift's coins its receiver gets, in percent. The app keeps the rest. */
export const GIFT_SHARE = 70
/**
 * Rounded down to whole coins: a gift of 5 gives its receiver 3, not 3.5.
 */
const share = (coins: number) => Math.floor(coins * GIFT_SHARE / 100)
const face = ({ user_id, name, picture }: Member) => ({ user_id, name, picture })

/**
 * `to` is the conversation, which in a group or room is not the person who receives the gift.
 */
export interface Giving { type: ChatType, to: string, gift: string, num: number }

/** Pays for a gift and hands it over, in the conversation where it is given. The giver's own phone has shown it already. */
export function give(giver: Member, receiver: Member, { type, to, gift, num }: Giving) {
  const { title, url: gift_url, money } = offer(gift)
  const cost = Number(money) * num
  const name = `${title}${num > 1 ? ` X${num}` : ''}`
  // Both sides are booked in one call. Three 鲜花 at 66 cost the giver 198 and bring the receiver
  // 138, as the share is taken from the total and not from each piece.
  book(
    { user_id: giver.user_id, account: 'coins', amount: -cost, title: `送出礼物：${name}` },
    { user_id: receiver.user_id, account: 'coins', amount: share(cost), title: `收到礼物：${name}` },
  )
  given.push({ from: giver.user_id, to: receiver.user_id, gift, num, at: Date.now() })
  // Between friends it is clear who gives to whom; elsewhere the message has to carry both faces.
  const people = type === 'friend' ? {} : { name1: face(giver), name2: face(receiver) }
  deliver(type, giver, to, { message: '[礼物]', status: messageKind.gift, bz: JSON.stringify({ gift_url, title: name, money, ...people }) }, false)
}

const timers = new Set<NodeJS.Timeout>()
// Timers of envelopes from before a reset must not fire afterwards, or they would book refunds
// into the new state.
onReset(() => {
  timers.forEach(clearTimeout)
  timers.clear()
})

/** Pays for several pieces and lays them into a group or room. What nobody takes within a day comes back. */
export function fill(giver: Member, { type, to, gift, num }: Giving) {
  const { title, url: gift_url, money } = offer(gift)
  const name = `${title}${num > 1 ? ` X${num}` : ''}`
  // All pieces are paid for now, so a claim later books only the claimer's side.
  book({ user_id: giver.user_id, account: 'coins', amount: -Number(money) * num, title: `礼物红包：${name}` })
  const envelope: Envelope = { id: nextId(envelopes), message_id: '', type, to, from: giver.user_id, gift, num, claims: [], seen: [], expired: false }
  envelopes.push(envelope)
  const bz = { gift_url, title: name, money, num, surplus_num: num, red_envelope_gift_id: envelope.id }
  // The message carries the envelope's id, by which `envelopeFor` finds it again. The message's
  // own id is known only after delivery, and `claim` needs it to say which message has changed.
  envelope.message_id = deliver(type, giver, to, { message: '[礼物红包]', status: messageKind.giftEnvelope, bz: JSON.stringify(bz) }, false).id
  if (type === 'room')
    membersOf(type, to, giver.user_id).filter(id => id !== giver.user_id).forEach(id => push(id, { type: 'gift_ante', room_id: to }))
  const timer = later(() => {
    timers.delete(timer)
    expire(envelope)
  }, DAY)
  timers.add(timer)
  return envelope
}

/**
 * Gives back the full price of the pieces left: with 2 of 5 小蛋糕 taken, 3 × 20 = 60 coins. An
 * envelope that is empty by then is left as it is, without being marked expired.
 */
export function expire(envelope: Envelope) {
  const left = envelope.num - envelope.claims.length
  if (envelope.expired || !left)
    return
  // Set before the booking, so that a second call returns early and refunds nothing.
  envelope.expired = true
  book({ user_id: envelope.from, account: 'coins', amount: left * Number(offer(envelope.gift).money), title: '礼物红包退回' })
}

/** Somebody takes a piece: first they hear of it, then everybody how many are left. */
export function claim(envelope: Envelope, claimer: Member) {
  // `claims` is the envelope's own array, so the push below changes the envelope, and the count
  // sent to members already includes this piece. `expired` is a copy, read once.
  const { id, message_id, type, to, from, gift, num, claims, expired } = envelope
  if (claims.includes(claimer.user_id))
    refuse(2001, '该礼物红包您已领取过啦！', 'giftReceiveRepeat')
  if (claims.length >= num)
    refuse(2001, '礼物红包已经被领完了！', 'giftReceiveEmpty')
  if (expired)
    refuse(2001, '礼物红包已失效', 'giftReceiveExpired')
  const { title, money } = offer(gift)
  // The share is rounded for each piece: five pieces of a 5-coin gift pay out 3 each, 15 together,
  // where the same five given directly pay 17.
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

/** Coins that the app itself gives away, by the number of their envelope. */
export const coinEnvelopes = table<{ sid: string, owner: string, coins: number, opened: boolean }>(() => [])

/**
 * Only announces the coins; they are booked when the owner opens the envelope. The number comes
 * from the length of the table, so it stays unique as long as rows are not removed.
 */
export function handCoins(owner: string, coins: number) {
  const sid = String(coinEnvelopes.length + 1)
  coinEnvelopes.push({ sid, owner, coins, opened: false })
  push(owner, { type: 'GoldCoinsRedEnvelope', sid, zv_money: String(coins) })
}

export function openCoins(sid: string, user_id: string) {
  // The owner has to match as well as the number, so somebody else's envelope is answered like one
  // that does not exist.
  const envelope = coinEnvelopes.find(envelope => envelope.sid === sid && envelope.owner === user_id) ?? refuse(2001, '红包不存在')
  // Whoever asks again has got no answer the first time.
  if (envelope.opened)
    return
  envelope.opened = true
  book({ user_id, account: 'coins', amount: envelope.coins, title: '金币红包' })
}
