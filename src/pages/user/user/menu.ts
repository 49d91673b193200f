/*
 * Holds the entries of the personal tab and picks those that fit the app's version and the person.
 * `menuFor` runs through fixed groups and asks each entry's `shown`, if it has one. The activity
 * links at the end do not depend on either and differ only in the `code` they pass to the same
 * page.
 */
import type { MineInfo, Version } from '@contract'

/**
 * An entry without `shown` appears for everybody, so a condition has to be stated to hide one.
 */
interface Entry { text: string, icon: string, url?: string, shown?: (version: Version, info: Partial<MineInfo>) => boolean }

const withZv = ({ zv }: Version) => zv === '1'

/** What the tab leads to, in groups. An entry without a page opens the chat with customer service. */
const groups: Entry[][] = [
  [
    { text: '我要赚钱', icon: 'hand-coins', url: '/pages/subPack/user/makeMoney/makeMoney', shown: withZv },
    { text: '我的圈子', icon: 'users-three', url: '/pages/subPack/user/circle/circleData', shown: withZv },
    { text: '商家入驻', icon: 'storefront', url: '/pages/subPack/user/clubs/settled', shown: withZv },
    { text: '实名认证', icon: 'identification-card', url: '/pages/subPack/user/coach/realName' },
    { text: '我的推广', icon: 'megaphone', url: '/pages/subPack/user/invite/index' },
  ],
  [
    { text: '我的礼物', icon: 'gift', url: '/pages/subPack/user/gift/myGift', shown: withZv },
    { text: '我的发布', icon: 'note-pencil', url: '/pages/subPack/user/release/index' },
    { text: '我的喜欢', icon: 'heart', url: '/pages/subPack/user/love/index' },
    { text: '聊天设置', icon: 'chat-circle-dots', url: '/pages/subPack/chat/chargeSet', shown: (_, info) => String(info.circle_fee) === '1' },
  ],
  [
    { text: '我的投诉', icon: 'warning-circle', url: '/pages/subPack/user/complaint/myComplaint' },
    { text: '系统设置', icon: 'gear-six', url: '/pages/util/setUp' },
    { text: '联系客服', icon: 'headset' },
    { text: '商务合作', icon: 'handshake', url: '/pages/subPack/util/cooperation/index' },
  ],
]

/**
 * The number of groups stays the same whatever is hidden. With `zv` '0' and a `circle_fee` of 1
 * the groups keep 2, 3 and 4 entries; without the fee the chat settings go too, which leaves 2, 2
 * and 4.
 */
export const menuFor = (version: Version, info: Partial<MineInfo>) => groups.map(group => group.filter(({ shown }) => !shown || shown(version, info)))

/** The person's activities by their state. */
export const orders = [
  { label: '全部', icon: 'list-bullets', url: '/pages/subPack/user/recruit/allRecruit' },
  { label: '进行中', icon: 'hourglass-medium', url: '/pages/subPack/user/recruit/allRecruit?code=2' },
  { label: '待评价', icon: 'star', url: '/pages/subPack/user/recruit/allRecruit?code=5' },
  { label: '售后', icon: 'arrow-u-up-left', url: '/pages/subPack/user/recruit/allRecruit?code=4' },
]
