/*
 * Builds the conversations that the world starts with, as plain data: for each one its kind, its
 * parties and its lines. A line is a short tuple whose optional last part holds whatever goes
 * beyond plain text. Times are given relative to now, so the talks look recent whenever they are
 * built. The badminton room begins with lines from another module, and the offers of a call share
 * one constant, spread in behind sender and time.
 */
import type { ChatType } from '../../../contract'
import type { Message } from './chats'
import { messageKind } from '../../../contract/chat/messages'
import { cover } from '../../pictures/address'
import { circleTip } from '../circles/tips'
import { daysAgo, minutesAgo } from '../clock'
import { namingOf } from '../content/naming'
import { recruitShare } from '../recruits/seeds'
import { badmintonTalk } from './badmintonTalk'

/** What people said before the app was opened for the first time. */
export interface Talk {
  /**
   * Decides what `id` stands for. A 'room' carries the id of a circle, 201 to 207 here, while a
   * 'friend' carries the id of a person and needs `with` as well, as does the 'system' talk.
   */
  type: ChatType
  /**
   * Not unique, not even together with `type`: friend 1003 has one talk with 1001 and another with
   * 1002. Only `with` tells the two apart, so a lookup by id alone would mix them up.
   */
  id: string
  /** The other side of a talk between two. */
  with?: string
  /** So many of the last lines are news to those who have not written since. */
  unread?: number
  /**
   * Kept from oldest to newest, since `unread` counts back from the end: in room 201 its 3 covers
   * the lines of 12, 8 and 0 minutes ago. A line added at the end pushes the oldest of them out of
   * that count unless `unread` grows too. Pictures, voice and places set `status` in `more` and
   * put their details into `bz` as a JSON string.
   */
  lines: [from: string, at: number, message: string, more?: Partial<Message>][]
}

/**
 * Goes into `bz` through JSON.stringify when a line shares a place, so these keys are the ones a
 * reader of that message finds. Latitude and longitude are strings, not numbers.
 */
const place = { name: '断桥东侧停车场', address: '杭州市西湖区北山街', lat: '30.2595', lng: '120.1487' }
const hall = { name: '滨江体育馆', address: '杭州市滨江区江南大道 3880 号', lat: '30.2076', lng: '120.2107' }

/** The way into a group call: no other control of the app leads there. */
const callTip: [message: string, more: Partial<Message>] = ['打字太慢？叫上大家聊两句', {
  status: messageKind.buttonTip,
  btnArr: [{ btn_text: '语音通话', btn_type: '2' }, { btn_text: '视频通话', btn_type: '3' }],
}]

/**
 * A function and not a constant, because daysAgo and minutesAgo are worked out on each call: a
 * line of 0 minutes ago gets the time of the call, not that of loading the module. The object
 * inside callTip, though, is one and the same in all four group talks, so it must not be changed
 * in place.
 */
