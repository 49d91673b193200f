/*
 * Builds the talk of the badminton circle out of a few scripted weeks that repeat until there are
 * enough lines. Special messages from `things` are mixed in at a fixed rhythm, each with the
 * fields that differ from a plain text message. Speakers follow from the position of a line, and
 * times are counted back from yesterday evening, so the talk is the same on every start except for
 * its dates.
 */
import type { Message } from './chats'
import type { Talk } from './talks'
import { messageKind } from '../../../contract/chat/messages'
import { cover, film, gift } from '../../pictures/address'
import { daysAgo } from '../clock'
import { contents } from '../content/contents'
import { namingOf } from '../content/naming'
import { timeOf } from '../content/time'
import { people } from '../people/people'

// What the badminton circle said over ten weeks: three hundred messages, with one of every kind among them.

type Line = [from: string, message: string, more?: Partial<Message>]

/** One week: two evenings of planning, the evening itself, and what is left of it the day after. */
const weeks: string[][] = [
  ['这周三八点，老场地？', '可以', '我可能晚到十分钟', '算我一个', '我带两筒球', '新手能来吗，我同事想试试', '来，有人带', '那就六个人，两块场地', '地铁站出来往右走', '我到了，门口等你们', '灯怎么这么亮face[捂脸]', '先热身，别急着杀球', '谁看到我的水壶了', '红色的在三号场', '今天比分多少', '21比18，险胜', '明明是你们送的face[坏笑]', '回家冰敷一下手腕', '收到，谢谢教练', '下周继续face[强]'],
  ['下雨了，照常吗', '室内的，怕什么', '停车场地下二层有位', '谁有多的拍子，我的断线了', '我有一支，磅数22', '够用了face[合十]', '今天练双打轮转', '前场的人别退太快', '听懂了，脚没听懂', '慢慢来，先站对位置', '中场休息五分钟', '楼下的豆浆真不错', '再来一局就走', '最后一局说了三次了', '腿已经不是自己的了', '明天上班别迟到'],
  ['体育馆周三下午维护，晚上正常开', '那八点半开始吧', '八点半可以', '我改签了火车，赶得上', '这也太拼了face[鼓掌]', '带了自己做的柠檬水', '我要无糖的', '网好像低了一点', '管理员来调了', '左手的来我这边', '反手总是下网怎么办', '先看脚，再看手', '原来是步子的问题', '今天进步最大的是佳佳', '请大家吃烤红薯'],
  ['有人想报市里的业余赛吗', '双打可以考虑', '混双缺一个', '我来，正好练发球', '报名费一人六十', '周日截止', '那这周三当模拟赛', '输的组收球', '谁当裁判', '老规矩，猜拳', '这个球擦边了', '压线算界内', '录像回放一下face[疑问]', '算了，重发', '氛围已经到位了'],
]

const photos = (...names: string[]) => JSON.stringify({ url: names.map(cover), remark: '' })
/**
 * The title must match a content with at least one file; otherwise building the talk throws. The
 * same goes for an id in `face` that is not among the people.
 */
function invitationTo(title: string) {
  const lesson = contents.find(content => content.title === title)!
  return JSON.stringify({ id: lesson.id, title, cover: lesson.files[0]!.url, address: lesson.address, time: timeOf(lesson) })
}
function face(user_id: string) {
  const { name, picture } = people.find(person => person.user_id === user_id)!
  return { user_id, name, picture }
}

