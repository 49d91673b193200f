/*
 * Tells a member whether membership is active, until when, and what the plans cost. The first plan
 * supplies the price shown by default.
 */
import type { MemberEndpoints } from '../../../contract'
import type { Handlers } from '../../handler'
import { contentKind } from '../../../contract'
import { memberUntil, plans, rights } from '../../world/money/membership'

export const member: Handlers<keyof MemberEndpoints> = {
  'GET /member/get-info': ({ user, params: { label_id } }) => {
    const until = memberUntil(user.user_id)
    // state also opens for partner lookups without a membership, while state_button follows the
    // membership alone. The 'sv' locale writes the date as year-month-day.
    return {
      // Whoever looks for a partner wants to hear from everybody.
      state: until || label_id === contentKind.partner ? '1' : '0',
      title: '该功能为会员专享，请先开通会员',
      expiration_date: until ? new Date(until).toLocaleDateString('sv') : '',
      list: rights,
      money: plans[0].money,
      moneyIosId: plans[0].id,
      sid: user.user_id,
      purpose: '10',
      car_money: plans,
      state_button: until ? '2' : '1',
    }
  },
}
