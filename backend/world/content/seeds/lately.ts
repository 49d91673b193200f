/*
 * Supplies rows whose times lie around or before the moment of the call, and orders and goods
 * beside them. Seeds() puts them last, behind at least 41 other rows, so their `at` is more than
 * 14 days back and precedes even the event of five days ago.
 */
import type { Seed } from '.'
import { contentKind } from '../../../../contract'
import { before, now, until } from './times'
import { venues } from './venues'

const { activity, lesson, order, goods } = contentKind

/** What is going on or over, and work that has found its people. 小林 took part in all of it. */
export function lately(): Seed[] {
  // now(20, 45) began 20 minutes ago and ends in 25, since minutesAgo(20 - 45) looks ahead.
  // until(-2) sets the deadline two days back in place of the usual seven days ahead; orders
  // without until keep that later one and can still be signed up for.
  return [
    [lesson, '205', '1010', '午休拉伸四十五分钟', 'yoga-window', { ...venues.mall('三楼'), ...now(20, 45), money: '39', content: '带上水就行，垫子都铺好了。' }],
    [activity, '202', '1002', '樱花季晨跑，第三站', 'cherry-blossom', { type: '3', ...venues.huanglong(), ...before(2, '6:30', '8:00'), money: '20', content: '绕湖一圈，终点有热豆浆。' }],
    [activity, '204', '1003', '环湖夜骑，看灯光', 'city-lights', { type: '2', ...venues.brokenBridge(), ...before(5, '19:00', '21:00'), money: '30', content: '慢骑，走走停停。前后灯都要带。' }],
    [activity, '203', '1007', '莫干山一日徒步', 'mountain-hike', { type: '4', ...venues.parking(), ...before(3, '8:00', '17:00'), money: '88', content: '十二公里，爬升六百米。中午在山上吃。' }],
    [order, '201', '1006', '周末帮忙遛狗，一次半小时', 'dog-walk', { payment_method: '1', money: '30', content: '它慢热，但是跑得快。' }],
    [order, '201', '1008', '双打缺个搭档？陪你打一场', 'badminton-hall', { money: '50', content: '前场后场都行，输了不怪人。' }],
    [order, '202', '1004', '给晨跑队画一张海报', 'river-run', { payment_method: '1', money: '150', content: '先给草图，定了再上色。' }],
    [order, '202', '1002', '教你用运动手表看心率', 'running-track', { ...until(-2), money: '40', content: '一小时，把每个数字讲明白。' }],
    [order, '201', '1005', '周三收场，帮忙搬球网', 'sports-hall-entrance', { ...until(-6), payment_method: '1', money: '25', content: '四副网，二十分钟的事。' }],
    [goods, '201', '1001', '周三夜场队服，多做了几件', 'team-shirt', { tags: ['羽毛球', '速干'], money: '59', num: '6', specifications: [{ title: 'M', money: '59', num: '6', color: '白色,薄荷绿' }, { title: 'L', money: '59', num: '4', color: '白色,薄荷绿' }], content: '大家一起设计的，背后印着“周三见”。速干，比平时穿的大半码。' }],
  ]
}
