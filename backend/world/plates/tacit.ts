import type { Form, Suiting, TacitPlaces, TacitSearch, Wish } from '../../../contract'
import type { Member } from '../people/people'
import { groups } from '../chat/groups'
import { circles, kindName } from '../circles/circles'
import { matchesFor } from '../partners/lists'
import { activitiesFor, listedActivity } from './activities'
import { feedCircle } from './feed'

/** What people like to do together, and the kind of circle for it. */
const likings = [
  ['去旅行', '旅行', '徒步'],
  ['看电影', '电影', '交友'],
  ['打羽毛球', '羽毛球', '羽毛球'],
  ['爬山', '爬山', '徒步'],
  ['看演唱会', '演唱会', '交友'],
  ['露营', '露营', '露营'],
  ['学做饭', '做饭', '交友'],
  ['看日出', '日出', '骑行'],
] as const
const FIRST = 21

export const harmony: Wish[] = likings.map(([title, title_abbr], index) => ({ id: String(FIRST + index), title, title_abbr }))

const kindFor = (wish: string) => likings[Number(wish) - FIRST]?.[2]
const circleFor = (wish: string) => circles.find(({ kind }) => kindName(kind) === kindFor(wish))

/** An activity of the month and a circle, then the people who wish the same. */
export function suiting({ matching_value: wish, time, lat, lng }: Form<TacitSearch>, user: Member): Suiting[] {
  const circle = circleFor(wish)
  const activity = activitiesFor(user.user_id, { quick_filtering: circle?.kind, start_time: `${time}-01`, end_time: `${time}-${new Date(Number(time.slice(0, 4)), Number(time.slice(5)), 0).getDate()}` })[0]
  return [
    ...activity ? [{ recommended_code: 'activity' as const, ...listedActivity(activity, user.user_id) }] : [],
    ...circle ? [{ recommended_code: 'circles' as const, ...feedCircle(circle, user.user_id), brief_introduction: circle.introduction }] : [],
    ...matchesFor(user, wish, { lat, lng }),
  ]
}

/** Where they talk: the circle's room, and a group of the reader's for the same. */
export function placesFor(wish: string, user_id: string): TacitPlaces {
  const circle = circleFor(wish)
  const group = groups.find(({ name, members }) => members.includes(user_id) && name.includes(kindFor(wish) ?? ' '))
  return { room_id: circle?.id, room_title: circle?.name, group_id: group?.id, group_title: group?.name }
}
