import { pageUrl } from '@/phone/address'

const room = '/pages/subPack/chat/room'
const activity = '/pages/subPack/index/activityDetails'
const order = `${room}/makeOrder`

/** What a circle shares, by `label_id`: its name and the page that shows one of it. */
export const contentKinds: Record<string, { title: string, page: string }> = {
  1: { title: '活动', page: activity },
  2: { title: '团购', page: activity },
  3: { title: '约课', page: activity },
  4: { title: '知识', page: `${room}/activity` },
  5: { title: '约单', page: order },
  6: { title: '分享', page: order },
  7: { title: '商品', page: `${room}/wares` },
  8: { title: '相亲', page: `${room}/love` },
  9: { title: '咨询', page: order },
  10: { title: '搭子', page: order },
  11: { title: '热聊', page: order },
  12: { title: '视频', page: order },
  13: { title: '模卡', page: order },
  14: { title: '任务', page: order },
  15: { title: '到家', page: order },
  99: { title: '信息', page: order },
}

/** The address of one thing's page. Kinds that the app does not know yet are shown as activities. */
export function contentPage(label_id: string | number | undefined, id: string | number | undefined, more: Record<string, string> = {}) {
  const kind = Object.hasOwn(contentKinds, String(label_id)) ? contentKinds[String(label_id)] : undefined
  return pageUrl(kind?.page ?? activity, { id: id ?? '', code: label_id ?? '', ...more })
}
