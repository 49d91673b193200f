import type { EntryType, Gathering } from '../../../contract'
import { refuse } from '../../handler'
import { daysAgo } from '../clock'
import { isPerson } from '../people/life'
import { hasBlocked } from '../people/settings'
import { table } from '../table'
import { leads } from './roles'

/** Who may read a group or circle and not write in it, and until when. */
export const mutes = table<{ type: EntryType, to: string, user_id: string, until: number }>(() => [
  { type: 'group', to: '303', user_id: '1010', until: daysAgo(-30, '20:00') },
])

/** Groups and circles in which only the leaders speak. */
export const silent = table<{ type: Gathering, to: string }>(() => [])

export const mutesIn = (type: EntryType, to: string) => mutes.filter(mute => mute.type === type && mute.to === to && mute.until > Date.now())
export const isSilent = (type: EntryType, to: string) => silent.some(place => place.type === type && place.to === to)

export function isMuted(type: EntryType, to: string, user_id: string) {
  return (isSilent(type, to) && !leads(type, to, user_id)) || mutesIn(type, to).some(mute => mute.user_id === user_id)
}

/** Whatever somebody writes, shares or publishes: those who are muted do none of it, nor anything for a person who has blocked them. */
export function demandVoice(type: EntryType, to: string, { user_id }: { user_id: string }) {
  if (isMuted(type, to, user_id))
    refuse(2001, '您已被禁言，暂时不能发言')
  if (type === 'friend' && !isPerson(to))
    refuse(2001, '该用户已注销')
  if (type === 'friend' && hasBlocked(to, user_id))
    refuse(2001, '对方拒绝接收您的消息')
}
