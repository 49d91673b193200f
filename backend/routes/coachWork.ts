/*
 * Serves a coach's own work: the courses on offer, the teaching hours and the lessons that
 * students have booked. The hours live in the coach's application, the courses in a table of their
 * own. A booked lesson moves from paid to started with the first confirmation; the second
 * completes it, or pays it back if it was missed. The student list translates the same states into
 * the codes used by its filter and its entries.
 */
import type { CoachWorkEndpoints, Form, SentCourse, Student } from '../../contract'
import type { Handlers } from '../handler'
import type { Reservation } from '../world/reservations/reservations'
import { hasTimeForLesson } from '../../contract'
import { toYuan } from '../../contract/money'
import { only } from '../form'
import { refuse } from '../handler'
import { countedPage } from '../world/pages'
import { personOf } from '../world/people/people'
import { applicationOf, coaches } from '../world/providers/applications'
import { courses, saveCourses, specialitiesOf } from '../world/providers/courses'
import { numberOf } from '../world/reservations/details'
import { bookedWith, ownReservation, timesOf } from '../world/reservations/provided'
import { complete, payBack, start } from '../world/reservations/steps'

export const coachWork: Handlers<keyof CoachWorkEndpoints> = {
  'GET /coach-home/course-list': ({ user }) => {
    // Hours are read from the application that has passed, so a coach without one gets the
    // defaults and not an error.
    const { week_time = '', day_start_time = '', day_end_time = '' } = applicationOf(coaches, user.user_id)?.passed ?? {}
    // Courses are picked by coach, and that field is then dropped, as it would be the same in
    // every row.
    return {
      label: specialitiesOf(user.user_id),
      course: courses.filter(({ coach }) => coach === user.user_id).map(({ coach, ...course }) => course),
      week_time,
      day_start_time,
      day_end_time,
    }
  },
  'POST /coach-home/course-operate': ({ user, params: { insert_data = [], update_data = [], delete_data = [] } }) => {
    // Takes just the four named fields from what was sent. The pictures arrive as one text:
    // 'a.png,,b.png' becomes two entries, because empty pieces are filtered out.
    const courseOf = (sent: Form<SentCourse>) => ({ ...only(sent, 'label_id', 'name', 'content', 'price'), img_: sent.img.split(',').filter(Boolean) })
    // Additions, changes and removals go over in a single call. Changed courses get their id back,
    // which courseOf leaves out; added ones are passed without an id.
    saveCourses(user.user_id, { added: insert_data.map(courseOf), changed: update_data.map(sent => ({ ...courseOf(sent), id: sent.id })), removed: delete_data.map(({ id }) => id) })
    return ''
  },
  'POST /coach-home/set-work-time': ({ user, params: { data: { week_time, day_start_time, day_end_time } } }) => {
    const application = applicationOf(coaches, user.user_id)
    // Hours can only be set once an application has passed, since that is where course-list reads
    // them.
    if (!application?.passed)
      refuse(2001, '请先完成教练入驻')
    // The days are digits from 1 to 7 separated by commas: '1,3,5' passes, while '1,' and '8' do
    // not. The hours must also leave enough time for a lesson.
    if (!/^(?:[1-7],)*[1-7]$/.test(week_time) || !hasTimeForLesson({ day_start_time, day_end_time }))
      refuse(2001, '请选择正确的教学时间')
    // What waits for its review must not bring the old hours back.
    for (const told of [application.passed, application.sent])
      Object.assign(told, { week_time, day_start_time, day_end_time })
    return ''
  },

  'GET /coach-home/student-list': ({ user, params }) =>
    countedPage(bookedWith(user.user_id, 'coach').filter(({ state }) => params.code === '0' || filterOf[state] === params.code), params, studentOf),
  'POST /coach-home/confirm-order-start': ({ user, params }) => {
    // The state is part of the search: only a paid reservation of this coach is asked for.
    start(ownReservation(user.user_id, 'coach', params.order_id, 'paid'))
    return ''
  },
  'POST /coach-home/confirm-order': ({ user, params }) => {
    // Two states can be closed here: a lesson that was started and one that was missed.
    const reservation = ownReservation(user.user_id, 'coach', params.order_id, 'started', 'missed')
    // A started lesson is completed; the only other state let through is missed, and for that the
    // money goes back.
    const end = reservation.state === 'started' ? complete : payBack
    end(reservation)
    return ''
  },
}

/** What nobody taught was never begun. */
const filterOf: Partial<Record<Reservation['state'], string>> = { paid: '1', missed: '1', started: '2', completed: '3' }
/**
 * Finer than the filter above: paid and missed share the filter '1', but here a missed lesson has
 * its own '-1'. A state without an entry gets the fallback in studentOf.
 */
const confirmations: Partial<Record<Reservation['state'], Student['order_confirm']>> = { paid: '0', missed: '-1', started: '1', completed: '2' }

/**
 * Makes one row of the student list. It expects a reservation with a lesson and a student who
 * still exists, as both are used without a check. The number of lessons is the number of hours
 * booked, so two booked hours give a course_num of 2.
 */
function studentOf(reservation: Reservation): Student {
  const { id, user_id, tel, hours, price, cents, message, state, place, lesson } = reservation
  return {
    id,
    order_num: numberOf(reservation),
    user_name: personOf(user_id)!.name,
    course_type: lesson!.course_type,
    tel,
    course_name: lesson!.course,
    course_num: hours.length,
    address_type: lesson!.address_type,
    address: `${place.address}${place.house_number ?? ''}`,
    time_list: timesOf(reservation).map(({ time_slot }) => time_slot),
    price: toYuan(price),
    total_money: toYuan(cents),
    mess: message,
    order_confirm: confirmations[state] ?? '',
  }
}
