/*
 * Keeps what each coach writes about a speciality and works out what students can choose. The
 * accepted application sets which specialities there are, and `dropped` takes away those that the
 * coach has given up. `saveCourses` works out the whole new state on copies, checks it, and only
 * then writes to both tables, so its checks have to stay ahead of the first `splice`.
 */
import type { Course } from '../../../contract'
import { refuse } from '../../handler'
import { cover } from '../../pictures/address'
import { nextId, table } from '../table'
import { applicationOf, coaches, coachOptions } from './applications'

/** What coaches tell of their specialities. */
export const courses = table<Course & { coach: string }>(() => [{
  id: '1',
  coach: '1003',
  label_id: '101',
  name: '单打',
  content: '从发接发开始，练前后场衔接和体能分配。每节课最后二十分钟打实战，录像带回去看。',
  img_: [cover('shuttlecock'), cover('badminton-hall')],
  price: '60',
}])

/** The specialities that a coach has been accepted with. */
export function specialitiesOf(coach: string) {
  // Reads `passed`, so a form still waiting changes nothing here. Without an accepted one `type`
  // is undefined and the result is empty.
  const { type, label = [] } = applicationOf(coaches, coach)?.passed ?? {}
  return coachOptions.type_list.find(({ id }) => String(id) === type)?.child.filter(({ id }) => label.includes(String(id))) ?? []
}

/** What coaches don't teach any more. */
const dropped = table<{ coach: string, label_id: string }>(() => [])

/** What students can choose. */
export const taughtBy = (coach: string) => specialitiesOf(coach).filter(({ id }) => !dropped.some(course => course.coach === coach && course.label_id === String(id)))

const MOST_PICTURES = 4

/** All of it is stored, or nothing. */
export function saveCourses(coach: string, { added, changed, removed }: { added: Omit<Course, 'id'>[], changed: Course[], removed: string[] }) {
  const own = courses.filter(course => course.coach === coach)
  const known = specialitiesOf(coach).map(({ id }) => String(id))
  // Copies, so the stored courses stay as they are if a check below refuses.
  const kept = own.filter(({ id }) => !removed.includes(id)).map(course => ({ ...course, ...changed.find(({ id }) => id === course.id) }))
  const all = [...kept, ...added]
  // `kept` holds only this coach's courses without the removed ones, so a change to a removed,
  // unknown or foreign id ends here.
  if (changed.some(({ id }) => !kept.some(course => course.id === id)))
    refuse(2001, '该擅长已被删除，请刷新后再试')
  if ([...added, ...changed].some(({ label_id, content, img_ = [] }) => !known.includes(label_id) || !content || content.length > 1500 || img_.length > MOST_PICTURES))
    refuse(2001, '请完善擅长信息')
  // One course per label: 101, 101, 103 make a set of two for three courses. A label removed in
  // the same call can be added again.
  if (new Set(all.map(({ label_id }) => label_id)).size < all.length)
    refuse(2001, '该擅长标签已存在，请重新选择！')
  // Labels that had a course and have none now. If 1003 removes course '1', 101 is gone and
  // `taughtBy` is left with 103.
  const gone = own.filter(({ label_id }) => !all.some(course => course.label_id === label_id)).map(({ label_id }) => ({ coach, label_id }))
  // The filter has read the old rows before `splice` empties them. A label that has a course again
  // leaves the list.
  dropped.splice(0, dropped.length, ...dropped.filter(course => course.coach !== coach || !all.some(({ label_id }) => label_id === course.label_id)), ...gone)
  courses.splice(0, courses.length, ...courses.filter(course => course.coach !== coach), ...kept)
  // One at a time, so that each `nextId` already sees the course pushed before it.
  added.forEach(course => courses.push({ ...course, coach, id: nextId(courses) }))
}
