/*
 * Lets an organiser pay coins to invite partners to their activity, and points organisers to the
 * page where they can do so. An invitation first passes every check, then the coins are booked,
 * and after that each guest gets an invitation and a message. This order is what makes it all or
 * nothing: a refusal comes before anything has been written.
 */
import type { Content } from '../content/content'
import type { Member } from '../people/people'
import { messageKind } from '../../../contract'
import { deliver, serviceSays } from '../../delivery'
import { refuse } from '../../handler'
import { activityOf } from '../activities/applications'
import { invitations, invitedTo } from '../activities/invitations'
import { typeName } from '../activities/types'
import { demandVoice } from '../chat/mutes'
import { keyOf } from '../content/contents'
import { timeOf } from '../content/time'
import { balanceOf, book } from '../money/ledger'
import { personOf } from '../people/people'
import { labels } from '../people/profiles'
import { tip } from '../tip'

/** Coins for each. */
const PRICE = 5

/** All of them are asked to come, or nobody is. Each finds the activity as a card in the talk with its organiser. */
export function invite(organiser: Member, id: string, guests: { user_id: string, money: string }[] = []) {
  const activity = activityOf(id)
  if (activity.user_id !== organiser.user_id)
    refuse(2001, '只能邀请搭子参加自己发布的活动')
  const invited = invitedTo(activity)
  // A guest named twice is one entry, with the last `money` given, and is paid for once.
  const fresh = new Map(guests.map(({ user_id, money }) => [user_id, money]))
  if (!fresh.size || [...fresh.keys()].some(guest => !personOf(guest) || guest === organiser.user_id))
    refuse(2001, '请选择要邀请的搭子')
  const again = [...fresh.keys()].find(guest => invited.includes(guest))
  if (again)
    refuse(2001, `已邀请过${personOf(again)!.name}，请勿重复邀请`)
  if (guests.some(({ money }) => !['1', '2'].includes(money)))
    refuse(2001, '请选择是否需要支付活动费')
  // Asked for every guest before coins move, so that one guest who cannot be written to stops the
  // whole round while it still costs nothing.
  fresh.forEach((_, guest) => demandVoice('friend', guest, organiser))
  // Three guests cost 15 coins.
  const coins = fresh.size * PRICE
  if (balanceOf(organiser.user_id, 'coins') < coins)
    refuse(2001, '金币不足，请先充值', { code: 'no_balance' })
  book({ user_id: organiser.user_id, account: 'coins', amount: -coins, title: '邀请搭子' })
  const { title, files, address = '' } = activity
  // The card carries its own copy of the activity's details, as they are at this moment.
  const bz = JSON.stringify({ id, title, cover: files[0]?.url ?? '', address, time: timeOf(activity) })
  for (const [user_id, money] of fresh) {
    // `money` '1' makes the invitation free for the guest, '2' does not.
    invitations.push({ item: keyOf(activity), user_id, free: money === '1' })
    deliver('friend', organiser, user_id, { message: `邀请你参加「${title}」`, status: messageKind.invitation, bz })
  }
  // Has to follow the loop: the link lists who is invited, and the new guests belong in it.
  leadToGuests(activity, `已邀请${fresh.size}位搭子参加「${title}」，还可以继续邀请`)
}

/** Whoever has published an activity hears who could come. */
export const offerGuests = (activity: Content) => leadToGuests(activity, `「${activity.title}」发布好了，去邀请合适的搭子吧`)

/** The page marks whom they have asked already. */
function leadToGuests(activity: Content, message: string) {
  // Takes the first sport whose name is part of the activity's type name. If none fits, `type_id`
  // stays empty.
  const sport = labels.find(({ type: name }) => typeName(activity.type).includes(name))
  const query = `&id=${activity.id}&type_id=${sport?.id ?? ''}&invite_user=${invitedTo(activity).join(',')}`
  serviceSays(activity.user_id, { message, ...tip([['邀请搭子', 'subPack/index/invite/partner', query]]) })
}
