/*
 * Checks where `phrasesOf` lets a title break, with a real word segmenter as its dictionary.
 */
import { expect, it } from 'vitest'
import { phrasesOf } from './ZvPhrases'

const dictionary = new Intl.Segmenter('zh', { granularity: 'word' })

// The first clause has seven characters with its mark, just what a line holds, so it isn't cut. A
// closing quote stays with the mark before it.
it.each([
  ['反手总是下网？先看脚', ['反手总是下网？', '先看脚']],
  ['他说：“好！”，走吧', ['他说：', '“好！”，', '走吧']],
  ['读《城市》', ['读《城市》']],
  ['', ['']],
])('"%s" keeps short clauses whole', (text, phrases) => expect(phrasesOf(text, dictionary)).toEqual(phrases))

it('breaks a long clause between words, and never before a mark that ends one', () => {
  const text = '周日九点在《少年宫》门口集合出发，环湖一圈'
  const phrases = phrasesOf(text, dictionary)
  expect(phrases.join('')).toBe(text)
  // The two clauses alone would make two phrases: more than four means that the long one was cut.
  expect(phrases.length).toBeGreaterThan(4)
  expect(phrases.filter(phrase => /^[》，]|《$/.test(phrase))).toEqual([])
})

it('keeps a number with what it counts', () => {
  expect(phrasesOf('半马最后五公里别再看表', dictionary)).toContain('五公里')
})

it('leaves no single character to the next line', () => {
  // The mark counts as well, so more than 2 means at least two characters before it.
  for (const text of ['滨江体育馆三号场，', '周末去山里看日出吧！'])
    expect(phrasesOf(text, dictionary).at(-1)!.length, text).toBeGreaterThan(2)
})
