/*
 * Lists the hours of coaches and venues, checks what people want, previews it and places the
 * booking. Both sides turn the client's strings into the same Wanted list of start times and
 * units. That list goes with the bookable thing to available, whose hours are priced and shown by
 * confirmation, or to submit, which books. Coach requests take one unit for each time, while venue
 * requests carry slot ids with a quantity. Times are text at the routes and milliseconds inside,
 * read in the server's local time zone.
 */
import type { BookedTime, CoachSlot, Confirmation, CourseType, Form, Lesson, ReservationEndpoints, TeachingPlace, VenueSlot } from '../../contract'
import type { Handlers } from '../handler'
import type { Member } from '../world/people/people'
import type { Wanted } from '../world/reservations/booking'
import type { Bookable } from '../world/reservations/hours'
import type { BookedHour } from '../world/reservations/reservations'
import { courseTypes, teachingPlaces } from '../../contract'
import { toYuan } from '../../contract/money'
import { refuse } from '../handler'
import { dateText, stamp } from '../world/clock'
import { asList } from '../world/deals/offered'
import { addresses } from '../world/people/addresses'
import { personOf } from '../world/people/people'
import { applicationOf, coaches, coachOptions, venues } from '../world/providers/applications'
import { taughtBy } from '../world/providers/courses'
import { available, priceOf, submit } from '../world/reservations/booking'
import { coach, hoursOn, idOf, item, slotOf } from '../world/reservations/hours'

export const reservations: Handlers<keyof ReservationEndpoints> = {
  'GET /coach/coach-course-list': ({ params: { user_id } }) => {
    const { price } = coach(user_id)
    return {
      list: taughtBy(user_id).map(({ id, name }) => ({ id: String(id), name })),
      tip: {
        course_ask: `${teachingTime(user_id)}。每节课30分钟，体验课和套餐课都是一对一。请按预约时间到场，迟到的时间不顺延。`,
        provision_ask: '请穿运动鞋和宽松的运动服，自备毛巾和水。没有球拍可以提前留言，教练会帮您带一支。',
        note: '课前一小时内不要吃太饱。身体不适或有旧伤，请提前告诉教练。',
      },
      coach_info: { price: toYuan(price) },
    }
  },
  'GET /coach/reservable-time-slot-list': ({ user, params: { user_id, time } }) => {
    const thing = coach(user_id)
    // A coach's hour is either free or gone: units left give reserve '0', none gives '1'. The
    // venue list below sends the number itself as surplus.
    const slots = hoursOn(thing, dayOf(time), user.user_id).map((hour): CoachSlot => ({ ...slot(thing, hour), reserve: hour.units ? '0' : '1' }))
    return { cover: thing.cover, title: thing.title, name: typeOf(user_id), reservable_list: slots }
  },
  'GET /coach/can-reservable': ({ user, params: { id } }) => {
    // split yields at least one part, so a first slot exists, and its coach is used for the whole
    // list; from the others only the start is read.
    const wanted = id.split(',').map(slotOf)
    available(coach(wanted[0]!.of), wanted.map(({ start }) => ({ start, units: 1 })), user)
    return ''
  },
  'POST /coach/can-reservable': ({ user, params: { user_id, time } }) => {
    // The returned hours are dropped here: the answer is empty unless available refuses.
    available(coach(user_id), timesOf(time), user)
    return ''
  },
  'POST /coach/confirm-order-list': ({ user, params: { user_id, time } }) => {
    const thing = coach(user_id)
    // End times and price are worked out from the hours that available returns, since the request
    // carries only start times.
    return confirmation(thing, available(thing, timesOf(time), user), user)
  },
  'POST /coach/submit-order': ({ user, params }) => {
    const { user_id, time, mess: message = '', tel, address, house_number, contacts, lat, lng } = params
    checkTel(tel)
    if (!address)
      refuse(2001, '请先完善预约地址')
    // lessonOf runs while the arguments are built, so a bad lesson is refused before submit
    // starts.
    submit(user, coach(user_id), timesOf(time), { message, tel, place: { address, lat, lng, house_number, contacts }, lesson: lessonOf(params) })
    return ''
  },

  'GET /venue/equipment-time-slot-list': ({ user, params: { id, time } }) => {
    const thing = item(id)
    const slots = hoursOn(thing, dayOf(time), user.user_id).map((hour): VenueSlot => ({ ...slot(thing, hour), surplus: String(hour.units) }))
    return { cover: thing.cover, title: thing.title, name: nameOf(thing), reservable_list: slots }
  },
  'GET /venue/can-reservable': ({ user, params: { id, quantity } }) => {
    available(item(slotOf(id.split(',')[0]!).of), unitsOf(quantity), user)
    return ''
  },
  'GET /venue/confirm-order-list': ({ user, params: { equipment_id, quantity } }) => {
    const thing = item(equipment_id)
    return confirmation(thing, available(thing, unitsOf(quantity), user), user)
  },
  'POST /venue/submit-order': ({ user, params: { equipment_id, quantity, mess: message = '', tel } }) => {
    checkTel(tel)
    const thing = item(equipment_id)
    // The place comes from the venue's passed application, not from the request; without one the
    // three fields stay empty.
    const { address_str: address = '', lat = '', lng = '' } = applicationOf(venues, thing.provider)?.passed ?? {}
    submit(user, thing, unitsOf(quantity), { message, tel, place: { address, lat, lng } })
    return ''
  },
}

