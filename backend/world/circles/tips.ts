import type { Message } from '../chat/chats'
import { tip } from '../tip'

/** Ways to pages for those who lead circles, or want to. Most of them have no other way in. */
export function circleTip({ circle, reviews = false }: { /** One that the reader owns. */ circle?: string, /** The reader works for the app. */ reviews?: boolean }): Partial<Message> {
  return tip([
    ['去圈子发布内容', 'release/circleRelease', ''],
    ...circle ? [feesOf(circle)] : [],
    ['圈子数据', 'subPack/user/circle/circleData', ''],
    ['报名成为圈主', 'subPack/user/circle/circleLeaderEnroll', ''],
    ...reviews ? [['圈子付费审核', 'subPack/user/review/circleFee', ''] as const] : [],
  ])
}

export const feesTip = (circle: string) => tip([feesOf(circle)])

const feesOf = (circle: string) => ['圈子收费设置', 'subPack/chat/room/circleFees', `&id=${circle}`] as const
