import { expect, it } from 'vitest'
import { phrasesOf } from './ZvPhrases'

it.each([
  ['穿过龙井茶山，九公里刚刚好', /，\|/],
  ['读《城市》，再出发', /^读\|?《城市》，/],
  ['Zolvan 42 公里', /^Zolvan \|42/],
  ['', /^$/],
])('"%s" breaks between words, and never before a mark that ends one', (text, expected) => {
  const phrases = phrasesOf(text)
  expect(phrases.join('')).toBe(text)
  expect(phrases.join('|')).toMatch(expected)
  expect(phrases.slice(1).filter(phrase => /^[，。？！》、]/.test(phrase))).toEqual([])
})
