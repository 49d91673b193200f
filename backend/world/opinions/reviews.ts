import type { Evaluation } from '../../../contract'
import type { Content } from '../content/content'
import { refuse } from '../../handler'
import { ago, daysAgo } from '../clock'
import { seeded } from '../content/contents'
import { personOf } from '../people/people'
import { table } from '../table'

/** What people say of something when they have had it. */
interface Review { content: Content, user_id: string, score: number, text: string, at: number }

export const reviews = table<Review>(() => [
  ['训练用尼龙球，一筒六只', '1002', 5, '打了两周还没变形，比想象中耐用。', 2],
  ['训练用尼龙球，一筒六只', '1004', 4, '手感偏硬，练步伐足够了。', 6],
  ['训练用尼龙球，一筒六只', '1005', 2, '快递把筒压扁了，有一只歪的。', 9],
  ['环湖慢骑 42 公里', '1008', 5, '上次的路线太舒服了，这次带我妈一起。', 1],
  ['环湖慢骑 42 公里', '1005', 5, '有人殿后，骑得慢也不慌。自带水壶，补给点只有一个。', 3],
  ['环湖夜骑，看灯光', '1001', 5, '灯一亮，没人想回家。', 4],
  ['轻量跑鞋，脚感偏软', '1002', 5, '第一次跑完十公里，膝盖没抗议。', 1],
  ['轻量跑鞋，脚感偏软', '1013', 5, '颜色比图片好看，正码。', 12],
  ['轻量跑鞋，脚感偏软', '1001', 4, '回弹不错，就是鞋带有点短。', 22],
  ['赛后小腿放松', '1001', 5, '第二天上楼梯终于不用扶墙了。', 13],
  // Of what is still to come people only talk.
  ['半场三缺一，晚上七点', '1005', 0, '我带两个球，七点前到。', 1],
  ['半场三缺一，晚上七点', '1002', 0, '上周那场打到关灯，这周继续。', 1],
  ['周六安吉过夜，还有两顶帐篷', '1009', 0, '上个月去看到了，记得带头灯，别开手机。', 1],
  ['周六安吉过夜，还有两顶帐篷', '1012', 0, '晚上真能看到银河吗？', 1],
  ['周六安吉过夜，还有两顶帐篷', '1004', 0, '早饭的小米粥值得早起。', 2],
  ['西湖半马陪跑，配速六分', '1006', 0, '第一次半马，跟着教练心里踏实。', 1],
  ['西湖半马陪跑，配速六分', '1013', 0, '我在十五公里补给点等你们，有香蕉。', 2],
  ['周日足球，老地方五对五', '1011', 0, '守门的位置留给我。', 1],
  ['周六双打交流赛', '1009', 0, '听见了。', 1],
  ['周六双打交流赛', '1008', 0, '抽到谁都行，别抽到大鹏。', 1],
  ['赛后咖啡局', '1010', 0, '打完球手抖，拉花就别指望我了。', 1],
].map(([title, user_id, score, text, days]) => ({ content: seeded(title as string), user_id, score, text, at: daysAgo(days as number, '20:18') }) as Review))

const isGood = ({ score }: Review) => score > 2

/** What has been said of an item, the newest first: all of it, the good ('1') or the bad ('2'). */
export function reviewsOn(content: Content, type = '') {
  const all = reviews.filter(review => review.content === content)
  const good = all.filter(isGood)
  return { rows: { 1: good, 2: all.filter(review => !isGood(review)) }[type] ?? all, all: all.length, good: good.length }
}

export function reviewRecord(review: Review): Evaluation {
  const { user_id, score, text: content, at } = review
  const { name = '已注销', picture = '' } = personOf(user_id) ?? {}
  return { name, picture, creation_time: ago(at), score, label: isGood(review) ? '1' : '2', content }
}

/** Anybody can say something of an activity; there are no stars for that. */
export function remark(content: Content, user_id: string, text = '') {
  if (!text.trim())
    refuse(2001, '请输入评论内容')
  reviews.unshift({ content, user_id, score: 0, text, at: Date.now() })
}

/** What somebody thinks of what they have bought or taken part in. */
export function review(content: Content, user_id: string, { score, content: text = '' }: { score?: string, content?: string }) {
  if (!text.trim())
    refuse(2001, '请输入评价内容')
  if (!/^[1-5]$/.test(score ?? ''))
    refuse(2001, '请设置分数')
  reviews.unshift({ content, user_id, score: Number(score), text, at: Date.now() })
}
