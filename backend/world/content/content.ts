import type { ContentKind, ContentLists, ContentTexts, MediaEntry } from '../../../contract'

/** Something that people publish, as all its readers, its form and its price are made from it. */
export interface Content extends Partial<ContentTexts>, Partial<ContentLists> {
  id: string
  label_id: ContentKind
  /** The circle that it was published in, or ''. */
  room_id: string
  /** Its author. */
  user_id: string
  title: string
  content: string
  tags: string[]
  files: MediaEntry[]
  /** Addresses of recordings, and of what proves that somebody may offer a service. */
  recordings: string[]
  certificates: string[]
  /** Weekly: '1' Monday to '7' Sunday. Monthly: the days. */
  days: string[]
  /** Only who follows its circle may see it. */
  followers?: true
  /** Who talks for its author. */
  broker?: string
  /** Activities: their type, pictures in the text, and what their organiser pays to those whom they choose, in yuan. */
  type?: string
  per_capita_consumption?: string
  note?: string
  illustrations?: MediaEntry[]
  bonus?: string
  /** '1': only to whom they have invited. */
  bonus_code?: string
  /** What a contest gives. */
  rewards?: { text: string, url: string, num: string }[]
  /** What its series is called. */
  series?: string
  /** "yyyy-MM-dd hh:mm", while it waits for its time. */
  appears: string
  /** When it was published. */
  at: number
  likedBy: string[]
  /** Likes, views and shares of people whom this world does not know. */
  fans: number
  views: number
  shares: number
}

export function newContent(said: Pick<Content, 'id' | 'label_id' | 'room_id' | 'user_id'> & Partial<Content>): Content {
  return {
    title: '',
    content: '',
    tags: [],
    files: [],
    recordings: [],
    certificates: [],
    days: [],
    appears: '',
    at: Date.now(),
    likedBy: [],
    fans: 0,
    views: 0,
    shares: 0,
    ...said,
  }
}
