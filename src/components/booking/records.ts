/*
 * Turns picked slots into the records for a confirmation, one for a coach's lesson and one for a
 * venue's hours. Both keep the order of the picks and leave the picks themselves unchanged.
 */
import type { PickedSlot } from './slots'
import { courseTypes, nameOf, teachingPlaces } from '@contract'

interface Choice { course_type: string, address_type: string, course_id?: string, proTypeValue?: string }

/** What somebody wants of a coach, for the confirmation. */
export function lessonOf(user_id: string, picks: PickedSlot[], { course_type, address_type, course_id = '', proTypeValue = '' }: Choice) {
  // The hours go out twice: as text, `2027-01-08 18:00-18:30`, and as a start and an end that each
  // carry the day.
  return {
    user_id,
    reservable_list: picks.map(({ time, start_time, end_time }) => `${time} ${start_time}-${end_time}`),
    time: picks.map(({ time, start_time, end_time }) => ({ start_time: `${time} ${start_time}`, end_time: `${time} ${end_time}` })),
    course_type,
    course_id,
    address_type,
    courseTypeValue: nameOf(courseTypes, course_type),
    proTypeValue,
    addressTypeValue: nameOf(teachingPlaces, address_type),
  }
}

/** The same of a venue: each slot with its units. */
export function venueHoursOf(user_id: string, equipment: string, picks: PickedSlot[]) {
  // `units` stays in each pick and is repeated as `venueCount`, the name that `quantityOf` reads.
  return {
    user_id,
    equipment,
    pickList: picks.map(pick => ({ ...pick, venueCount: pick.units })),
    pickListId: picks.map(({ id }) => id),
  }
}
