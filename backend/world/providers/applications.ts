/*
 * Keeps what people have sent to become a coach, a venue or a merchant: one table for each, with
 * one row per person. A row holds the latest form beside the last accepted one, so a new form can
 * wait for its decision while others still see the old one. `apply` writes the form into the row
 * and asks for approval, and the answer comes back later to change the same row. Readers find the
 * row with `applicationOf` and take `passed` from it. The option lists at the end number the kinds
 * that the forms refer to.
 */
import type { CoachOptions, StoredCoach, StoredMerchant, StoredVenue, VenueOptions } from '../../../contract'
import { cover, face } from '../../pictures/address'
import { askApproval } from '../approvals'
import { table } from '../table'

/** What somebody has sent to offer something here. Others see what passed last. */
interface Application<T> { user_id: string, sent: T, passed?: T, state: '0' | '1' | '2', reason: string }

type Coach = Omit<StoredCoach, 'audit_status'>
type Venue = Omit<StoredVenue, 'audit_status'>
type Merchant = Omit<StoredMerchant, 'code' | 'reason_failure'>

/**
 * A row that is accepted from the start. `sent` and `passed` are the same object here, which holds
 * up because `apply` puts a new object into `sent` and doesn't write into the old one.
 */
const passed = <T>(user_id: string, sent: T): Application<T> => ({ user_id, sent, passed: sent, state: '1', reason: '' })
const hall = { address_str: '浙江省杭州市滨江区江南大道', lat: '30.2087', lng: '120.2120' }

const teacher = { ...hall, qualifications: [cover('tea-field')], details_written_words: '', week_time: '1,3,5,6,7', day_start_time: '09:00', day_end_time: '20:00' }

/**
 * `type` and `label` are ids from `coachOptions`, kept as text: type '1' with labels '101' and
 * '103' is 羽毛球教练 with 单打 and 步伐.
 */
export const coaches = table<Application<Coach>>(() => [passed('1003', {
  ...hall,
  cover: face('35'),
  name: '陈教练',
  sex: '2',
  age: '1990-01-12',
  height: '168',
  weight: '55',
  tel: '13800000003',
  type: '1',
  label: ['101', '103'],
  teaching_years: '2019-03-01',
  qualifications: [cover('shuttlecock')],
  details_written_words: '国家二级运动员，羽毛球教练八年。',
  price: '60',
  week_time: '2,4,6',
  day_start_time: '18:00',
  day_end_time: '21:30',
}), passed('1010', {
  ...teacher,
  cover: face('63'),
  name: '苏苏',
  sex: '2',
  age: '1995-10-08',
  height: '168',
  weight: '52',
  tel: '13800000010',
  type: '3',
  label: ['301', '302'],
  teaching_years: '2021-05-01',
  price: '80',
}), passed('1009', {
  ...teacher,
  cover: face('62'),
  name: '大鹏',
  sex: '1',
  age: '1993-06-11',
  height: '185',
  weight: '82',
  tel: '13800000009',
  type: '4',
  label: ['401', '403'],
  teaching_years: '2022-09-01',
  price: '70',
})])

export const venues = table<Application<Venue>>(() => [passed('1007', {
  ...hall,
  cover: cover('badminton-hall'),
  name: '老王羽毛球馆',
  type: '1',
  tel: '13800000007',
  rotation_display_img_arr: ['sports-hall-entrance', 'badminton-hall', 'coffee-after-training'].map(cover),
  rotation_display_video_arr: [],
  business_hours: '周一,周二,周三,周四,周五,周六,周日+09:00-22:00',
})])

/**
 * Seeds spread this first, so whatever they name after it wins: 1009 and 1005 replace area,
 * address and position, the others stay at `hall`.
 */
const shop = { identity: '1', province: '浙江省', city: '杭州市', area: '滨江区', address: '江南大道', lat: hall.lat, lng: hall.lng, content: '', type: '', background_image: [], background_video: [] }

