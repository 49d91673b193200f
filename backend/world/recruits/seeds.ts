import type { Comment } from '../opinions/comments'
import type { Outing } from './recruits'
import { cover } from '../../pictures/address'
import { daysAgo, minutesAgo } from '../clock'

type Seed = Outing & { /** Who has paid already, for so many people. */ joined: [user_id: string, number: number][] }

const lake = { address: '杭州市西湖区北山街 断桥东侧停车场', lat: '30.2595', lng: '120.1487' }
const hall = { address: '杭州市滨江区江南大道 3880 号 滨江体育馆', lat: '30.2076', lng: '120.2107' }

/** What friends copy to each other; whoever has copied it and opens the app sees the first one. */
export const recruitShare = `【长按复制此消息，打开Zolvan即可查看该分享】\n 分享来源：招募分享 \n SHARE：（${btoa('wheels-up-6001')}）`

/** One that closes within the hour, a closed one, a full one, a free one, and one of 小林's. */
export function recruitSeeds(): Seed[] {
  return [
    {
      id: '6001',
      token: 'wheels-up-6001',
      user_id: '1002',
      title: '龙井骑行，一起爬一次坡',
      cover: cover('road-cycling'),
      money: '38.5',
      number: 10,
      joined: [['1009', 2], ['1005', 1]],
      deadline: minutesAgo(-52),
      start: daysAgo(-1, '7:30'),
      end: daysAgo(-1, '11:30'),
      published: daysAgo(2, '20:15'),
      ...lake,
      activity_flow: '<ol><li>7:30 断桥东侧集合，检查刹车和胎压</li><li>8:00 出发，杨公堤热身</li><li>8:40 龙井路爬坡，山顶等齐所有人</li><li>10:30 满觉陇喝茶，各自回家</li></ol>',
      content: `<p>全程<strong>32公里</strong>，爬升260米。不比速度，前后各有一位领骑，没有人会被落下。</p><p><img src="${cover('tea-field')}" alt="龙井的茶山"></p><p>费用包含补给、保险和山上的一杯龙井。</p>`,
      note: '<p>必须戴头盔。小雨照常，大雨改期，出发前一小时在这里通知。</p>',
      tips: '<p>清晨山里凉，带一件薄风衣；裤脚收紧，别碰到链条。</p>',
      refund_refund: '12',
    },
    {
      id: '6002',
      token: 'night-run-6002',
      user_id: '1003',
      title: '西湖夜跑十公里',
      cover: cover('city-lights'),
      money: '15',
      number: 20,
      joined: [['1001', 1], ['1012', 1], ['1005', 2]],
      deadline: daysAgo(2, '12:00'),
      start: daysAgo(2, '19:30'),
      end: daysAgo(2, '21:00'),
      published: daysAgo(9, '9:40'),
      ...lake,
      activity_flow: '',
      content: '<p>六分配速，中途停两次。跑完一起拉伸。</p>',
      note: '',
      tips: '<p>穿浅色或带反光条的衣服。</p>',
      refund_refund: '6',
    },
    {
      id: '6003',
      token: 'first-kayak-6003',
      user_id: '1007',
      title: '第一次划皮划艇',
      cover: cover('kayak'),
      money: '168',
      number: 6,
      joined: [['1004', 2], ['1008', 1], ['1010', 3]],
      deadline: daysAgo(-3, '18:00'),
      start: daysAgo(-5, '9:00'),
      end: daysAgo(-5, '12:00'),
      published: daysAgo(4, '11:05'),
      address: '杭州市西湖区 湘湖码头',
      lat: '30.1402',
      lng: '120.2190',
      activity_flow: '<p>岸上学半小时，水上划两小时，教练全程跟船。</p>',
      content: '<p>不会游泳也可以来，救生衣由码头提供。</p>',
      note: '<p>带一套干衣服和拖鞋。</p>',
      tips: '',
      refund_refund: '48',
    },
    {
      id: '6004',
      token: 'frisbee-6004',
      user_id: '1013',
      title: '草地飞盘，缺六个人',
      cover: cover('picnic'),
      money: '0',
      number: 14,
      joined: [['1012', 4], ['1002', 4]],
      deadline: daysAgo(-2, '20:00'),
      start: daysAgo(-3, '15:00'),
      end: daysAgo(-3, '17:00'),
      published: minutesAgo(200),
      ...hall,
      activity_flow: '',
      content: '<p>没玩过也没关系，十分钟就会。盘和水都有。</p>',
      note: '',
      tips: '',
      refund_refund: '1',
    },
    {
      id: '6005',
      token: 'two-days-up-6005',
      user_id: '1001',
      title: '莫干山徒步两日，住在竹林里的民宿，看得见日出的那一间',
      cover: cover('mountain-hike'),
      money: '268',
      number: 12,
      joined: [['1004', 1], ['1008', 2]],
      deadline: daysAgo(-6, '22:00'),
      start: daysAgo(-7, '8:00'),
      end: daysAgo(-8, '17:00'),
      published: daysAgo(1, '21:10'),
      address: '湖州市德清县莫干山镇庾村文化市集北侧游客中心门口',
      lat: '30.5623',
      lng: '119.8801',
      activity_flow: '<p><b>第一天</b> 庾村到山顶，13公里，住民宿。</p><p><b>第二天</b> 看日出，走古道下山。</p>',
      content: '<p>含一晚住宿和两顿饭，往返拼车自理。</p>',
      note: '<p>有恐高的朋友请提前说，我们绕开栈道。</p>',
      tips: '<p>防滑的鞋，两双袜子。</p>',
      refund_refund: '72',
    },
  ]
}

