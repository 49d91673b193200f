/*
 * Checks how compose turns typed text and picked pieces into markup, and whom it lists as
 * mentioned.
 */
import { expect, it } from 'vitest'
import { compose } from './compose'

/**
 * Two people are called Al. A name must be strictly longer to replace the best so far, so the
 * first of them, '1', is meant, while Alice wins over both.
 */
const people = [{ user_id: '1', name: 'Al' }, { user_id: '2', name: 'Alice' }, { user_id: '3', name: '阿杰(跑步)' }, { user_id: '4', name: 'Al' }]

it.each([
  ['the longest name that fits', ['@Alice hi @Al'], ' unite(2_Alice) hi  unite(1_Al)', ['2', '1']],
  ['everybody once, typed or picked', [{ user_id: '2', name: 'Alice' }, ' ', '@Alice'], ' unite(2_Alice)  unite(2_Alice)', ['2']],
  ['nobody who is not there', ['@Bob, a@b'], '@Bob, a@b', []],
  ['a name that would end its own mention', ['@阿杰(跑步)来'], ' unite(3_阿杰（跑步）)来', ['3']],
  ['links without the sentence around them', ['看https://a.cn/x?b=1.明天'], '看a(https://a.cn/x?b=1)[https://a.cn/x?b=1].明天', []],
  ['no people inside links, no links in words', ['https://a.cn/@Al HTTP/2'], 'a(https://a.cn/@Al)[https://a.cn/@Al] HTTP/2', []],
  ['emoji between texts', ['好', { emoji: '[微笑]', url: '' }, '的'], '好face[微笑]的', []],
])('finds %s', (_, pieces, message, unite_id) => {
  expect(compose(pieces, people)).toEqual({ message, unite_id })
})
