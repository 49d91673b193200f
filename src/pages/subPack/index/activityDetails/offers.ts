import type { ActivityDetails } from '@contract'
import { isContest } from '@contract'

/** What somebody can do, or has done. */
export type Offer = 'signUp' | 'signedUp' | 'group' | 'upload'

/** Who looks, and how their sign-up stands. */
type Standing = 'contest' | 'organiser' | 'stranger' | 'applied' | 'selected'

/** The foot of an activity: the first one is the main thing. */
const offers: Record<Standing, Offer[]> = {
  contest: ['upload'],
  organiser: [],
  stranger: ['signUp'],
  applied: ['signedUp', 'group'],
  selected: ['group', 'signedUp'],
}

function standingOf(activity: ActivityDetails, own: boolean): Standing {
  if (isContest(activity.details))
    return 'contest'
  return own ? 'organiser' : ({ 1: 'applied', 2: 'selected' } as const)[activity.registration_status] ?? 'stranger'
}

export function offersOf(activity: ActivityDetails, own: boolean) {
  return offers[standingOf(activity, own)].filter(offer => offer !== 'group' || Number(activity.group_id) > 0)
}

export const priceOf = ({ details: { money } }: ActivityDetails) => Number(money) > 0 ? `￥${money}元/报名` : '免费报名'
