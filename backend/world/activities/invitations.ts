import type { Content } from '../content/content'
import { keyOf, seeded } from '../content/contents'
import { table } from '../table'

/** Whom organisers have asked to come. `item`: the kind and id of the activity. `free`: they pay no fee. */
export const invitations = table<{ item: string, user_id: string, free?: boolean }>(() => ['1005', '1012', '1008'].map(user_id => ({ item: keyOf(seeded('西湖半马陪跑，配速六分')), user_id })))

type Named = Pick<Content, 'id' | 'label_id'>

export const invitedTo = (activity: Named) => invitations.filter(({ item }) => item === keyOf(activity)).map(({ user_id }) => user_id)
export const isInvited = (activity: Named, user_id: string) => invitedTo(activity).includes(user_id)
export const comesFree = (activity: Named, user_id: string) => invitations.some(({ item, user_id: guest, free }) => free && item === keyOf(activity) && guest === user_id)