export function talks(): Talk[] {
  // Some facts stand twice and have to be kept in step. The line that mentions 1001 carries that
  // id both in the unite(...) mark of its text and in `unite_id`. The four lines that call
  // namingOf hand it their own wording again. Senders have to fit the talk as well: in a room each
  // one written out here is a member of that circle, and in a friend's talk it is `id` or `with`.
  return [
    {
      type: 'room',
      id: '201',
      unread: 3,
      lines: [
        ...badmintonTalk(),
        ['1001', daysAgo(1, '21:50'), '今天打得过瘾，下周继续face[强]'],
        ['1004', minutesAgo(31), '[图片]', { status: messageKind.pictures, bz: JSON.stringify({ url: [cover('shuttlecock'), cover('coffee-after-training')], remark: '' }) }],
        ['1011', minutesAgo(30), '[语音]', { status: messageKind.voice, bz: JSON.stringify({ url: 'sound/12.wav', duration: 12 }) }],
        ['1001', minutesAgo(28), '收到！我带两筒新球face[呲牙]'],
        ['1002', minutesAgo(26), '[位置]', { status: messageKind.place, bz: JSON.stringify(hall) }],
        ['1011', minutesAgo(25), '要不改到九点', { status: messageKind.revoked }],
        ['1008', minutesAgo(12), '今晚谁带球？'],
        ['1011', minutesAgo(8), '我带，刚开了一筒新的'],
        ['1002', minutesAgo(0), '今晚八点老地方，还差两个人 unite(1001_小林) ', { unite_id: ['1001'] }],
      ],
    },
    {
      type: 'friend',
      id: '1002',
      with: '1001',
      unread: 2,
      lines: [
        ['1002', daysAgo(2, '18:20'), '周末龙井那条线走起？'],
        ['1001', daysAgo(2, '18:24'), '可以！几点，在哪集合'],
        ['1002', daysAgo(2, '18:25'), '[位置]', { status: messageKind.place, bz: JSON.stringify(place) }],
        ['1001', daysAgo(2, '18:27'), '七点见，我带水和补胎工具'],
        ['1002', daysAgo(2, '18:28'), '要不还是八点', { status: messageKind.revoked }],
        ['1002', daysAgo(2, '18:28'), '靠谱'],
        ['1002', minutesAgo(11), '新轮组到了，轻了半斤face[呲牙]'],
        ['1002', minutesAgo(9), '明天早上一起骑车吗？'],
      ],
    },
    {
      type: 'friend',
      id: '1003',
      with: '1001',
      unread: 1,
      lines: [
        ['1003', daysAgo(6, '20:10'), '反手比上周稳多了，回去记得拉伸'],
        ['1001', daysAgo(6, '20:32'), '好的，谢谢教练face[合十]'],
        ['1003', minutesAgo(36), '这周的课改到周六下午可以吗'],
      ],
    },
    {
      type: 'room',
      id: '202',
      lines: [
        ['1005', daysAgo(1, '20:41'), '太子湾的樱花开了一半'],
        ['1009', daysAgo(1, '20:44'), '那就绕过去看一眼，多跑八百米'],
        ['1005', daysAgo(1, '20:45'), '上次你说的八百米，我跑了三公里face[捂脸]'],
        ['1003', daysAgo(1, '21:05'), '明早六点半，断桥集合'],
        ['1001', daysAgo(1, '21:12'), '到！'],
        ['1012', minutesAgo(54), '[图片]', { status: messageKind.pictures, bz: JSON.stringify({ url: [cover('cherry-blossom'), cover('river-run')], remark: '' }) }],
      ],
    },
    {
      type: 'friend',
      id: '1006',
      with: '1001',
      lines: [
        ['1001', daysAgo(1, '21:30'), '周六下午想打羽毛球，你来吗'],
        ['1006', daysAgo(1, '21:38'), '来！滨江那边两点还有空场，要不要先订一个'],
      ],
    },
    {
      type: 'room',
      id: '203',
      unread: 1,
      lines: [
        ['1010', daysAgo(2, '20:10'), '这周末去哪儿？'],
        ['1007', daysAgo(2, '20:16'), '安吉，上次那块草地'],
        ['1007', daysAgo(2, '20:16'), '[图片]', { status: messageKind.pictures, bz: JSON.stringify({ url: [cover('night-camp'), cover('forest-tent')], remark: '' }) }],
        ['1006', daysAgo(2, '20:21'), '星星也太多了吧'],
        ['1005', daysAgo(2, '20:30'), '我带咖啡，谁都别跟我抢face[咖啡]'],
        ['1001', daysAgo(1, '19:40'), '天气预报说周末晴，可以出发'],
        ['1007', daysAgo(1, '20:15'), '帐篷我带两顶，谁有炉子'],
      ],
    },
    {
      type: 'friend',
      id: '1005',
      with: '1001',
      lines: [
        ['1001', daysAgo(2, '12:06'), '半马怎么练，有计划吗'],
        ['1005', daysAgo(2, '12:15'), 'file(file/half-marathon.pdf?v=1)[下载文件]file_name[半马训练计划.pdf]'],
      ],
    },
    { type: 'friend', id: '1004', with: '1001', lines: [['1004', daysAgo(3, '22:03'), '见到你很高兴，下次一起打球']] },
    {
      type: 'group',
      id: '301',
      lines: [
        ['1001', daysAgo(5, '17:40'), ...callTip],
        ['1009', daysAgo(5, '17:41'), recruitShare],
        ['1009', daysAgo(5, '17:42'), '路线定了，全程42公里，中间休息两次'],
        ['1002', daysAgo(5, '17:44'), '第二次休息的地方有咖啡吗face[咖啡]'],
        ['1009', daysAgo(5, '17:45'), '有，还有刚出炉的贝果'],
        ['1005', daysAgo(5, '17:47'), '那我第一个到'],
        ['1002', daysAgo(5, '17:48'), '你上次也是这么说的face[呲牙]'],
        ['1009', daysAgo(5, '17:50'), '不抢第一，一起骑回来就行。头盔和前后灯都带上'],
        ['1001', daysAgo(5, '17:52'), '收到，周日见'],
      ],
    },
    {
      type: 'group',
      id: '302',
      lines: [
        ['1003', daysAgo(6, '7:30'), ...callTip],
        ['1001', daysAgo(6, '7:40'), '今天10公里完成face[鼓掌]'],
        ['1005', daysAgo(6, '8:02'), '12公里，配速5分40，腿还在'],
      ],
    },
    { type: 'server', id: '801', lines: [['1013', daysAgo(8, '16:00'), '新版的活动地图上线了，欢迎大家试试']] },
    {
      type: 'system',
      id: '901',
      with: '1001',
      lines: [
        ['901', daysAgo(21, '10:00'), '欢迎来到Zolvan！完善资料后，附近的圈子和搭子会更快找到你。'],
        ['901', daysAgo(21, '10:01'), '你是圈主，这几件事可以从这里开始', circleTip({ circle: '201', reviews: true })],
      ],
    },

    {
      type: 'friend',
      id: '1003',
      with: '1002',
      unread: 1,
      lines: [
        ['1002', daysAgo(1, '18:30'), '陈教练，周日的体验课还有名额吗？'],
        ['1003', daysAgo(1, '18:55'), '还有两个，给你留一个？'],
      ],
    },
    { type: 'friend', id: '1009', with: '1002', lines: [['1009', daysAgo(3, '20:40'), '头盔落我车上了，周末带给你']] },
    { type: 'friend', id: '1010', with: '1003', unread: 1, lines: [['1010', minutesAgo(95), '瑜伽垫放前台了，记得拿']] },
    { type: 'group', id: '303', unread: 1, lines: [['1007', minutesAgo(165), ...callTip], ['1007', minutesAgo(160), '球台约到了，周四晚上七点']] },
    { type: 'group', id: '304', unread: 1, lines: [['1002', minutesAgo(80), ...callTip], ['1009', minutesAgo(75), '今晚微风，苏堤走两圈？']] },
    {
      type: 'room',
      id: '204',
      lines: [
        ['1002', daysAgo(3, '21:40'), '环湖42公里，全员到齐', namingOf('环湖42公里，全员到齐')],
        ['1013', daysAgo(2, '8:15'), '爬坡时别看码表', namingOf('爬坡时别看码表')],
        ['1004', daysAgo(1, '12:20'), '周日环湖，九点从少年宫出发'],
      ],
    },
    {
      type: 'room',
      id: '207',
      lines: [
        ['1004', daysAgo(4, '20:05'), '穿过龙井茶山，九公里刚刚好', namingOf('穿过龙井茶山，九公里刚刚好')],
        ['1012', daysAgo(2, '19:30'), '下雨天的老街，人少鞋湿', namingOf('下雨天的老街，人少鞋湿')],
      ],
    },
    { type: 'room', id: '205', unread: 1, lines: [['1010', minutesAgo(120), '今天练肩颈，带条毛巾就好']] },
    { type: 'room', id: '206', unread: 2, lines: [['1013', minutesAgo(45), '周五晚上七点，缺一个后卫'], ['1007', minutesAgo(40), '我朋友能来']] },
  ]
}
