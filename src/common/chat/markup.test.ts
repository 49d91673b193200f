/*
 * Checks the runs that `parseChatMessage` reads from a message and the one-line labels that
 * `runLabel` makes of them. The tests of SignUrl texts and message ids stand apart from both.
 */
import type { Run } from './markup'
import { expect, it, vi } from 'vitest'
import { $config } from '@/settings'
import { parseChatMessage, runLabel } from './markup'
import { newRaiseID, parseSignUrl, writeSignUrl } from './signUrl'

const media = $config.mediaHeader
const text = (text: string): Run => ({ type: 'text', text })
const link = (href: string, text = href): Run => ({ type: 'a', href, text })
/**
 * Picture number 0, which a plain truth test of the number could take for a missing one; `alt in
 * numbers` does not.
 */
const ok: Run = { type: 'face', alt: '[ok]', name: '0.png', url: `${media}/static/expression/0.png` }

it.each<[string | number, Run[]]>([
  ['', []],
  [110, [text('110')]],
  ['好face[ok]的', [text('好'), ok, text('的')]],
  ['face[抓狂]', [{ type: 'face', alt: '[抓狂]', name: '', url: '' }]],
  ['face[a b]face[]', [text('face[a b]face[]')]],
  ['img[a/b.png]img[https://c.example/d.png]', [
    { type: 'images', path: 'a/b.png', url: `${media}/a/b.png` },
    { type: 'images', path: 'https://c.example/d.png', url: 'https://c.example/d.png' },
  ]],
  ['file(Im/a.pdf)[下载文件]file_name[计划.pdf]', [{ type: 'file', href: 'Im/a.pdf', text: '下载文件', fileName: '计划.pdf' }]],
  ['file()[下载文件]file_name[a]', [text('file()[下载文件]file_name[a]')]],
  ['unite(7_小_明) 你好\n再见', [{ type: 'unite', id_name: '7_小_明', user_id: '7', name: '小_明' }, text(' 你好\n再见')]],
  ['unite(7)', [{ type: 'unite', id_name: '7', user_id: '7', name: '' }]],
  ['associate(/w/a.png)[work_好face[ok]_3]', [{ type: 'associate', path: '/w/a.png', url: `${media}/w/a.png` }]],
  ['a(https://a.example/Lisa(b))[看face[ok]]', [link('https://a.example/Lisa(b)', '看[ok]')]],
  // A word that ends like a keyword swallows nothing up to the next token.
  ['Visa(卡) a(https://a.example)[这里]', [text('Visa(卡) '), link('https://a.example', '这里')]],
  ['Visa(卡)face[ok]a(x)[y]', [text('Visa(卡)'), ok, link('x', 'y')]],
  ['profile(a) file(b)[c]file_name[d]', [text('profile(a) '), { type: 'file', href: 'b', text: 'c', fileName: 'd' }]],
  ['<img src=x onerror="alert(1)">&lt;\uFFFF0\uFFFF', [text('<img src=x onerror="alert(1)">&lt;0')]],
])('reads %j', (message, runs) => {
  expect(parseChatMessage(message)).toEqual(runs)
})

it('looks an emoji up in the set that is asked for', () => {
  expect(parseChatMessage('face[抓狂]', { emoji: 'v2' })).toMatchObject([{ url: `${media}/static/expression/v2/52.png` }])
})

it('gets through long texts of broken markup within the time of a test', () => {
  // An attempt at `img[` or `unite(` stops at the next opening, one at `a(` after 2,000
  // characters, so the work grows with the length and not its square.
  for (const opening of ['a(', 'img[', 'unite('])
    expect(parseChatMessage(opening.repeat(20_000))).toHaveLength(1)
})

it('sums a message up in one line', () => {
  expect(parseChatMessage('早\r\nface[抓狂]img[a]file(a)[b]file_name[c.pdf]unite(7_小明)associate(a)[b]a(x)[链接]').map(runLabel).join(''))
    .toBe('早[抓狂][图片][文件: c.pdf]@小明[反馈联想]链接')
})

it('writes and reads a SignUrl', () => {
  // The content is not escaped and goes first; the real `raiseID` follows and is the one read
  // back, not `fake`.
  const sent = writeSignUrl({ content: '1+1=2&raiseID=fake', uid: 7, ChatId: '9', ChatCode: 'group', raiseID: 'abc' })
  expect(sent).toBe('content=1+1=2&raiseID=fake&uid=7&raiseID=abc&ChatId=9&ChatCode=group')
  expect(parseSignUrl(sent)).toEqual({ content: '1+1', uid: '7', raiseID: 'abc', ChatId: '9', ChatCode: 'group' })
  expect([parseSignUrl(''), parseSignUrl('raiseID=abc')]).toEqual([{}, { raiseID: 'abc' }])
})

it('tells messages of the same millisecond apart', () => {
  vi.useFakeTimers({ now: 1_800_000_000_000 })
  // With the clock standing still the second id takes the next millisecond, and both are written
  // in base 36.
  expect([newRaiseID(), newRaiseID()]).toEqual([1_800_000_000_000, 1_800_000_000_001].map(time => time.toString(36)))
  vi.useRealTimers()
})
