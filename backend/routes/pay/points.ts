/*
 * Shows a member's points with the mall's items, and redeems points for an item.
 */
import type { PointsEndpoints } from '../../../contract'
import type { Handlers } from '../../handler'
import { reply } from '../../handler'
import { balanceOf } from '../../world/money/ledger'
import { itemsFor, redeem } from '../../world/money/mall'
import { pageOf } from '../../world/pages'

/**
 * redeem runs before the reply is built and supplies its message, so a thrown refusal never turns
 * into a success answer.
 */
export const points: Handlers<keyof PointsEndpoints> = {
  'GET /home/shopping-mall': ({ user, params }) => ({
    integral_bg: 'static/images/points.png',
    integral: String(balanceOf(user.user_id, 'points')),
    list: pageOf(itemsFor(params.code), params),
  }),
  'POST /home/points-redemption': ({ user, params }) => reply(200, '', redeem(user, params)),
}
