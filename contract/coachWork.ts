import type { CoachFields } from './providers'

/** What a coach tells of one of their specialities. Two never share a label. */
export interface Course {
  id: string
  label_id: string
  name: string
  content: string
  /** Pictures, as paths. */
  img_?: string[]
  price: string
}
export type SentCourse = Omit<Course, 'id' | 'img_'> & { /** Joined by ",". */ img: string }

export type TeachingHours = Pick<CoachFields, 'week_time' | 'day_start_time' | 'day_end_time'>

export type LessonState = keyof typeof lessonStates

/** What a coach confirms next of a booked lesson, with the words that ask for it, and where that leads. */
export const lessonStates = {
  '-1': { label: '未教学', button: '确认未教学', question: '确认此订单未教学？', path: '/coach-home/confirm-order', next: '' },
  '0': { label: '未开始', button: '确认订单开始', question: '是否确认开始完成此订单？', path: '/coach-home/confirm-order-start', next: '1' },
  '1': { label: '进行中', button: '确认订单完成', question: '是否确认此订单已完成？', path: '/coach-home/confirm-order', next: '2' },
  '2': { label: '已完成' },
} as const

/** A booked lesson, to its coach. */
export interface Student {
  id: string
  order_num: string
  user_name: string
  course_type: string
  tel: string
  course_name: string
  course_num: string | number
  address_type: string
  address: string
  time_list?: string[]
  price: string
  total_money: string
  mess: string
  /** `lessonStates`; '' once nobody taught. */
  order_confirm: LessonState | ''
}

/** What coaches keep. */
export interface CoachWorkEndpoints {
  'GET /coach-home/course-list': { params: object, data: TeachingHours & { label?: { id: string | number, name: string }[], course?: Course[] } }
  'POST /coach-home/course-operate': { params: { insert_data: SentCourse[], update_data: (SentCourse & { id: string })[], delete_data: { id: string }[] }, data: '' }
  'POST /coach-home/set-work-time': { params: { data: TeachingHours }, data: '' }

  /** `code`: '0' all, '1' not begun, '2' in progress, '3' ended: not the codes of `order_confirm`. `count` is the number of pages. */
  'GET /coach-home/student-list': { params: { code: string, page: number, num: '10' }, data: { list?: Student[], count?: number | string } }
  'POST /coach-home/confirm-order-start': { params: { order_id: string }, data: '' }
  'POST /coach-home/confirm-order': { params: { order_id: string }, data: '' }
}
