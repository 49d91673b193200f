/** What somebody is in a group or circle; 'guest' is everybody outside. */
export type Role = 'owner' | 'administrator' | 'member' | 'guest'
export type Gathering = 'group' | 'room'

const owner: Role[] = ['owner']
const leaders: Role[] = ['owner', 'administrator']

const rights = {
  /** Lets people in, and puts them out again (`outranks` says whom). */
  admit: leaders,
  /** Silences members; what holds for all members leaves the leaders their voice. */
  mute: leaders,
  /** Writes notices. */
  announce: leaders,
  /** Pins messages, and takes back what others wrote. */
  moderate: leaders,
  /** Publishes earlier content again, hour by hour. */
  cycle: leaders,
  /** Chooses the administrators. */
  appoint: owner,
  /** Name, picture, terms. */
  edit: owner,
  /** Divides the income. */
  share: owner,
  dissolve: owner,
  leave: ['administrator', 'member'] as Role[],
  /** These three are for circles only. */
  hideMembers: owner,
  cover: owner,
  transfer: owner,
}
export type Right = keyof typeof rights
const ofCircles: Right[] = ['hideMembers', 'cover', 'transfer']

/** Who may do what: the app offers by it, the back end decides by it. */
export function may(right: Right, role: Role, kind: Gathering): boolean {
  return rights[right].includes(role) && (kind === 'room' || !ofCircles.includes(right))
}

const ranks: Role[] = ['guest', 'member', 'administrator', 'owner']

/** Whom a leader can mute or put out. */
export function outranks(role: Role, other: Role): boolean {
  return leaders.includes(role) && ranks.indexOf(role) > ranks.indexOf(other)
}

interface People { master_id?: string | number, administrators?: { user_id: string | number }[], sql?: { user_id: string | number }[] }

/** What the members' record of a group or circle says about somebody. */
export function roleIn({ master_id, administrators, sql }: People, user_id: string | number | undefined): Role {
  const is = (id: unknown) => user_id !== undefined && String(id) === String(user_id)
  return is(master_id) ? 'owner' : administrators?.some(person => is(person.user_id)) ? 'administrator' : sql?.some(person => is(person.user_id)) ? 'member' : 'guest'
}