/** What is more than words, in the order in which it comes up. */
function things(): Line[] {
  // Position matters: the first special message of the talk is the one at index 1, since the count
  // in `badmintonTalk` starts there. The one at index 0 has its turn after 25 rounds. Adding or
  // removing an entry shifts those behind it.
  return [
    ['1004', '安安 关注了圈子', { status: messageKind.memberTip }],
    ['1011', '[图片]', { status: messageKind.pictures, bz: photos('badminton-hall') }],
    ['1003', '[语音]', { status: messageKind.voice, bz: JSON.stringify({ url: 'sound/12.wav', duration: 12 }) }],
    ['1002', '[位置]', { status: messageKind.place, bz: JSON.stringify({ name: '滨江体育馆', address: '杭州市滨江区江南大道 3880 号', lat: '30.2076', lng: '120.2107' }) }],
    ['1008', '打错字了', { status: messageKind.revoked }],
    ['1002', '[视频]', { status: messageKind.video, bz: JSON.stringify({ url: [film('badminton-hall')], remark: '' }) }],
    ['1011', '[音频]', { status: messageKind.audio, bz: JSON.stringify({ url: 'sound/45.wav', fileName: '热身口令.wav' }) }],
    ['1003', '分享约课', { status: messageKind.invitation, bz: invitationTo('零基础双打站位课') }],
    ['1008', '[礼物]', { status: messageKind.gift, bz: JSON.stringify({ gift_url: gift('bouquet'), title: '鲜花 X3', money: 66, name1: face('1008'), name2: face('1003') }) }],
    ['1002', '[礼物红包]', { status: messageKind.giftEnvelope, bz: JSON.stringify({ gift_url: gift('shortcake'), title: '小蛋糕', money: 20, num: 5, surplus_num: 3, red_envelope_gift_id: '1' }) }],
    ['1004', '', { status: messageKind.giftClaimed, bz: JSON.stringify({ record_user_id: '1002', user_id: '1004', name1: '安安', name2: '阿杰' }) }],
    ['1011', '推荐一个圈子：环湖骑行', { status: messageKind.circleCard, bz: JSON.stringify({ id: '204', title: '环湖骑行', master_id: '1004' }) }],
    ['1004', '[图片]', { status: messageKind.pictures, bz: photos('shuttlecock', 'coffee-after-training') }],
    ['1008', '有个想法：每月最后一周打友谊赛', { status: messageKind.idea, bz: JSON.stringify({ id: '1' }) }],
    ['1001', '本周三的场地费已经由圈主垫付', { status: messageKind.tip }],
    ['1003', '周六双打交流赛', namingOf('周六双打交流赛')],
    ['1003', '反手总是下网？先看脚', namingOf('反手总是下网？先看脚')],
    ['1011', '训练用尼龙球，一筒六只', namingOf('训练用尼龙球，一筒六只')],
    ['1008', '佳佳', namingOf('佳佳')],
    ['1004', '晨跑之后的西湖，人还没醒', { status: messageKind.post, bz: JSON.stringify({ id: '1', url: [cover('river-run'), cover('cherry-blossom')], content: '晨跑之后的西湖，人还没醒' }) }],
    ['1002', '[微信号]', { status: messageKind.weChat, bz: JSON.stringify({ pay_status: '0', money: '9.90', wechat: 'ajie-rides' }) }],
    ['1002', '视频通话已结束', { status: messageKind.call, bz: JSON.stringify({ msgType: '0', callType: 'video', initiatorUserId: '1002', operator: '1002' }) }],
    ['1001', '周三夜场满三个月啦，想和大家聊聊吗？', { status: messageKind.buttonTip, btnArr: [{ btn_text: '查看圈子协议', btn_type: '1', btn_url: '/pages/util/agreement?code=9&jumpMethod=local&Popup=no' }] }],
    ['1011', '[图片]', { status: messageKind.pictures, bz: photos('badminton-hall', 'shuttlecock', 'city-lights', 'old-town', 'yoga-window') }],
    ['1003', '收到，带护膝。谢谢教练face[合十]', { quote: '周六早上记得先热身，别直接上场', quote_message_id: '1' }],
  ]
}

/**
 * These take turns with the scripted words; 1003 speaks only through `things`.
 */
const members = ['1001', '1002', '1004', '1008', '1011']
const DAY = 86_400_000

export function badmintonTalk(): Talk['lines'] {
  const more = things()
  const lines: Line[] = []
  // The length is tested between weeks, so the last week is finished and the list overshoots:
  // these scripts stop at 307 lines.
  for (let week = 0; lines.length < 300; week++) {
    for (const [index, words] of weeks[week % weeks.length]!.entries()) {
      // Steps of 3 through five members let all five speak before one repeats: week 0 begins 1001,
      // 1008, 1002, 1011, 1004. The week shifts who opens, so a repeated script gets other voices.
      lines.push([members[(index * 3 + week) % members.length]!, words])
      if (lines.length % 7 === 0)
        lines.push(more[Math.floor(lines.length / 7) % more.length]!)
    }
  }
  // An evening every other day, a minute and a half between two messages.
  const last = daysAgo(1, '21:40')
  // Keeps the newest 300; of 307 lines the first seven fall away. The time moves in front of the
  // text here, as `Talk` wants it.
  return lines.slice(-300).map(([from, message, extra], index, { length }) => {
    // Counted from the end, so that the newest message has 0 and falls exactly on `last`.
    const back = length - 1 - index
    // Fifteen messages make an evening. With `back` 14 it is 21 minutes before `last`, so 21:19;
    // with 16 it is two days and 90 seconds before. The oldest, 299, lies 38 days and 21 minutes
    // back.
    return [from, last - Math.floor(back / 15) * 2 * DAY - back % 15 * 90_000, message, extra]
  })
}