/**
 * The added T00:00 makes this local midnight. A bare date would be parsed as UTC and could fall on
 * another local day.
 */
const dayOf = (time: string) => /^\d{4}-\d{2}-\d{2}$/.test(time) ? new Date(`${time}T00:00`) : refuse(2001, '请选择日期')
/**
 * With T in place of the space the text is in ISO form, which Date.parse reads as local time when
 * no zone is given.
 */
const timesOf = (times: Form<BookedTime[]>): Wanted[] => asList(times).map(({ start_time }) => ({ start: Date.parse(start_time.replace(' ', 'T')), units: 1 }))
/**
 * Each part is a slot id, a hyphen and a count, so 'a-2,b-1' asks for 2 units at the start of a
 * and 1 at the start of b. An id must not contain a hyphen itself, or the split would cut it.
 */
const unitsOf = (quantity: string): Wanted[] => quantity.split(',').map(part => part.split('-')).map(([id = '', units]) => ({ start: slotOf(id).start, units: Number(units) }))

/** A coach is known by what they teach, a venue by its name. */
const typeOf = (user_id: string) => coachOptions.type_list.find(({ id }) => String(id) === applicationOf(coaches, user_id)?.passed?.type)?.name ?? ''
/**
 * An empty venue name also falls back to the provider's own, because of || instead of ??.
 */
const nameOf = ({ provider }: Bookable) => applicationOf(venues, provider)?.passed?.name || personOf(provider)!.name

/**
 * Object.hasOwn keeps inherited keys such as toString from passing as a type, which makes the
 * casts below hold. A course_id that this coach does not teach falls back to the name of the
 * coach's type.
 */
function lessonOf({ user_id, course_type, address_type, course_id }: Form<Lesson>) {
  if (!Object.hasOwn(courseTypes, course_type) || !Object.hasOwn(teachingPlaces, address_type))
    refuse(2001, '请先选择课程类型和上课地点')
  const course = taughtBy(user_id).find(({ id }) => String(id) === course_id)?.name ?? typeOf(user_id)
  return { course_type: course_type as CourseType, address_type: address_type as TeachingPlace, course }
}

function slot(thing: Bookable, { start, end }: BookedHour) {
  // The price is in cents: 4550 becomes '45.5' and 5000 becomes '50'.
  return { id: idOf(thing, start), time: stamp(start).slice(0, 10), start_time: clock(start), end_time: clock(end), money: String(thing.price / 100) }
}
/**
 * Drops the ten characters of the date and the separator after it.
 */
const clock = (time: number) => stamp(time).slice(11)

function checkTel(tel: string) {
  // Eleven digits: a 1, then one from 3 to 9, then nine more.
  if (!/^1[3-9]\d{9}$/.test(tel))
    refuse(2001, '请正确输入电话号码')
}

/** On other days there is nothing to choose. */
function teachingTime(user_id: string) {
  // Both assertions need a coach whose application has passed; without one this line throws.
  const { week_time = '', day_start_time, day_end_time } = applicationOf(coaches, user_id)!.passed!
  // The day numbers index the string, where 0 and 7 both give Sunday: '1,3' reads 周一、周三.
  return `${week_time.split(',').map(day => `周${'日一二三四五六日'[Number(day)]}`).join('、')} ${day_start_time}-${day_end_time}上课`
}

function confirmation(thing: Bookable, hours: BookedHour[], { user_id }: Member): Confirmation {
  const isVenue = thing.kind === 'venue'
  // Only the address marked as default is offered. Its owner is split off and not sent, and
  // without such an address the field is left out of the answer.
  const own = addresses.filter(({ owner }) => owner === user_id).find(address => address.default === '1')
  const { owner, ...address } = own ?? { owner: '' }
  // The Set keeps a single date for several hours on one day. Venue rows put the date and both
  // ends into time and add the quantity, while coach rows show the date alone.
  return {
    name: isVenue ? nameOf(thing) : thing.title,
    cover: thing.cover,
    title: thing.title,
    date: [...new Set(hours.map(({ start }) => dateText(start)))].join('、'),
    time_list: hours.map(({ start, end, units }) => ({
      id: idOf(thing, start),
      time: isVenue ? `${dateText(start)} ${clock(start)}-${clock(end)}` : dateText(start),
      start_time: clock(start),
      end_time: clock(end),
      ...isVenue && { quantity: String(units) },
    })),
    money: toYuan(priceOf(thing, hours)),
    ...own && { address: address as NonNullable<Confirmation['address']> },
  }
}
