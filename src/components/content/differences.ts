import { contentKind as kind } from '@contract'

interface Differences {
  /** Title, price and facts stand on the cover. */
  onCover: boolean
  /** A lower cover, where people come for the words. */
  low: boolean
  /** Who has published it is named in a row. */
  author: boolean
  /** The circle is named, and whoever sees it can like, discuss and share. */
  circle: boolean
  editable: boolean
  /** Its price opens it, for good. */
  unlocks: boolean
  /** People talk about it below it. */
  thread: boolean
  /** The counter of comments, while there are none. */
  comments: string
  /** The question before it is deleted. */
  removing: string
  /** What goes with a link to it; without it, its title does. */
  wxText?: string
}

const usual: Differences = { onCover: false, low: false, author: true, circle: true, editable: true, unlocks: false, thread: true, comments: '评论', removing: '确定删除该条数据？' }

const event = (word: string): Partial<Differences> => ({ onCover: true, thread: false, removing: `是否确认删除该${word}，确认删除后数据将无法恢复！` })

/** What the pages of content do each in their own way. All else they share. */
const kinds: Record<string, Partial<Differences>> = {
  [kind.activity]: event('活动'),
  [kind.groupBuy]: event('团购'),
  [kind.lesson]: event('约课'),
  [kind.knowledge]: { low: true, unlocks: true },
  [kind.share]: { low: true },
  [kind.goods]: { thread: false, comments: '评价', wxText: '我正在使用ZolvanAPP，快来和我一起吧~~~' },
  [kind.love]: { author: false, circle: false, thread: false },
  [kind.modelCard]: { author: false },
  [kind.task]: { editable: false },
  [kind.massage]: { author: false },
  [kind.information]: { author: false, low: true },
}

export const differencesOf = (label_id: string): Differences => ({ ...usual, ...kinds[label_id] })
