import type { VenueHome } from '../contract'
import type { Message } from './world/chat/chats'
import type { Member } from './world/people/people'
import { messageKind } from '../contract'
import { deliver, serviceSays } from './delivery'
import { later } from './later'
import { cover, film } from './pictures/address'
import { isConnected } from './sockets'
import { membersOf, messages } from './world/chat/chats'
import { claim, fill, give, handCoins } from './world/chat/giving'
import { services } from './world/chat/groups'
import { entryOf } from './world/chat/lists'
import { circles } from './world/circles/circles'
import { circleTip } from './world/circles/tips'
import { contentTip } from './world/content/tips'
import { friendship } from './world/people/friends'
import { personOf } from './world/people/people'
import { promotionTip } from './world/people/promotionTips'
import { accountTip, complaintTip } from './world/people/tips'
import { providerTip, workTip } from './world/providers/tips'
import { recruitTip } from './world/recruits/tips'
import { bookingTip, venueTip } from './world/reservations/tips'
import { onReset } from './world/table'

/** 小米 answers by herself, so that one person alone sees the app live. */
const her = '1006'

const greeting = '在吗？周六两点的场地只剩一个了，我先占上face[呲牙]'
const toQuestions = ['可以呀，我没问题', '我看看……晚点给你准信', '当然！算我一个', '应该行，你定时间']
const toPictures = ['拍得真好face[强]', '哇，这是哪里']
const toWords = ['好嘞，收到face[ok]', '哈哈哈哈，太真实了', '那就这么定了！', '我刚打完球，腿还是酸的face[捂脸]', '嗯嗯，到时候见']

/** What she sends when she is asked for it, and every fourth time by herself. */
const things: [asked: RegExp, thing: Partial<Message> & { message: string }][] = [
  [/哪|位置|地址|怎么走/, { message: '[位置]', status: messageKind.place, bz: JSON.stringify({ name: '滨江体育馆', address: '杭州市滨江区江南大道 3880 号', lat: '30.2076', lng: '120.2107' }) }],
  [/照片|图/, { message: '[图片]', status: messageKind.pictures, bz: JSON.stringify({ url: [cover('shuttlecock'), cover('coffee-after-training')], remark: '' }) }],
  [/语音|声音/, { message: '[语音]', status: messageKind.voice, bz: JSON.stringify({ url: 'sound/5.wav', duration: 5 }) }],
  [/视频/, { message: '[视频]', status: messageKind.video, bz: JSON.stringify({ url: [film('badminton-hall')], remark: '' }) }],
]

/** What she is about to do, by the person or the thing that it is about. */
const typing = new Map<string, NodeJS.Timeout>()
let greets = true
let answers = 0
/** Who knows the menu of customer service. */
const advised = new Set<string>()
/** Whose home somebody has looked at last. */
const venueSeen = new Map<string, VenueHome>()

// After a reset she only answers, so that nothing moves in a test by itself.
onReset(() => {
  greets = false
  answers = 0
  typing.forEach(clearTimeout)
  typing.clear()
  venueSeen.clear()
  advised.clear()
})

/** Says hello to the first of her friends whose app connects. */
export function greet(user_id: string) {
  if (!greets || !friendship(user_id, her))
    return
  greets = false
  write(user_id, { message: greeting }, 6000)
}

/** Answers a moment after the last line. */
export function answer(user_id: string, { receiver_id, message, status }: { receiver_id: string, message: string, status?: string }) {
  // A call has been answered by then.
  if (receiver_id !== her || status === messageKind.call)
    return
  if (/红包/.test(message))
    soon(`coins ${user_id}`, () => handCoins(user_id, 18), 1500)
  const lines = status === messageKind.pictures ? toPictures : /[?？吗]/.test(message) ? toQuestions : toWords
  const thing = things.find(([asked]) => asked.test(message)) ?? (++answers % 4 ? undefined : things[answers / 4 % things.length])
  write(user_id, thing?.[1] ?? { message: lines[messages.length % lines.length]! }, 2000)
}

