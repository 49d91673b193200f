/*
 * Finds people for a reader and shows them as partners: in a circle, by a wish, by sport, or by an
 * organiser's detailed search. Each search starts from `strangersTo`, so the reader and anybody
 * blocked on either side are out from the start. What remains is narrowed and turned into records
 * by `partnerFor`, which also works out the distance and the lowest price. Most results are then
 * put in order by distance.
 */
import type { Form, Partner, PartnerChoices, PartnerSearch } from '../../../contract'
import type { Member } from '../people/people'
import { shownMembers } from '../chat/roles'
import { circleOf } from '../circles/circles'
import { yearsSince } from '../clock'
import { labels, profileOf } from '../people/profiles'
import { metres, places, roughly } from '../places'
import { strangersTo } from './cards'
import { offersOf } from './offers'

interface From { lat?: string | number, lng?: string | number }

/** Everybody lives somewhere in the city, about there. */
function homeOf(user_id: string) {
  // The id decides the place, so somebody's home stays the same from call to call: '1001' leaves 0
  // and gets place 1, '1007' leaves 6 and gets place 7. Place 0 is never used.
  const { longitude, latitude } = places[Number(user_id) % 13 + 1]!
  return { longitude: roughly(longitude), latitude: roughly(latitude) }
}

/**
 * One decimal below 100 km, none from there on: 1234 metres become '1.2'.
 */
const kilometres = (way: number) => (way / 1000).toFixed(way < 100_000 ? 1 : 0)

function partnerFor({ user_id, name, picture, sex }: Member, { lat, lng }: From = {}): Partner {
  const offers = offersOf(user_id)
  // A free offer has 0 yuan and drops out through the empty array, so `money` is the lowest price
  // above nothing: 0, 30 and 50 give '30'. Who has only free offers, or none, gets '0'.
  const prices = offers.flatMap(({ yuan }) => yuan || [])
  return {
    user_id,
    name,
    picture,
    sex: sex || '0',
    type_list: offers.map(({ sport }) => labels.find(({ type }) => type === sport)!).map(({ id, type }) => ({ type_id: id, type })),
    introduction: profileOf(user_id).introduction,
    distance: lat && lng ? kilometres(metres(homeOf(user_id), Number(lng), Number(lat))) : undefined,
    money: prices.length ? String(Math.min(...prices)) : '0',
  }
}

/**
 * Compares the rounded kilometres. Without a position every distance is undefined and the
 * difference NaN, which sort treats as equal, so the order stays as it was.
 */
const byDistance = (one: Partner, other: Partner) => Number(one.distance) - Number(other.distance)

/** People of a circle: the nearest first, or those who share a wish. */
export function matchesIn(room_id: string, user: Member, { matching, wish }: { matching: string, wish?: string }): Partner[] {
  const { lat, lng } = user.position ?? profileOf(user.user_id)
  const circle = circleOf(room_id)
  // An unknown circle shows nobody rather than everybody.
  const shown = circle ? shownMembers(circle, user.user_id) : []
  const members = strangersTo(user).filter(({ user_id }) => shown.includes(user_id))
  // Nobody is booked from here.
  const found = members.map(person => ({ ...partnerFor(person, { lat, lng }), money: undefined }))
  if (matching === '1')
    return found.sort(byDistance)
  // A wish leaves out those whose id and wish add up to a multiple of 3: with wish '1', '1001'
  // makes 1002 and is out, '1002' makes 1003 and stays. These matches are not ordered by distance.
  return wish ? found.filter(({ user_id }) => (Number(user_id) + Number(wish)) % 3) : found
}

/** What each of three ways to be matched can be narrowed by. */
export const wishes: Record<string, { id: string, title: string }[]> = {
  2: ['同城偶遇', '同一星座', '互补性格'].map((title, index) => ({ id: String(index + 1), title })),
  3: ['一起晨跑', '周末露营', '晚上打球'].map((title, index) => ({ id: String(index + 1), title })),
}

/**
 * The same rule for a wish as in `matchesIn`; an empty one keeps everybody.
 */
export const matchesFor = (user: Member, wish: string, from: From) => strangersTo(user).filter(({ user_id }) => !wish || (Number(user_id) + Number(wish)) % 3).map(person => partnerFor(person, from)).sort(byDistance)

/** Who offers a sport, or anybody without one; a reader is not among them. */
export function partnersOfType(type = '', reader: Pick<Member, 'user_id'> = { user_id: '' }, from: From = {}) {
  // Without a type, people who offer nothing are in the list too.
  return strangersTo(reader).map(person => partnerFor(person, from)).filter(({ type_list }) => !type || type_list.some(({ type_id }) => type_id === type)).sort(byDistance)
}

export const partnerChoices: PartnerChoices = {
  cost: [{ id: '1', type: '免费' }, { id: '2', type: '付费' }],
  type_list: labels,
  sex_list: [{ id: '1', type: '男' }, { id: '2', type: '女' }],
  height_list: [150, 160, 170, 180, 190],
  weight_list: [40, 50, 60, 70, 80, 90],
  hourly_wage_list: [20, 50, 100, 200],
  age_list: [18, 25, 30, 35, 40, 50],
}

/** 'from,to'; without it everything fits. */
function fits(value: number | string, range = '') {
  // Both ends belong to the range, and both are needed: '160,170' lets 160 and 170 through, while
  // '160,' limits nothing.
  const [from, to] = range.split(',')
  return !from || !to || (Number(value) >= Number(from) && Number(value) <= Number(to))
}

/** Whom an organiser can invite: who comes for nothing, or who wants to be booked. */
export function partnersFor(user: Member, wanted: Form<PartnerSearch>): Partner[] {
  // Any `cost` other than '2', even a missing one, looks for free offers.
  const isPaid = wanted.cost === '2'
  return strangersTo(user).filter(({ user_id, name, sex }) => {
    const { height, weight, age, city } = profileOf(user_id)
    const years = yearsSince(age)
    // Kind, sport and hourly wage must all fit one and the same offer. The record built afterwards
    // still shows all offers of that person, with the lowest price among them.
    const offers = offersOf(user_id).filter(({ sport, yuan }) => isPaid === (yuan > 0) && (!wanted.type || labels.find(({ id }) => id === wanted.type)?.type === sport))
    return offers.some(({ yuan }) => fits(yuan, wanted.hourly_wage))
      && name.includes(wanted.keyword ?? '')
      && (!wanted.city || city === wanted.city)
      && (!wanted.sex || sex === wanted.sex)
      && fits(height, wanted.height)
      && fits(weight, wanted.weight)
      && fits(years, [wanted.age_start, wanted.age_end].join())
  }).map(person => partnerFor(person, wanted)).sort(byDistance)
}