export const merchants = table<Application<Merchant>>(() => [
  passed('1010', { ...shop, name: '苏苏', picture: face('63'), introduction: '山里的瑜伽和咖啡，也上门做运动后的放松。', room_id: '205', license: [cover('tea-field')], qualification: ['fishing-at-dawn', 'yoga-window', 'gym-weights'].map(cover) }),
  passed('1007', { ...shop, name: '老王', picture: face('46'), introduction: '球馆前台就能买到线、手胶和咖啡。', room_id: '203', license: [cover('old-town')], qualification: ['badminton-hall', 'coffee-after-training'].map(cover) }),
  passed('1009', { ...shop, name: '西溪桨板俱乐部', picture: cover('kayak'), introduction: '板、桨和救生衣都有，会游泳就能来。', room_id: '209', area: '西湖区', address: '天目山路518号', lat: '30.2700', lng: '120.0640', license: [cover('old-town')], qualification: ['kayak', 'lakeside-cycling'].map(cover) }),
  passed('1005', { ...shop, name: '岩点攀岩馆', picture: cover('climbing-wall'), introduction: '二十条新线，每周换一面墙，有人带第一次。', room_id: '210', area: '西湖区', address: '黄龙路1号', lat: '30.2683', lng: '120.1330', license: [cover('old-town')], qualification: ['climbing-wall', 'gym-weights'].map(cover) }),
])

/**
 * Undefined for somebody who has never applied. The first match is enough, as `apply` reuses a row
 * that exists.
 */
export const applicationOf = <T>(rows: Application<T>[], user_id: string) => rows.find(row => row.user_id === user_id)

/** What the person is listed with, if at all. */
export const merchantOf = (user_id: string) => applicationOf(merchants, user_id)?.passed

/** `decided` hears of every new state. */
export function apply<T>(rows: Application<T>[], subject: 'coach' | 'venue' | 'merchant', user_id: string, sent: T, decided: (application: Application<T>) => void = () => {}) {
  // `push` gives the new length, so one less is the index of the new row: with three coaches it
  // returns 4 and the row is `rows[3]`. An existing row is reused, which keeps its `passed`.
  const row = applicationOf(rows, user_id) ?? rows[rows.push({ user_id, sent, state: '0', reason: '' }) - 1]!
  // Writes into the stored row itself, so `decided` gets the live row with all its fields, not
  // just the changed ones.
  const change = (values: Partial<Application<T>>) => decided(Object.assign(row, values))
  // For somebody who applies again this replaces the old form and clears the old reason. `passed`
  // is left alone.
  change({ sent, state: '0', reason: '' })
  // A reason means refusal, an empty one acceptance. What passes is the form that this request was
  // made for, held by the closure, not whatever `row.sent` has become since.
  askApproval({ user_id, subject, decide: reason => change(reason ? { state: '2', reason } : { state: '1', passed: sent }) })
}

/**
 * Ids follow the order of the names: `kinds(101, …)` with four names gives 101 to 104. A name put
 * in between would shift the later ids, and stored applications would then mean something else.
 */
const kinds = (first: number, ...names: string[]) => names.map((name, index) => ({ id: first + index, name }))

export const coachOptions: CoachOptions = {
  type_list: [
    { id: 1, name: '羽毛球教练', child: kinds(101, '单打', '双打', '步伐', '青少年') },
    { id: 2, name: '游泳教练', child: kinds(201, '自由泳', '蛙泳', '零基础') },
    { id: 3, name: '瑜伽教练', child: kinds(301, '哈他', '流瑜伽', '孕产') },
    { id: 4, name: '健身教练', child: kinds(401, '增肌', '减脂', '体态') },
  ],
}

export const venueOptions: VenueOptions = {
  type_list: { list: kinds(1, '羽毛球馆', '篮球馆', '游泳馆', '健身房', '瑜伽馆', '攀岩馆', '网球场', '足球场') },
  business_hours: { week: ['周一', '周二', '周三', '周四', '周五', '周六', '周日'], time: '全天' },
}
