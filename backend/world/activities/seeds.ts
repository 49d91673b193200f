/*
 * Makes the first sign-ups from two sources: a crowd worked out for each activity passed in, and a
 * fixed list for user 1001. The crowd's ids run from 1002 to 1013, so the two never overlap.
 */
import type { Content } from '../content/content'
import type { Application } from './applications'
import { applicationState, isContest } from '../../../contract'
import { daysAgo, minutesAgo } from '../clock'
import { seeded } from '../content/contents'
import { endOf, startOf } from '../content/time'

const { unpaid, applied, missed, refused, agreed, started, completed, evaluated, leaving, cancelled } = applicationState

type Seed = Pick<Application, 'activity' | 'user_id' | 'at' | 'state'>

/** Who has signed up before the app is opened. */
export const seeds = (activities: Content[]): Seed[] => [...activities.flatMap(crowdFor), ...hers()]

/** Nobody twice, never more than fit. */
function crowdFor(activity: Content): Seed[] {
  const seed = Number(activity.id)
  // A limit of 10 gives 7 people; a missing or zero limit counts as 9 and also gives 7.
  const count = isContest(activity) ? 0 : Math.ceil((Number(activity.number) || 9) * 0.7)
  const went = endOf(activity) <= Date.now() ? completed : startOf(activity) <= Date.now() ? started : undefined
  // Steps of 5 round 12 ids meet each id once: activity 7 starts with 1009, 1002, 1007. Of 7
  // people before the start, the first 3 are agreed and the rest applied.
  return Array.from({ length: 12 }, (_, index) => String(1002 + (seed + index * 5) % 12))
    .filter(user_id => user_id !== activity.user_id)
    .slice(0, count)
    .map((user_id, index) => ({ activity, user_id, at: minutesAgo(35 + index * 190), state: went ?? (index < count / 3 ? agreed : applied) }))
}

/** 小林 has one in every state. */
function hers(): Seed[] {
  return ([
    ['羽毛球拉线，两支一起穿', unpaid],
    ['赛后咖啡局', applied],
    ['莫干山一日徒步', missed],
    ['网球第一课：先学会捡球', refused],
    ['发球稳定训练营', agreed],
    ['午休拉伸四十五分钟', started],
    ['樱花季晨跑，第三站', completed],
    ['环湖夜骑，看灯光', evaluated],
    ['场地月卡，四人成团', leaving],
    ['球后咖啡，两杯二十八', cancelled],
  ] as const).map(([title, state], index) => ({ activity: seeded(title), user_id: '1001', at: daysAgo(index + 1, '20:10'), state }))
}