/** A gift gets one in return. */
export function thank(user_id: string, receiver: string) {
  if (receiver === her)
    soon(user_id, () => give(personOf(her)!, personOf(user_id)!, { type: 'friend', to: user_id, gift: '2', num: 1 }), 2500)
}

/** Asked for an envelope in a group, she lays one out. */
export function layOut({ receiver_id: to, message }: { receiver_id: string, message: string }) {
  if (/红包/.test(message) && membersOf('group', to, her).includes(her))
    soon(to, () => fill(personOf(her)!, { type: 'group', to, gift: '1', num: 3 }), 1500)
}

/** She is quick where gifts are laid out. */
export function claimAsFriend(envelope: Parameters<typeof claim>[0]) {
  if (membersOf(envelope.type, envelope.to, her).includes(her))
    soon(envelope.id, () => envelope.claims.length < envelope.num && claim(envelope, personOf(her)!), 4000)
}

/** Customer service begins with its menu, and shows it again to whoever asks for it. */
export function advise(user: Member, { receiver_id, message }: { receiver_id: string, message: string }) {
  const { user_id } = user
  if (receiver_id !== services[0].id)
    return
  if (message.includes('菜单'))
    advised.delete(user_id)
  schedule(`service ${user_id}`, () => advised.has(user_id) ? serviceSays(user_id, { message: '收到。回复“菜单”，可以再看一遍常用入口' }) : showMenu(user), 1500)
}

/** Where those who lead circles, or offer something, find their pages. */
function showMenu(user: Member) {
  const { user_id, qel } = user
  advised.add(user_id)
  const tip = circleTip({ circle: circles.find(({ members }) => members[0] === user_id)?.id, reviews: qel === '1' })
  serviceSays(user_id, { message: '您好！带圈子的事，可以从这里开始', ...tip })
  serviceSays(user_id, { message: '想教课、开场馆或者带教练？从这里入驻', ...providerTip() })
  serviceSays(user_id, { message: '想一起出去动一动？这些招募还有名额', ...recruitTip() })
  serviceSays(user_id, { message: '想上课或者订场地？从这里预约', ...bookingTip(user_id) })
  const work = workTip(user)
  if (work.btnArr?.length)
    serviceSays(user_id, { message: '有人预约您了吗？这里打理您的课程和场馆', ...work })
  serviceSays(user_id, { message: '邀请朋友也有分红，海报和明细在这里', ...promotionTip(user_id) })
  const ways = contentTip(user_id)
  if (ways.btnArr?.length)
    serviceSays(user_id, { message: '有想法，或者想知道谁来看过？', ...ways })
  serviceSays(user_id, { message: '账号、健康和隐私，可以在这里设置', ...accountTip() })
  const complaints = complaintTip(user_id)
  if (complaints.btnArr?.length)
    serviceSays(user_id, { message: '遇到不愉快的事？告诉我们', ...complaints })
}

export const noteVenue = (user_id: string, venue: VenueHome) => void venueSeen.set(user_id, venue)

/** Who comes to customer service from a venue's home wants to book there: that page has no way to the calendar. */
export function receive(user_id: string, to: string) {
  const venue = to === services[0].id && venueSeen.get(user_id)
  if (!venue)
    return
  venueSeen.delete(user_id)
  if (venue.equipment?.length)
    schedule(`venue ${user_id}`, () => serviceSays(user_id, { message: `您好！想去「${venue.name}」？选好场地就能预约`, ...venueTip(venue.user_id) }), 800)
}

function write(user_id: string, words: Partial<Message> & { message: string }, delay: number) {
  soon(user_id, () => {
    entryOf(her, 'friend', user_id).message_count = 0
    deliver('friend', personOf(her)!, user_id, words)
  }, delay)
}

function soon(about: string, act: () => void, delay: number) {
  // Whoever signs in as her acts for herself.
  if (!isConnected(her))
    schedule(about, act, delay)
}

function schedule(about: string, act: () => void, delay: number) {
  clearTimeout(typing.get(about))
  typing.set(about, later(() => {
    typing.delete(about)
    act()
  }, delay))
}
