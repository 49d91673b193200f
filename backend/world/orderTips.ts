import { tip } from './circleTips'

/** The ways to orders of coaches and venues, which no page lists. */
export function orderTip() {
  return tip([
    ['教练订单', 'subPack/order/details', '&type=0&id=1'],
    ['场馆订单', 'subPack/order/details', '&type=1&id=2'],
    ['确认预约时间', 'subPack/order/orderService', ''],
  ])
}
