/*
 * Lists a member's orders and carries out the steps taken on them, including part payments and
 * after-sales decisions. Both the general operation and the after-sales one end in takeStep, which
 * receives the names of the steps to take. Operations answer with an empty string.
 */
import type { OrderEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import { contentKind } from '../../contract'
import { ordersOf, takeStep } from '../world/myOrders'
import { payPart, setPart } from '../world/myOrders/jobs'
import { stepsByCode } from '../world/myOrders/order'
import { refundDetails, refundReasons } from '../world/myOrders/refunds'
import { countedPage } from '../world/pages'

export const orders: Handlers<keyof OrderEndpoints> = {
  'GET /home/lug-activity-recruit': ({ user, params }) => countedPage(ordersOf(user.user_id, params), params, ({ row }) => row),
  'POST /home/lug-activity-operate': ({ user, params }) => {
    // hasOwn keeps a code such as 'toString' from finding an inherited property. An unknown code
    // passes an empty list of steps.
    takeStep(user.user_id, params, Object.hasOwn(stepsByCode, params.code) ? stepsByCode[params.code]! : [], params)
    return ''
  },

  'POST /about-order/production-status': ({ user, params }) => {
    setPart(params, user.user_id, params.code)
    return ''
  },
  'POST /about-order/confirm-payment': ({ user, params }) => {
    payPart(params, user.user_id)
    return ''
  },

  'POST /home/after-sales-operation': ({ user, params: { id, state } }) => {
    // State '1' agrees to the refund; every other value refuses it. The label is fixed, so this
    // call reaches orders for goods only.
    takeStep(user.user_id, { id, label_code: contentKind.goods }, [state === '1' ? 'agreeToRefund' : 'refuseRefund'])
    return ''
  },
  'GET /home/get-after-sales-reason': () => refundReasons,
  'GET /home/after-sales-details': ({ user, params }) => refundDetails(params.id, user.user_id),
}
