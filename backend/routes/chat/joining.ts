/*
 * Brings people into circles, free of charge or for coins, and records a declared identity. Both
 * ways in start with closedTo and the conditions for this user, then either send an application to
 * the owner or admit at once. Coins are booked before either happens.
 */
import type { JoiningEndpoints } from '../../../contract'
import type { Handlers } from '../../handler'
import type { Member } from '../../world/people/people'
import { refuse, reply } from '../../handler'
import { gifts, given } from '../../world/chat/gifts'
import { ask } from '../../world/chat/requests'
import { admit } from '../../world/circles/belonging'
import { circles } from '../../world/circles/circles'
import { applicationOf, conditionsOf } from '../../world/circles/entry'
import { declareIdentity } from '../../world/circles/love'
import { renew } from '../../world/circles/renewals'
import { stillOpen } from '../../world/circles/terms'
import { book } from '../../world/money/ledger'

/** Ways into a circle. */
export const entering: Handlers<keyof JoiningEndpoints> = {
  'POST /circle/apply-to-join': ({ user, params: { room_id, content } }) => {
    const circle = closedTo(user, room_id)
    const { asks, gift, price, packages } = conditionsOf(room_id, user.user_id)
    // The first member is the owner, who receives the gift and the application.
    const owner = circle.members[0]!
    // A circle with a price is refused here, so that nobody gets in past the payment of the other
    // call.
    if (price || packages)
      refuse(2001, '该圈子需要付费关注')
    // The gift counts only if this user gave it to this very owner.
    if (gift && !given.some(row => row.gift === gift && row.from === user.user_id && row.to === owner))
      refuse(2001, `请先送圈主一份${gifts.find(({ id }) => id === gift)?.title ?? '礼物'}`)
    if (asks)
      ask({ from: user.user_id, to: owner, circle: room_id, content: content.content, remark: '' })
    else
      admit(circle, user)
    return ''
  },

  'POST /circle/apply-to-join-money': ({ user, params: { room_id, money, num, coiled } }) => {
    const circle = closedTo(user, room_id)
    const { asks, price, packages = [], inReview } = conditionsOf(room_id, user.user_id)
    if (inReview)
      refuse(2001, '该圈子的付费信息正在审核中')
    // Length and coiled must both match a package; a missing coiled is compared as an empty text.
    const months = packages.find(entry => entry.money_time === num && entry.coiled === (coiled ?? ''))
    // A fixed price goes before packages. If there is none, the package sets the coins, and
    // without a matching package the request is refused.
    const coins = price || Number(months?.money ?? refuse(2001, '套餐不存在'))
    // The owner may have changed it since the person read it.
    if (Number(money) !== coins)
      refuse(2001, '圈子费用已调整，请返回后重新关注')
    // Checked before booking, so that a second application costs nothing.
    if (asks && applicationOf(room_id, user.user_id))
      refuse(2001, '您已提交过申请，请等待对方处理')
    // Coins leave the account, so the amount is negative.
    const payment = { user_id: user.user_id, account: 'coins', amount: -coins, title: `关注圈子[${circle.name}]` } as const
    // Whoever is refused gets the money back: until then it is nobody's.
    if (asks) {
      // The booking runs while the arguments are built, so before ask. Its result and the coins
      // travel with the application, which makes the payment traceable later.
      ask({ from: user.user_id, to: circle.members[0]!, circle: room_id, content: `申请关注圈子[${circle.name}]`, remark: '', paid: book(payment), coins })
    }
    else {
      // Booked before admitting: if the booking is refused, the user stays outside.
      book(payment)
      admit(circle, user, coins)
    }
    // Reached on both paths. The coins are passed on only for coiled '1', and 0 otherwise.
    renew(user.user_id, circle, coiled === '1' ? coins : 0)
    return ''
  },

  'POST /circle-love/love-identity': ({ user, params: { identity, qualifications } }) => {
    if (identity === '1' && !qualifications)
      refuse(2001, '请先上传资质')
    declareIdentity(user.user_id, identity === '1')
    return reply(200, '', identity === '1' ? '已提交审核' : '操作成功！')
  },
}

/**
 * Gives the circle back only if it exists, passes stillOpen and does not have the user as a member
 * yet.
 */
function closedTo({ user_id }: Member, id: string) {
  const circle = circles.find(circle => circle.id === id) ?? refuse(2001, '圈子不存在')
  stillOpen(id)
  return circle.members.includes(user_id) ? refuse(2001, '您已经关注该圈子') : circle
}
