/*
 * Builds two lists of tips, each entry a text, a page and the query to open it with. The first is
 * fixed; the second depends on the user's orders and the feed.
 */
import { feed } from '../feed/feed'
import { ordersOf } from '../myOrders'
import { tip } from '../tip'
import { personOf } from './people'

/** What the settings do not list. */
export function accountTip() {
  return tip([
    ['我的健康信息', 'subPack/util/other/health', ''],
    ['绑定微信和支付宝', 'subPack/util/account/Info/bindAccount', ''],
    ['设置邮箱', 'subPack/util/account/modifyEmail', ''],
    ['隐私保护', 'subPack/util/account/privacy', ''],
    ['付费聊天', 'subPack/util/chat/setChat', ''],
    ['消息页的另一种样子', 'chatOptimize/index', ''],
  ])
}

/** Against one's latest order, and against what somebody else has just published. */
export function complaintTip(user_id: string) {
  // Without an order `row` is undefined, and the complaint tip drops out.
  const { row } = ordersOf(user_id)[0] ?? {}
  const post = feed.find(post => post.user_id !== user_id)
  const { name = '', picture = '' } = personOf(post?.user_id ?? '') ?? {}
  // The order's id comes from the first of these fields that is set. URLSearchParams escapes the
  // name and picture address.
  return tip([
    ...row ? [[`投诉订单「${row.title}」`, 'subPack/user/complaint/complaint', `&id=${row.application_id ?? row.commodity_buy_id ?? row.buy_id ?? row.id}`] as const] : [],
    ...post ? [[`举报${name}的动态`, 'subPack/util/report/reportChat', `&${new URLSearchParams({ id: post.id, uid: post.user_id, name, picture })}`] as const] : [],
  ])
}
