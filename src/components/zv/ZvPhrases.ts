import type { FunctionalComponent } from 'vue'
import { h, shallowRef } from 'vue'

/** They end a word, though the dictionary makes them one of their own: 体育馆, 三号场. */
const closers = /^[馆场店站宫区路街号]$/

/** A number stays with what it counts: 五公里. */
const numbers = /^[\d一二三四五六七八九十百千万两几]+$/

/** So many characters fit a card's line on the smallest phone. */
const LINE = 7

/** Where a line may end: after a clause or, within one that is too long for a line, before a word of the dictionary. */
export function phrasesOf(text: string, dictionary?: Intl.Segmenter): string[] {
  return text.split(/(?<=[，。？！、；：…])(?![，。？！、；：…”’）》])/).flatMap(clause => dictionary && clause.length > LINE ? wordsOf(clause, dictionary) : clause)
}

function wordsOf(clause: string, dictionary: Intl.Segmenter) {
  const words = ['']
  let before = ''
  for (const { segment, index, isWordLike } of dictionary.segment(clause)) {
    // What opens a word stays with it, and a clause's last character with the word before.
    const closes = closers.test(segment) || (segment.length === 1 && /^[^\p{L}\p{N}]*$/u.test(clause.slice(index + 1)))
    if (isWordLike && !closes && words.at(-1) && !/[“‘（(《【#@]$/.test(words.at(-1)!) && !numbers.test(before))
      words.push(segment)
    else
      words[words.length - 1] += segment
    before = segment
  }
  return words
}

const dictionary = shallowRef<Intl.Segmenter>()
let isOpening = false

/** Opening it takes the browser longer than drawing the first cards: they stand before. */
function openDictionary() {
  isOpening = true
  requestAnimationFrame(() => setTimeout(() => {
    const words = new Intl.Segmenter('zh', { granularity: 'word' })
    words.segment('一起运动').containing(0)
    dictionary.value = words
  }))
}

/** A title whose lines end where people would end them, and that leaves no single character behind when it is balanced. */
export const ZvPhrases: FunctionalComponent<{ text?: string | null }> = ({ text }) => {
  if (!isOpening)
    openDictionary()
  return phrasesOf(text ?? '', dictionary.value).flatMap((phrase, index) => index ? [h('wbr'), phrase] : [phrase])
}
