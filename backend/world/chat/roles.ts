import type { EntryType, Gathering, Right, Role } from '../../../contract'
import { may, outranks } from '../../../contract'
import { refuse } from '../../handler'
import { circles } from '../circles/circles'
import { groups } from './groups'

/** What groups and circles have in common. The owner is the first of the `members`. */
export interface Crowd { id: string, name: string, picture: string, members: string[], administrators: string[] }

export function crowdOf(kind: EntryType, id: string): Crowd | undefined {
  const crowds: Partial<Record<EntryType, Crowd[]>> = { group: groups, room: circles }
  return crowds[kind]?.find(crowd => crowd.id === id)
}

/** Whether an endpoint's `type` means a group or a circle. */
export const gatheringOf = (type: string): Gathering => type === '1' ? 'group' : 'room'

export function roleOf(kind: EntryType, id: string, user_id: string): Role {
  const { members = [], administrators = [] } = crowdOf(kind, id) ?? {}
  return members[0] === user_id ? 'owner' : administrators.includes(user_id) ? 'administrator' : members.includes(user_id) ? 'member' : 'guest'
}

/** Where members are hidden, others see who leads, and themselves. */
export function shownMembers({ members, administrators, blurred_avatar }: Crowd & { blurred_avatar?: string }, reader: string) {
  const leaders = [members[0], ...administrators]
  return blurred_avatar === '1' && !leaders.includes(reader) ? members.filter(id => id === reader || leaders.includes(id)) : members
}

/** The owner and the administrators. */
export const leads = (kind: EntryType, id: string, user_id: string) => outranks(roleOf(kind, id, user_id), 'member')

/** The group or circle, for those who may do this in it. */
export function demand(right: Right, kind: Gathering, id: string, { user_id }: { user_id: string }): Crowd {
  const crowd = crowdOf(kind, id) ?? refuse(2001, kind === 'room' ? '圈子不存在' : '群聊不存在')
  return may(right, roleOf(kind, id, user_id), kind) ? crowd : refuse(2001, '您没有权限进行此操作')
}

/** Somebody over whom the asking leader stands. */
export function demandRank(kind: Gathering, id: string, { user_id }: { user_id: string }, other: string) {
  const theirs = roleOf(kind, id, other)
  if (theirs === 'guest' || !outranks(roleOf(kind, id, user_id), theirs))
    refuse(2001, '您没有权限对该成员进行此操作')
}
