/*
 * Chooses the activities a reader may see, turns one into the row a list shows, and derives from
 * the same choice which sports have something going on. `activitiesFor` does the filtering on the
 * shared `contents`; `sportsOf` decides what counts as an activity's sport, both for that filter
 * and for the rows and choices made from it.
 */
import type { Choice, ListedActivity } from '../../../contract'
import type { Content } from '../content/content'
import { gift, stillOf } from '../../pictures/address'
import { isActivity, isChosen, placeOf, placesIn } from '../activities/applications'
import { activityTypes, typeName } from '../activities/types'
import { circleKinds, circleOf, kindId, kindName } from '../circles/circles'
import { contents, textOf } from '../content/contents'
import { priceOf } from '../content/price'
import { seenBy } from '../content/seen'
import { endOf, takesPlace, timeOf } from '../content/time'
import { personOf } from '../people/people'

interface Wanted { keyword?: string, city?: string, type?: string, cost?: string, quick_filtering?: string, suggest?: string, label_id?: string, start_time?: string, end_time?: string }

/** What an activity is about: the sport its organiser chose, and that of its circle. */
const sportsOf = ({ type, tags, room_id }: Content) => [typeName(type), ...tags, kindName(circleOf(room_id)?.kind ?? '')]

/**
 * `type` arrives as an id while `sportsOf` yields names, so it is translated first.
 */
const typeNames = new Map(activityTypes.map(({ id, type }) => [id, type]))

/** What has not ended yet: the fullest first, or the newest. */
export function activitiesFor(user_id: string, { keyword = '', city = '', type = '', cost = '', quick_filtering = '', suggest, label_id, start_time, end_time }: Wanted): Content[] {
  // 'suggest_2' asks for an order, not a sport, and is kept out of the names. An unknown type id
  // becomes empty and is dropped, so it does not narrow the search.
  const sports = [typeNames.get(type) ?? '', quick_filtering === 'suggest_2' ? '' : kindName(quick_filtering) ?? ''].filter(Boolean)
  // An activity for followers needs the reader among the circle's members. The circle's city goes
  // before the activity's own. With two sports asked for, both must fit. A `cost` of '2' keeps
  // what has a price above 0, another non-empty value what is free.
  const found = contents.filter(activity => isActivity(activity)
    && endOf(activity) > Date.now()
    && (!activity.followers || circleOf(activity.room_id)?.members.includes(user_id))
    && [activity.title, textOf(seenBy(activity, user_id))].some(text => text.includes(keyword))
    && (!city || city === '不限' || (circleOf(activity.room_id)?.city ?? activity.city) === city)
    && sports.every(sport => sportsOf(activity).includes(sport))
    && (!label_id || activity.label_id === label_id)
    && (!cost || (cost === '2') === (priceOf(activity) > 0))
    && takesPlace(activity, start_time, end_time))
  return suggest || quick_filtering === 'suggest_2' ? found.sort((one, other) => placesIn(other).length - placesIn(one).length) : found
}

/**
 * The organiser must have an account, as `personOf` is not checked.
 */
export function listedActivity(activity: Content, reader: string): ListedActivity {
  const { id, user_id, files, title, address = '', room_id } = activity
  const { name, picture, sex } = personOf(user_id)!
  const place = placeOf(activity, reader)
  return {
    id,
    name,
    picture,
    sex: sex || '0',
    attend_icon: place && isChosen(place) ? gift('check-mark-button') : '',
    type: sportsOf(activity).find(Boolean) ?? '',
    cover: stillOf(files[0]?.url) || (circleOf(room_id)?.cover ?? ''),
    title,
    address,
    time: timeOf(activity),
  }
}

/** Sports for which something takes place. */
export function sportsWithActivities(): Choice[] {
  const going = new Set(activitiesFor('', {}).flatMap(sportsOf))
  // Going through `circleKinds` fixes the order and leaves out tags that are no kind of circle.
  return circleKinds.flatMap(({ one, two }) => [...one, ...two]).filter(kind => going.has(kind)).map(type => ({ id: kindId(type), type }))
}
