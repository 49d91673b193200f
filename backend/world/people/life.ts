/*
 * Keeps who visited whose profile, next to smaller tables for masseurs, people who want no
 * notices, and reports. `visit` writes the rows that `visitsOf` reads, with one row for each pair
 * of owner and visitor.
 */
import { daysAgo, minutesAgo } from '../clock'
import { table } from '../table'
import { personOf } from './people'

/** Who looked at whose profile: the last time, and how often. */
interface Visit { owner: string, visitor: string, at: number, times: number, fresh: boolean }

/**
 * Each line becomes a visit to 1001 and an older one, by 90 minutes, to 1002 and 1003, leaving out
 * visits to oneself. So the line of 1002 gives rows for 1001 and 1003 only.
 */
export const visits = table<Visit>(() => ([
  ['1002', minutesAgo(14), 6, true],
  ['1008', minutesAgo(52), 3, true],
  ['1010', minutesAgo(170), 1, true],
  ['1004', daysAgo(1, '21:40'), 12, false],
  ['1012', daysAgo(1, '8:15'), 2, false],
  ['1006', daysAgo(2, '23:02'), 4, false],
  ['1009', daysAgo(3, '18:26'), 1, false],
  ['1003', daysAgo(4, '12:11'), 9, false],
  ['1005', daysAgo(6, '20:30'), 5, false],
  ['1013', daysAgo(8, '10:44'), 1, false],
  ['1007', daysAgo(9, '19:08'), 2, false],
  ['1011', daysAgo(12, '16:50'), 1, false],
] as const).flatMap(([visitor, at, times, fresh]) => [
  { owner: '1001', visitor, at, times, fresh },
  ...['1002', '1003'].filter(owner => owner !== visitor).map(owner => ({ owner, visitor, at: at - 5_400_000, times: 1, fresh: false })),
]))

/**
 * `filter` makes a new array, so sorting newest first leaves the table's order alone. The rows in
 * it are still the shared ones.
 */
export const visitsOf = (owner: string) => visits.filter(visit => visit.owner === owner).sort((a, b) => b.at - a.at)

export function visit(owner: string, visitor: string) {
  const known = visits.find(visit => visit.owner === owner && visit.visitor === visitor)
  // A repeated visit updates its row and makes it fresh again instead of adding a second one.
  if (known)
    Object.assign(known, { at: Date.now(), times: known.times + 1, fresh: true })
  else
    visits.push({ owner, visitor, at: Date.now(), times: 1, fresh: true })
}

/** Public numbers follow the ids, too. */
export const numberOf = (user_id: string) => String(88_619_903 + Number(user_id))

/** Who gives massages, and whether they have time. */
export const massageStates = ['可预约', '忙碌中', '休息中']
export const masseurs = table(() => [{ user_id: '1010', state: 0 }, { user_id: '1012', state: 2 }])

/** Who wants no notice of new people. */
export const undisturbed = table<string>(() => [])

/**
 * Ids follow the position from '1', so inserting a reason in the middle renumbers those after it.
 */
export const reportReasons = ['色情低俗', '诈骗或诱导转账', '冒用他人照片', '辱骂、骚扰', '广告营销', '其他'].map((title, index) => ({ id: String(index + 1), title }))

/** Told by people about people and content. */
export const reports = table<{ from: string, about: string, reason: string }>(() => [])

/**
 * Somebody known but without a phone number does not count.
 */
export const isPerson = (user_id: string) => !!personOf(user_id)?.phone
