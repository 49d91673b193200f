/*
 * Moves people into and out of groups and circles and hands a circle to a new owner. A change goes
 * beyond the member list: requests that it answers or makes pointless are closed, conversation
 * lists follow when somebody comes or goes, and what was paid for entry is booked. The first
 * member counts as owner, so the order of `members` carries meaning throughout.
 */
import type { Gathering } from '../../../contract'
import type { Group } from '../chat/groups'
import type { Request } from '../people/friends'
import type { Member } from '../people/people'
import type { CircleOfPeople } from './circles'
import { messageKind } from '../../../contract/chat/messages'
import { deliver } from '../../delivery'
import { refuse } from '../../handler'
import { badge } from '../../pictures/address'
import { push } from '../../sockets'
import { groups } from '../chat/groups'
import { entryOf, hide, raise } from '../chat/lists'
import { settle } from '../chat/requests'
import { crowdOf } from '../chat/roles'
import { book } from '../money/ledger'
import { requests } from '../people/friends'
import { nextId } from '../table'
import { circleOf } from './circles'
import { remember } from './life'
import { notePayer } from './payers'
import { entryFee } from './shares'
import { stillOpen } from './terms'

/** A new group, to which only its owner belongs as yet. */
export function foundGroup(owner: string, about: Partial<Group>): Group {
  const group = { id: nextId(groups), name: '', picture: badge('green', 'busts-in-silhouette'), members: [owner], administrators: [], verification: '1', ...about }
  groups.push(group)
  raise(owner, 'group', group.id)
  showGroup(group, '1')
  return group
}

/** Its members see a group as it is now. */
export function showGroup({ id, name, picture, members }: Group, code: '1' | 'update') {
  members.forEach(member => push(member, { type: 'CreateGroup', param: { code, group_id: id, group_number: id, name, picture } }))
}

/**
 * Expects somebody who is not a member yet, since push adds the id unchecked. `members` is the
 * group's own array, so changing it here changes the group.
 */
export function join({ id, name, picture, members, verification }: Group, user_id: string) {
  settle(request => request.group === id && request.from === user_id)
  members.push(user_id)
  raise(user_id, 'group', id)
  push(user_id, { type: 'add_in_group', group_id: id, group_number: id, name, picture, master_id: members[0]!, data: verification })
}

/** From now on somebody belongs to a circle, which hears of it. `coins`: what they have just paid for that. */
export function admit(circle: CircleOfPeople, user: Member, coins = 0) {
  // Stands ahead of settling, booking and adding, so that nothing has changed yet if it throws.
  stillOpen(circle.id)
  const asked = settle(request => request.circle === circle.id && request.from === user.user_id)
  // Coins can come from this call and from settled requests: 20 now and 30 with a request are
  // booked as one 50. A request without coins adds 0.
  const paid = asked.reduce((sum, request) => sum + (request.coins ?? 0), coins)
  if (paid) {
    book(entryFee(circle, paid))
    notePayer(circle.id, user.user_id)
  }
  circle.members.push(user.user_id)
  remember('join', circle.id, user.user_id)
  raise(user.user_id, 'room', circle.id)
  deliver('room', user, circle.id, { status: messageKind.memberTip, message: `${user.name} 关注了圈子` })
}

/** Takes somebody out of a group or circle. */
export function leave(kind: Gathering, id: string, user_id: string) {
  const crowd = crowdOf(kind, id)!
  crowd.members = crowd.members.filter(member => member !== user_id)
  crowd.administrators = crowd.administrators.filter(member => member !== user_id)
  hide(entryOf(user_id, kind, id))
  // An open offer to take over ends with membership, as takeOver accepts only a member.
  requests.filter(request => request.handsOver === id && request.to === user_id && request.reply === '0').forEach(request => request.reply = '3')
}

/** The offer is accepted: the circle has a new owner, who also answers what the old one was asked. */
export function takeOver({ handsOver: id, from, to }: Request) {
  const circle = circleOf(id!) ?? refuse(2001, '圈子不存在')
  if (circle.members[0] !== from || !circle.members.includes(to))
    refuse(2001, '该转让已失效')
  // The first place is ownership: with members [A, B, C], handing over to C gives [C, A, B]. The
  // old owner stays a member.
  circle.members = [to, ...circle.members.filter(member => member !== to)]
  circle.administrators = circle.administrators.filter(member => member !== to)
  // Looks at open requests only ('0'): the accepted offer becomes '1' and rival offers of the same
  // circle '3'.
  for (const request of requests.filter(({ reply }) => reply === '0')) {
    if (request.circle === id)
      request.to = to
    else if (request.handsOver === id)
      request.reply = request.to === to ? '1' : '3'
  }
}
