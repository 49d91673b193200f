import type { Content } from '../content/content'
import { contents, keyOf } from '../content/contents'
import { chargesForEntry } from './entry'
import { readTerms } from './terms'

/** What a circle's owner lets people see who are no members. */
export function shownOutside(circle: string): Content[] {
  const { visitors, chosen } = readTerms(circle)
  const all = contents.filter(({ room_id }) => room_id === circle)
  if (visitors === '4')
    return all.filter(content => chosen.includes(keyOf(content)))
  return all.slice(0, { 0: 0, 2: 5, 3: 10 }[visitors] ?? 20)
}

/** Whether only members may read it. */
export const staysInside = (content: Content) => chargesForEntry(content.room_id) && !shownOutside(content.room_id).includes(content)