const questions: [from: string, text: string, answers: [from: string, text: string][]][] = [
  ['1004', '新手能跟上吗？平时只骑共享单车face[捂脸]', [
    ['1002', '能！爬坡的时候有人陪着你'],
    ['1009', '我上次也是第一次，推了两百米，没人笑我'],
    ['1004', '那我放心了，谢谢'],
    ['1002', '齿比轻一点会舒服很多'],
    ['1005', '下坡记得两个刹车一起捏'],
    ['1008', '我也是新手，一起呀'],
    ['1004', '好呀好呀'],
    ['1009', '山顶有棵大樟树，在那等你们'],
    ['1012', '去年秋天骑过，风景值得'],
    ['1010', '累了就停下来拍照face[偷笑]'],
    ['1005', '我带了一套补胎工具'],
    ['1002', '后面还有一辆保障车'],
    ['1004', '太周到了face[鼓掌]'],
  ]],
  ['1008', '可以借车吗？', [['1002', '断桥边上有租车的，四十块一天']]],
  ['1010', '大概几点能回到市区？', [['1002', '十一点半左右']]],
  ['1012', '路上有洗手间吗', []],
  ['1005', '山地车可以吗？', [['1002', '可以，就是会慢一点，不着急'], ['1013', '换成光头胎会好很多']]],
  ['1009', '带小朋友行不行，十二岁', [['1002', '这次坡有点陡，下周有亲子线路']]],
  ['1013', '我可以帮忙领骑后队', [['1002', '太好了，私信你']]],
  ['1004', '保险要自己买吗', [['1002', '不用，费用里包含了']]],
  ['1011', '下雨怎么办？', []],
  ['1008', '地铁能到集合点吗', [['1009', '凤起路站走过去十分钟']]],
  ['1007', '山上喝茶的那家叫什么名字', []],
  ['1010', '一个人来会不会尴尬', [['1008', '不会，一半人都是一个人来的']]],
]

/** What people ask about the first one, the newest first as everywhere. */
export function recruitTalk(): Comment[] {
  return questions.map(([from, text, answers], index): Comment => {
    const id = `8${String(index).padStart(2, '0')}`
    const at = daysAgo(2, '20:30') + index * 45 * 60_000
    return {
      id,
      on: 'recruit 6001',
      from,
      text,
      at,
      replies: answers.map(([by, words], reply) => ({ id: `${id}${String(reply).padStart(2, '0')}`, from: by, to: from, text: words, at: at + (reply + 1) * 3 * 60_000 })).reverse(),
    }
  }).reverse()
}
