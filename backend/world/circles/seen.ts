import type { CircleOfPeople } from './circles'
import { shownMembers } from '../chat/roles'
import { isOpen } from './entry'
import { lastWords } from './news'

/** Outside, only a circle that anybody may enter is heard. */
export const hears = ({ id, members }: CircleOfPeople, reader: string) => members.includes(reader) || isOpen(id)

/** The life in a circle as somebody may see it: its members, as far as they aren't hidden, and its last words. */
export function lifeFor(circle: CircleOfPeople, reader = '') {
  return {
    people: shownMembers(circle, reader),
    content_last: (hears(circle, reader) && lastWords(circle.id)) || circle.introduction,
  }
}
