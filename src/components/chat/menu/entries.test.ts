/*
 * Checks the menu of a long press, the wording of quotes and the limits of the feed, on messages
 * built by the real `toMessage`. Each test gets a fresh store signed in as 'me' and a stopped
 * clock, because the right to revoke depends on both.
 */
import type { ConversationContext } from '../conversation'
import type { ChatMessage } from '@/common/chat/message'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { toMessage } from '@/common/chat/message'
import { useUserStore } from '@/store/modules/user'
import { kinds } from '../kinds'
import { entriesFor } from './entries'
import { feedObjection } from './picking'
import { quoteOf } from './quote'

const now = 1_800_000_000
function message(fields: object, type: ConversationContext['type'] = 'room') {
  return toMessage({ id: '5', user_id: 'me', name: '小林', content: '早', send_time: now, ...fields }, { type, me: 'me' })
}

beforeEach(() => {
  setActivePinia(createPinia())
  useUserStore().SET_USER_INFO({ user_id: 'me' })
  // Messages are sent at `now`, so the default one is 119 seconds old, one short of the limit of
  // 120. A row with `send_time: now - 1` reaches 120 exactly and loses '撤回'.
  vi.useFakeTimers({ now: (now + 119) * 1000 })
  // Vitest runs a function returned from beforeEach after the test, which gives the real clock
  // back.
  return () => vi.useRealTimers()
})

function offered(fields: object, where: Partial<ConversationContext> = {}) {
  // The cast covers a conversation that has only the fields the `offered` checks read; a check
  // that reads another one needs it added here.
  const conversation = { type: 'room', record: {}, group: {}, ...where } as ConversationContext
  const pressed = message(fields, conversation.type)
  // '消息' is cut out to keep the rows short: '消息撤回' is compared as '撤回' and '置顶消息' as '置顶'. The
  // joined string checks the order of the entries as well as their presence.
  return entriesFor(pressed, conversation, kinds[pressed.kind]!.menu).map(({ text }) => text.replace('消息', '')).join(' ')
}

const lead = { group: { administrators: [{ user_id: 'me' }] } }

// Each row holds the expected entries, a name for the case, the fields that differ from an own
// text, and the conversation where it is not a plain room.
it.each<[string, string, object, Partial<ConversationContext>?]>([
  ['复制 引用 撤回 有声阅读 翻译 分享到动态 分享到圈子', 'an own text', {}],
  ['复制 引用 有声阅读 翻译 分享到动态 分享到圈子', 'two minutes later', { send_time: now - 1 }],
  ['复制 引用 有声阅读 翻译', 'of somebody else', { user_id: 'you' }],
  ['复制 引用 撤回 有声阅读 翻译 置顶', 'of somebody else, to an administrator', { user_id: 'you' }, lead],
  ['复制 引用 有声阅读 翻译 分享到动态 分享到圈子', 'that has no number yet', { id: '' }],
  ['复制 引用', 'a gift, to an administrator too', { status: '8' }, lead],
  ['复制 引用 撤回 分享到圈子', 'an own place', { status: '6' }],
  ['复制 引用 撤回', 'between two', {}, { type: 'friend' }],
  ['复制 引用 钉至常见问题 钉至作品需求 指定物件反馈 同步至中转站 撤回', 'in a feedback group', {}, { type: 'server', record: { type: 'server', transit: '0' } }],
  ['复制 引用 指定物件反馈 撤回', 'nothing but emoji there', { content: 'face[ok]' }, { type: 'server', record: { type: 'server' } }],
  ['复制 引用 指定物件反馈 撤回', 'a link there', { content: '看a(https://a.example)[这里]' }, { type: 'server', record: { type: 'server' } }],
])('offers %s for %s', (texts, _, fields, where) => {
  expect(offered(fields, where)).toBe(texts)
})

it.each([
  ['unite(7_阿杰) 八点face[ok]', '小林：@阿杰 八点[ok]'],
  ['看img[a.png]', '小林：【图片】'],
  ['file(a)[下载文件]file_name[计划.pdf]', '小林：【文件】计划.pdf'],
  ['a(https://a.example)[这里]', '小林：【标签】'],
  ['[图片]', '小林：[图片]'],
])('quotes %s', (content, value) => {
  expect(quoteOf(message({ content }), '201')).toMatchObject({ sessionId: '201', sessionType: 'room', id: '5', content, value })
})

// Media are pairs of a message's status and its number of urls. Nine pictures and one more make
// ten across two messages, so the limit holds for the sum and not for each message.
it.each<[string, [string, number][]]>([
  ['', [['15', 9], ['0', 0]]],
  ['最多只能分享9张图片到动态', [['15', 9], ['15', 1]]],
  ['只能分享一条视频到动态', [['9', 1], ['9', 1]]],
  ['不能同时分享音频、视频或图片到动态！', [['9', 1], ['15', 1]]],
])('tells the feed\'s limits: "%s"', (objection, media) => {
  expect(feedObjection(media.map(([status, count]): ChatMessage => message({ status, bz: { url: Array.from({ length: count }).fill('a') } })))).toBe(objection)
})
