import type { FunctionalComponent } from 'vue'
import { h } from 'vue'

/** They end a word, though the segmenter makes them one of their own: 体育馆, 三号场. */
const closers = /^[馆场店站宫区路街号]$/

const segmenter = new Intl.Segmenter('zh', { granularity: 'word' })

/** So many characters fit a card's line on the smallest phone. */
const LINE = 7

/** Where a line may end: after a clause or, within one that is too long for a line, before a word. */
export function phrasesOf(text: string): string[] {
  return text.split(/(?<=[，。？！、；：…])(?![，。？！、；：…”’）》])/).flatMap(clause => clause.length > LINE ? wordsOf(clause) : clause)
}

function wordsOf(clause: string) {
  const words = ['']
  for (const { segment, index, isWordLike } of segmenter.segment(clause)) {
    // What opens a word stays with it, and a clause's last character with the word before.
    const closes = closers.test(segment) || (segment.length === 1 && /^[^\p{L}\p{N}]*$/u.test(clause.slice(index + 1)))
    if (isWordLike && !closes && words.at(-1) && !/[“‘（(《【#@]$/.test(words.at(-1)!))
      words.push(segment)
    else
      words[words.length - 1] += segment
  }
  return words
}

/** A title whose lines end where people would end them, and that leaves no single character behind when it is balanced. */
export const ZvPhrases: FunctionalComponent<{ text: string }> = ({ text }) => phrasesOf(text).flatMap((phrase, index) => index ? [h('wbr'), phrase] : [phrase])
