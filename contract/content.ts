const room = '/pages/subPack/chat/room'
const activity = '/pages/subPack/index/activityDetails'
const order = `${room}/makeOrder`

/**
 * What circles share, by `label_id`: its name, the page that shows one of it, and `tab`, the id under which a circle's
 * home files it. The tabs 5, 6 and 7 hold the videos, pictures and voices of the room.
 */
export const contentKinds: Record<string, { title: string, page: string, tab: string }> = {
  1: { title: '活动', page: activity, tab: '1' },
  2: { title: '团购', page: activity, tab: '2' },
  3: { title: '约课', page: activity, tab: '3' },
  4: { title: '知识', page: `${room}/activity`, tab: '4' },
  5: { title: '约单', page: order, tab: '9' },
  6: { title: '分享', page: order, tab: '10' },
  7: { title: '商品', page: `${room}/wares`, tab: '12' },
  8: { title: '恋爱', page: `${room}/love`, tab: '13' },
  9: { title: '咨询', page: order, tab: '11' },
  10: { title: '搭子', page: order, tab: '14' },
  11: { title: '语音', page: order, tab: '15' },
  12: { title: '视频', page: order, tab: '16' },
  13: { title: '模卡', page: order, tab: '18' },
  14: { title: '任务', page: order, tab: '17' },
  15: { title: '按摩', page: order, tab: '19' },
  99: { title: '其他', page: order, tab: '20' },
}
