import type { EntryType } from '../../contract'
import { table } from './table'

/** Who may read a conversation and not write in it. */
export const mutes = table<{ type: EntryType, to: string, user_id: string }>(() => [{ type: 'group', to: '303', user_id: '1010' }])

export const isMuted = (type: EntryType, to: string, user_id: string) => mutes.some(mute => mute.type === type && mute.to === to && mute.user_id === user_id)
