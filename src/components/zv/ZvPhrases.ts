import type { FunctionalComponent } from 'vue'
import { h } from 'vue'

const segmenter = new Intl.Segmenter('zh', { granularity: 'word' })

/** Where a line may end: before a word, but not between it and what opens it. */
export function phrasesOf(text: string): string[] {
  const phrases = ['']
  for (const { segment, isWordLike } of segmenter.segment(text)) {
    if (isWordLike && phrases.at(-1) && !/[“‘（(《【#@]$/.test(phrases.at(-1)!))
      phrases.push(segment)
    else
      phrases[phrases.length - 1] += segment
  }
  return phrases
}

/** A title whose lines end between words, and leave no single character behind when they are balanced. */
export const ZvPhrases: FunctionalComponent<{ text: string }> = ({ text }) => phrasesOf(text).flatMap((phrase, index) => index ? [h('wbr'), phrase] : [phrase])
