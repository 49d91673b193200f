/*
 * Supplies three activities for the world to begin with, each as a row of kind, circle, author,
 * title, picture and remaining fields. Places and times are spread in from venues and next, and
 * because the rows are built inside a function, those are worked out anew at each call.
 */
import type { Seed } from '.'
import { contentKind } from '../../../../contract'
import { gift } from '../../../pictures/address'
import { photo } from '../../circles/circles'
import { next } from './times'
import { venues } from './venues'

const { activity } = contentKind

/** Activities that have what others do not: a contest, a bonus. */
export function activities(): Seed[] {
  // In the last row payment_method '2' makes priceTexts answer 发起人付费 before it gets to the money
  // of '0', which would otherwise read as 免费.
  return [
    [activity, '204', '1003', '环湖慢骑 42 公里', 'lakeside-cycling', { type: '2', ...venues.brokenBridge(), ...next('日', '7:00', '11:00'), content: '均速 18 公里，半程停下来野餐。', fans: 86 }],
    [activity, '202', '1003', '夜跑手机摄影赛', 'city-lights', { type: '10', channel: '1', address: '', ...next('日', '20:00', '22:00'), number: '0', money: '0', content: '拍下你夜跑时看到的城市。照片、视频都可以，点赞最多的三位有奖。', rewards: [
      { text: '一等奖', url: gift('running-shoe'), num: '1' },
      { text: '二等奖', url: gift('t-shirt'), num: '2' },
      { text: '三等奖', url: gift('cup-with-straw'), num: '10' },
    ] }],
    [activity, '202', '1002', '晨跑兔子招募，跑完有奖金', 'cherry-blossom', { type: '3', ...venues.huanglong(), ...next('六', '6:30', '8:00'), number: '6', money: '0', payment_method: '2', bonus: '20', bonus_code: '0', illustrations: [photo('river-run'), photo('running-track')], content: '带新手跑完五公里，全程陪伴，不丢下任何一个人。' }],
  ]
}
