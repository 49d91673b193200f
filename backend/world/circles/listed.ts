import type { CircleOfPeople } from './circles'
import { remarkOf } from '../chat/remarks'
import { personOf } from '../people/people'
import { lastWords, newsOf } from './news'

/** What every list says of a circle, to a reader. */
export function listedCircle({ id, name, members, crowd, introduction }: CircleOfPeople, reader = '') {
  return {
    id,
    name,
    friend_remark: remarkOf(reader, 'room', id),
    is_member: members.includes(reader) ? '1' : '0',
    member: members.slice(0, 5).flatMap(id => personOf(id) ?? []).map(({ user_id, picture }) => ({ user_id, picture })),
    on_line: Math.ceil((members.length + crowd) / 9),
    content_last: lastWords(id) || introduction,
    ...newsOf(reader, id),
  } as const
}
