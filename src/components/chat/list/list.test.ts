/*
 * Tables of input and expected text for tipText, cutRuns and nextMention, without a page or a
 * store. Tips and cuts go through toMessage and parseChatMessage first, so a change in either can
 * fail here too.
 */
import type { ChatType } from '@contract'
import { expect, it } from 'vitest'
import { cutRuns } from '@/common/chat/cut'
import { parseChatMessage, runLabel } from '@/common/chat/markup'
import { toMessage } from '@/common/chat/message'
import { nextMention } from './mentions'
import { tipText } from './tips'

/**
 * A gives and B claims: name1 belongs to user_id, name2 to record_user_id. Two of the rows put
 * 'me' in one of these places.
 */
const claim = { record_user_id: 'A', user_id: 'B', name1: '贝贝', name2: '安安' }

it.each<[string, object, string, ChatType?]>([
  ['taken back by oneself', { status: '2', user_id: 'me' }, '你撤回了一条消息'],
  ['taken back by somebody else', { status: '2', user_id: 'A', name: '夜跑', name_: '安安' }, '安安 撤回了一条消息'],
  ['a call in a group', { status: '5', content: '语音通话已结束' }, '语音通话已结束'],
  ['a call that a group hears nothing of', { status: '5', content: '-' }, ''],
  ['a call between two', { status: '5', content: '[语音通话]' }, '', 'friend'],
  ['a new member', { status: '11', message: '安安加入了圈子' }, '安安加入了圈子'],
  ['a gift of one\'s own, claimed', { status: '13', bz: { ...claim, record_user_id: 'me' } }, '贝贝 领取了您的礼物'],
  ['a gift that one has claimed', { status: '13', bz: JSON.stringify({ ...claim, user_id: 'me' }) }, '您领取了 安安 的礼物'],
  ['a gift between others', { status: '13', bz: claim }, '贝贝 领取了 安安 的礼物'],
  ['a kind of tomorrow', { status: '99', content: '新玩意' }, ''],
])('writes a tip about %s', (_, source, text, type = 'group') => {
  expect(tipText(toMessage(source, { type, me: 'me' }), 'me')).toBe(text)
})

// An emoji counts as one, the joined family too: 你face[强]好 makes three and fits a limit of 3. A
// mention that does not fit is left out whole, not cut.
it.each([
  ['short', 5, 'short', true],
  ['四个字呀！', 4, '四个字呀...', false],
  ['你face[强]好', 3, '你[强]好', true],
  ['你face[强]好', 1, '你...', false],
  ['找unite(1_阿杰) 吧', 3, '找...', false],
  ['👨‍👩‍👧好', 1, '👨‍👩‍👧...', false],
])('cuts %s at %i to %s', (text, limit, shown, whole) => {
  const cut = cutRuns(parseChatMessage(text, { emoji: 'v2' }), limit)
  expect([cut.runs.map(runLabel).join(''), cut.whole]).toEqual([shown, whole])
})

it('leads to notices of activities first, then to gifts, then to mentions', () => {
  const entry = { id: '1', record_id: '9' }
  const info = { activity_ante: [{ ...entry, label: '报名' }, entry], gift_ante: [entry], ante: [entry, entry, entry] }
  // Each step takes away the list that won before; the number is the length of the list, and the
  // label 报名 comes from its first entry.
  const texts = [info, { ...info, activity_ante: [] }, { ante: info.ante }, {}].map(info => nextMention(info)?.text)
  expect(texts).toEqual(['报名通知 X2', '礼物红包 X1', '有人@我 X3', undefined])
})
