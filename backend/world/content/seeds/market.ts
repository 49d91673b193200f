/*
 * Supplies an order, shoes and a model card, each overriding some defaults of its kind, such as
 * the card's price.
 */
import type { Seed } from '.'
import { contentKind } from '../../../../contract'

const { order, goods, modelCard } = contentKind

/** What is sold and sought elsewhere than in the badminton circle. */
export function market(): Seed[] {
  // Spreads one stock of 20 and the same comma-separated colours over four sizes, so just size and
  // price vary: 43码 costs 419, the others 399.
  const sizes = [['40码', '399'], ['41码', '399'], ['42码', '399'], ['43码', '419']].map(([title = '', money = '']) => ({ title, money, num: '20', color: '薄荷绿,日落橘,夜空蓝' }))
  return [
    [order, '202', '1001', '周六晨跑，跟拍一小时', 'cherry-blossom river-run', { payment_method: '1', money: '120', content: '太子湾到苏堤，边跑边拍，精修二十张就够。会跑步的优先，跟得上六分配速。' }],
    [goods, '202', '1008', '轻量跑鞋，脚感偏软', 'running-shoes', { tags: ['跑步', '缓震'], money: '399', num: '20', specifications: sizes, content: '单只二百一十克，适合十公里以内。正码，脚宽的拍大半码。' }],
    [modelCard, '202', '1012', '', 'city-marathon', { sex: '2', height: '172', weight: '52', three_dimensional: '84/60/88', shoe_size: '38', introduction: '跑步、户外品牌，三年平面经验。', money: '9.9', broker: '1013' }],
  ]
}
