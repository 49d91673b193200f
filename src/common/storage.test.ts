/*
 * Checks that stored values stay apart from each other, one key per value and one entry per
 * conversation. localStorage is emptied before each case, so none depends on what another left
 * there.
 */
import { beforeEach, expect, it } from 'vitest'
import { emojiConfig } from './emoji'
import { accountPhone, chatInputNotSent, token } from './storage'

beforeEach(() => localStorage.clear())

it('keeps each value under its own key', () => {
  token.set('abc')
  accountPhone.set('13800000000')
  token.clear()
  expect([token.get(), accountPhone.get()]).toEqual(['', '13800000000'])
})

it('keeps one unsent text per conversation', () => {
  expect(chatInputNotSent.getOne('friend', 5)).toBeNull()
  // Clearing a draft that does not exist writes nothing: the store still reads '' and not an empty
  // record.
  chatInputNotSent.clearOne('friend', 5)
  expect(chatInputNotSent.getAll()).toBe('')

  chatInputNotSent.setOne('friend', 5, { content: '你好' })
  // The id 5 and the text '5' lead to the same entry, group_5. A draft with empty content is still
  // a stored draft.
  chatInputNotSent.setOne('group', '5', { content: '' })
  expect(chatInputNotSent.getAll()).toEqual({ friend_5: { content: '你好' }, group_5: { content: '' } })

  chatInputNotSent.clearOne('friend', '5')
  expect(chatInputNotSent.getOne('friend', 5)).toBeNull()
  expect(chatInputNotSent.getOne('group', 5)).toEqual({ content: '' })
})

it('finds the number of an emoji in its own set', () => {
  const [first, second] = [emojiConfig.get(), emojiConfig.get({ v: 'v2' })]
  expect([first['[ok]'], first['[面包]'], first['[抓狂]']]).toEqual([0, 49, undefined])
  expect([second['[ok]'], second['[抓狂]']]).toEqual([0, 52])
})
