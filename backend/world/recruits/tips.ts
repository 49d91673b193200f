import { tip } from '../tip'

/** Nothing in the app lists recruits. */
export function recruitTip() {
  return tip([
    ['龙井骑行，爬一次坡', 'subPack/index/details', '&id=6001'],
    ['草地飞盘，免费参加', 'subPack/index/details', '&id=6004'],
  ])
}

/** For those who have joined one. */
export function applicationTip(recruit: string) {
  return tip([
    ['查看订单', 'subPack/order/details', `&type=2&id=${recruit}`],
    ['评价招募', 'subPack/comment/evaluate-recruit', `&id=${recruit}`],
  ])
}
