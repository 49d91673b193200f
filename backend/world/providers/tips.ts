import type { LoginStatus } from '../../../contract'
import type { Member } from '../people/people'
import { tip } from '../tip'

/** Ways to the pages on which people apply to offer something, or show who they are; nothing else leads there. */
const entries = {
  coach: ['教练入驻', 'subPack/user/coach/settled', ''],
  venue: ['场馆入驻', 'subPack/user/venue/settled', ''],
  broker: ['教练经纪人认证', 'subPack/user/coachBroker/settled', ''],
  merchant: ['商家入驻', 'subPack/user/clubs/settled', ''],
  person: ['真人认证', 'subPack/user/veracity/index', ''],
} as const

export const providerTip = (...roles: (keyof typeof entries)[]) => tip((roles.length ? roles : ['coach', 'venue', 'broker', 'person'] as const).map(role => entries[role]))

const teamPages = { broker: ['我的团队', 'subPack/user/team/index', '&type=broker'], coach: ['我的经纪人', 'subPack/user/team/index', '&type=coach'] } as const
/** To a team, from the side of its broker or of a coach. */
export const teamTip = (side: keyof typeof teamPages) => tip([teamPages[side]])

/** Where those who have passed keep what they offer. */
export function workTip({ audit_status_coach, audit_status_venue, audit_status_agent }: Member) {
  const pages: [LoginStatus['audit_status_coach'], ...Parameters<typeof tip>[0]][] = [
    [audit_status_coach, ['我的学员', 'subPack/user/student/index', ''], ['我的擅长', 'subPack/user/goodAt/index', ''], teamPages.coach],
    [audit_status_venue, ['我的顾客', 'subPack/user/venue/customer', ''], ['我的设备', 'subPack/user/venue/manage', '']],
    [audit_status_agent, teamPages.broker],
  ]
  return tip(pages.flatMap(([{ audit_status }, ...ways]) => audit_status === '1' ? ways : []))
}
