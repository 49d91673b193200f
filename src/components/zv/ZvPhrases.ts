import type { FunctionalComponent } from 'vue'
import { h } from 'vue'

const segmenter = new Intl.Segmenter('zh', { granularity: 'word' })

/** So many characters fit a card's line on the smallest phone. */
const LINE = 7

/** Where a line may end: after a clause or, within one that is too long for a line, before a word. */
export function phrasesOf(text: string): string[] {
  return text.split(/(?<=[，。？！、；：…])(?![，。？！、；：…”’）》])/).flatMap(clause => clause.length > LINE ? wordsOf(clause) : clause)
}

function wordsOf(clause: string) {
  const words = ['']
  for (const { segment, isWordLike } of segmenter.segment(clause)) {
    // What opens a word stays with it.
    if (isWordLike && words.at(-1) && !/[“‘（(《【#@]$/.test(words.at(-1)!))
      words.push(segment)
    else
      words[words.length - 1] += segment
  }
  return words
}

/** A title whose lines end where people would end them, and that leaves no single character behind when it is balanced. */
export const ZvPhrases: FunctionalComponent<{ text: string }> = ({ text }) => phrasesOf(text).flatMap((phrase, index) => index ? [h('wbr'), phrase] : [phrase])
