import { tip } from './circleTips'

/** Ways to the pages on which people apply to offer something, or show who they are; nothing else leads there. */
const entries = {
  coach: ['教练入驻', 'subPack/user/coach/settled', ''],
  venue: ['场馆入驻', 'subPack/user/venue/settled', ''],
  broker: ['教练经纪人认证', 'subPack/user/coachBroker/settled', ''],
  person: ['真人认证', 'subPack/user/veracity/index', ''],
} as const

export const providerTip = (...roles: (keyof typeof entries)[]) => tip((roles.length ? roles : ['coach', 'venue', 'broker', 'person'] as const).map(role => entries[role]))
