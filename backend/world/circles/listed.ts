/*
 * Puts together the entry that lists show for a circle, joining its own data with the reader's
 * remark, unread news and the part of its life that this reader may see.
 */
import type { CircleOfPeople } from './circles'
import { remarkOf } from '../chat/remarks'
import { personOf } from '../people/people'
import { newsOf } from './news'
import { lifeFor } from './seen'

/** What every list says of a circle, to a reader. */
export function listedCircle(circle: CircleOfPeople, reader = '') {
  // on_line is a ninth of everybody, rounded up: 5 members and a crowd of 41 give 6.
  const { id, name, members, crowd } = circle
  const { people, content_last } = lifeFor(circle, reader)
  return {
    id,
    name,
    friend_remark: remarkOf(reader, 'room', id),
    is_member: members.includes(reader) ? '1' : '0',
    member: people.slice(0, 5).flatMap(id => personOf(id) ?? []).map(({ user_id, picture }) => ({ user_id, picture })),
    on_line: Math.ceil((members.length + crowd) / 9),
    content_last,
    ...newsOf(reader, id),
  } as const
}
