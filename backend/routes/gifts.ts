/*
 * Lets users send gifts, lay and claim envelopes, and look through what they gave or received. The
 * handlers settle who may take part and in which conversation, then leave the movement of coins
 * and pieces to `give`, `fill`, `claim` and `openCoins`. Membership from `membersOf` is the gate
 * for sending as well as for seeing an envelope. Both envelope routes find theirs through
 * `envelopeFor`.
 */
import type { ChatType, EnvelopeParams, GiftEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import { messageKind } from '../../contract/chat/messages'
import { claimAsFriend, thank } from '../companion'
import { refuse, reply } from '../handler'
import { works } from '../world/activities/works'
import { membersOf } from '../world/chat/chats'
import { envelopes } from '../world/chat/envelopes'
import { gifts as forSale, given } from '../world/chat/gifts'
import { claim, fill, give, openCoins } from '../world/chat/giving'
import { demandVoice } from '../world/chat/mutes'
import { talkTime } from '../world/clock'
import { feed } from '../world/feed/feed'
import { balanceOf } from '../world/money/ledger'
import { personOf } from '../world/people/people'

/**
 * A date with a time but no zone is read as local time, so this is local midnight. Empty text
 * gives the fallback.
 */
const day = (text: string, otherwise: number) => text ? new Date(`${text}T00:00`).getTime() : otherwise

export const gifts: Handlers<keyof GiftEndpoints> = {
  'GET /live-chat/gift-list': ({ user }) => ({ list: forSale, kv_currency: balanceOf(user.user_id, 'coins') }),

  'POST /live-chat/giving-gifts': ({ user, params }) => {
    const { id: gift, receiver_id, group_id, room_id, status, source, source_id } = params
    const num = Number(params.num)
    // Also catches text that isn't a number, since `Number` makes NaN of it, and an empty field,
    // which becomes 0.
    if (!Number.isInteger(num) || num < 1 || num > 999)
      refuse(2001, '礼物数量为1至999')
    // The first filled field decides: group, then room, then the single friend. For a group or
    // room, `receiver_id` names the member within it.
    const [type, to]: [ChatType, string] = group_id ? ['group', group_id] : room_id ? ['room', room_id] : ['friend', receiver_id]
    const members = membersOf(type, to, user.user_id)
    if (!members.includes(user.user_id))
      refuse(2001, '您不在该会话中，无法送礼物')
    // In a group those who are muted can still give something.
    if (type === 'friend')
      demandVoice(type, to, user)
    // An envelope has no receiver, so it makes sense in groups and rooms only, and `receiver_id`
    // isn't looked at.
    if (status === messageKind.giftEnvelope) {
      if (type === 'friend')
        refuse(2001, '请先选择送礼对象！')
      claimAsFriend(fill(user, { type, to, gift, num }))
    }
    else {
      // The receiver must belong to the same conversation, which stops a group gift to an
      // outsider.
      const receiver = members.includes(receiver_id) ? personOf(receiver_id)! : refuse(2001, '对方不在该会话中')
      give(user, receiver, { type, to, gift, num })
      if (type === 'friend')
        thank(user.user_id, receiver_id)
    }
    // Source '5' looks among the works, '1' in the feed, and any other value finds nothing.
    // Counting comes after the gift is given, so a refused one isn't counted.
    const post = source === '5' ? works.find(({ id }) => id === source_id) : feed.find(({ id }) => source === '1' && id === source_id)
    if (post)
      post.gifts += num
    return reply(200, '', '赠送成功')
  },

  'GET /live-chat/gift-receive-record': ({ user, params }) => {
    const { from, gift, num, claims } = envelopeFor(user.user_id, params)
    const { name, picture } = personOf(from)!
    // `claims` holds the user id of each taken piece, so 3 pieces with 1 claim leave a surplus of
    // 2.
    const { title, url } = forSale.find(({ id }) => id === gift)!
    return {
      master: { name, picture, title, url, num, surplus_num: num - claims.length },
      list: claims.map(id => personOf(id)!).map(({ user_id, name, picture }) => ({ user_id, name, picture })),
    }
  },

  'POST /live-chat/gift-receive': ({ user, params }) => {
    claim(envelopeFor(user.user_id, params), user)
    return reply(200, '', '领取成功')
  },

  'GET /home/received-gifts': ({ user, params: { code, start_time, end_time, page, num, gift_id } }) => {
    // Code '2' lists what the user gave and shows the receivers; any other code lists what was
    // received and shows the givers.
    const [mine, other] = code === '2' ? ['from', 'to'] as const : ['to', 'from'] as const
    const since = day(start_time, 0)
    // Adding a day of milliseconds makes the end date inclusive: an end on the 5th reaches up to
    // midnight before the 6th. Infinity stays infinite, so an open end has no limit.
    const until = day(end_time, Number.POSITIVE_INFINITY) + 86_400_000
    // Pages count from 1: page 2 with 10 rows starts at index 10, after the newest 10.
    const start = (Number(page) - 1) * Number(num)
    return {
      list: given
        .filter(row => row[mine] === user.user_id && row.at >= since && row.at < until && (!gift_id || row.gift === gift_id))
        .reverse()
        .slice(start, start + Number(num))
        .map((row) => {
          const { user_id, name, picture } = personOf(row[other])!
          return { name1: { user_id, name, picture }, creation_time: talkTime(row.at), url: forSale.find(({ id }) => id === row.gift)!.url, num: row.num }
        }),
    }
  },

  'POST /live-chat/gold-coins-red-envelope': ({ user, params: { sid } }) => {
    openCoins(sid, user.user_id)
    return ''
  },
}

function envelopeFor(user_id: string, { id, sid, type }: Pick<EnvelopeParams, 'id' | 'sid' | 'type'>) {
  // The id alone isn't enough; conversation and type must match too, so an envelope can't be
  // reached by way of another conversation.
  const envelope = envelopes.find(envelope => envelope.id === id && envelope.to === sid && envelope.type === (type === '1' ? 'group' : 'room'))
  // A wrong id and a missing membership get the same answer, which doesn't reveal that the
  // envelope exists.
  return envelope && membersOf(envelope.type, sid, user_id).includes(user_id) ? envelope : refuse(2001, '礼物红包不存在')
}
