/*
 * Checks that the form, the requests built from it and the back end's way of storing them agree
 * with each other. A partial record is filled up to whole content, turned into a request, stored
 * as the local back end would, read into a form again and sent once more; both stored states must
 * then yield the same form. `whatIsMissing` is the gate along that path and has a table of its
 * own, where each row names the message expected for one content. The fixtures are shared by the
 * tests, which spread them into new objects instead of changing them.
 */
import type { ContentKind, ReleaseRequest } from '@contract'
import type { ReleaseContent, ReleaseIdeaParams, ReleaseTasks } from './record'
import type { UploadListItem } from '@/components/media/uploads'
import { afterEach, expect, it, vi } from 'vitest'
import { newContent } from '../../../backend/world/content/content'
import { contents, titleOf } from '../../../backend/world/content/contents'
import { formOf, loveFormOf, readForm } from '../../../backend/world/content/form'
import { whatIsMissing } from './kinds'
import { emptyRecord, newRecord, noTasks } from './record'
import { itemRequest, loveCardRequest } from './request'
import { readItem, readLoveCard } from './stored'

/**
 * An upload that has arrived: it has its `url`, which is what the requests are built from.
 */
const file = (url: string): UploadListItem => ({ url, path: `blob:${url}`, id: '', online: 0, progress: 100 })
const target = { room_id: '201', SignUrl: 'content=&uid=1' }
const tasks = [{ id: 'custom_0', txt: '拍一张合影', gold_coins: '0.07', upper_limit: '3' }]
const written = { title: '周三夜场', content: '八点开打', type_str: '#双打#夜场', image_list: [file('Im/a.png')], video_list: [file('Im/b.MP4')] }
const event = { ...written, number: '16', sex: '2', payment_method: '4', money: '38', money_code: '1', deadline: '6' }

/** One finished item of every kind, and of events one for every timing. */
const items: Record<string, [label: string, fields: Partial<ReleaseIdeaParams>, tasks?: Partial<ReleaseTasks>]> = {
  'activity, once': ['1', { ...event, channel: '2', address: '3 号场', city: '杭州市', lat: '30.1', lng: '120.2', frequency: '0', times: ['2027-01-06 20:00', '2027-01-06 22:00'], scheduledRelease: '2027-01-02 08:00' }],
  'activity that its organiser pays': ['1', { ...event, channel: '1', payment_method: '2', money: '0', frequency: '4' }],
  'group buy, free': ['2', { ...written, payment_method: '4', money: '0' }],
  'class, weekly': ['3', { ...event, channel: '1', frequency: '1', cycle: '2', activity_day: ['1', '5'], start_time: '19:00', end_time: '20:00' }],
  'class, hours after enough people': ['3', { ...event, channel: '1', frequency: '3', hours: '12' }],
  'knowledge with a sound': ['4', { ...written, video_list: [], content: '', audio_file: [file('Im/c.mp3')], money: '0' }],
  'order that its poster gives': ['5', { ...written, registration_deadline: '0', money: '80', payment_method: '1' }],
  'order that its poster takes': ['5', { ...written, registration_deadline: '2027-02-01', money: '80', payment_method: '2' }],
  'share': ['6', written],
  'goods': ['7', { ...written, free_shipping: '1', return_without_reason: '2', expected_shipment: '1', specifications: [{ title: 'S码', money: '36', num: '6', color: '' }], money: '36', num: '6' }],
  'consultation': ['9', { ...written, money: '5', consultingServicePay: '1' }],
  'partner': ['10', written],
  'talk': ['11', written],
  'video': ['12', written],
  'model card': ['13', { ...written, title: '', content: '', sex: '2', introduction: '可外拍', height: '172', weight: '52', three_dimensional: '84/60/88', shoe_size: '38', tel: '13800000001' }],
  'task': ['14', { ...written, title: '', content: '' }, { taskTemplate: '2', gold_task_customize: tasks }],
  'home service': ['15', { ...written, title: '', type_str: '', certificate_image_list: [file('Im/d.png')], ServicePeriodMorning: ['08:00', '12:00'], address: '滨江体育馆' }, { massage_category: tasks }],
  'information': ['99', { ...written, image_list: [], video_list: [], wechat: 'zolvan_1' }],
}

/**
 * `age` holds a date of birth, not a number of years.
 */
const card = { ...written, isType: 'iconLove', label: '8', sex: '2', occupation: '插画师', annual_salary: '3', hobby: '羽毛球', height: '165', weight: '50', age: '1996-05-20', city: '杭州市', wechat: 'jia_jia' }

/** What the server keeps of a form. */
const kept = (request: ReleaseRequest, label_id: string) => newContent({ ...readForm(request as object), id: '9', label_id: label_id as ContentKind, room_id: '201', user_id: '1001' })

/**
 * Later spreads win: the defaults of a new page first, then the given fields. `record` comes last,
 * so `more` can only change tasks. Each call makes its own blank tasks.
 */
const contentOf = (record: Partial<ReleaseIdeaParams>, more: Partial<ReleaseTasks> = {}): ReleaseContent => ({ ...noTasks(), ...more, record: { ...newRecord(), ...record } })

// Writing starts from `newRecord`, reading from `emptyRecord`. A preselected value that got lost
// on the way, such as `free_shipping` '1', therefore stays empty after reading and is not hidden
// by the same default.
it.each(Object.entries(items))('an item that is read and sent unchanged arrives unchanged: %s', (_, [label, fields, more]) => {
  const content = contentOf({ ...fields, label, isType: label }, more)
  expect(whatIsMissing(content)).toBe('')

  // The comparison starts from what the server made of the first request, not from the typed
  // record, whose form differs: tags typed as "#双打#夜场" are sent as "双打,夜场".
  const first = formOf(kept(itemRequest(content, target), label))
  const read = { ...noTasks(), ...readItem(first, emptyRecord()) }
  expect(whatIsMissing(read)).toBe('')
  const again = itemRequest(read, target)
  // `kept` gave the item an id, and a record with an id is sent as a change, code '2'. Without the
  // id a second item would be requested.
  expect(again).toMatchObject({ code: '2', id: '9' })
  expect(formOf(kept(again, label))).toEqual(first)
})

it('what the local back end begins with lacks nothing that the form asks for', () => {
  // Complete items add nothing, incomplete ones a pair of title and message. `flatMap` removes one
  // level only, hence the double brackets that keep the pair together.
  const incomplete = contents.flatMap((content) => {
    const read = content.label_id === '8' ? readLoveCard(loveFormOf(content), emptyRecord()) : readItem(formOf(content), emptyRecord())
    const missing = whatIsMissing({ ...noTasks(), ...read })
    return missing ? [[titleOf(content), missing]] : []
  })
  expect(incomplete).toEqual([])
})

it('a love card that is read and sent unchanged arrives unchanged, without the lists that came with it', () => {
  const content = contentOf(card)
  expect(whatIsMissing(content)).toBe('')
  const first = loveFormOf(kept(loveCardRequest(content, target), '8'))
  // The two lists are added to the form by hand, since they have to be there before the request
  // can be shown to leave them out.
  const read = { ...noTasks(), ...readLoveCard({ ...first, type_list: [{ id: '8', title: '恋爱' }], annual_salary_list: [] }, emptyRecord()) }
  const again = loveCardRequest(read, target)
  expect(loveFormOf(kept(again, '8'))).toEqual(first)
  expect(again).not.toHaveProperty('type_list')
  expect(again).not.toHaveProperty('annual_salary_list')
})

/**
 * `items` is typed by plain strings, so the compiler accepts a misspelt kind; it throws while the
 * table below is being built. `change` and `more` come last in order to spoil a finished item in
 * one place.
 */
function complete(kind: keyof typeof items, change: Partial<ReleaseIdeaParams> = {}, more?: Partial<ReleaseTasks>) {
  const [label, fields, tasks] = items[kind]!
  return contentOf({ ...fields, label, ...change }, { ...tasks, ...more })
}
/**
 * Adds a second task beside the one worth 0.07 × 3 = 0.21. With 9999.79 × 1 the total is exactly
 * 10000 and still allowed; 9999.80 makes it 10000.01, which is too much.
 */
const custom = (txt: string, gold_coins: string, upper_limit: string) => ({ gold_task_customize: [...tasks, { id: 'b', txt, gold_coins, upper_limit }] })
/**
 * The finished custom task stays in the content but does not count while `taskTemplate` is '1'.
 * Template '7' has a reward of 0, which matters only once its id is in `gold_task_value`.
 */
const templates = { taskTemplate: '1' as const, gold_task: [{ id: '7', txt: '打个招呼', gold_coins: '0', upper_limit: '5' }] }

// A hook, because a failing expectation would skip a reset at the end of the test and leave the
// clock fixed for those that follow.
afterEach(() => vi.useRealTimers())

// An empty message means that nothing is missing. Limits are tried just beyond their edge: ten
// tags where nine are allowed, eleven characters where ten are. The rows are built before the
// clock is set, so their helpers must not depend on the current time.
it.each<[missing: string, content: ReleaseContent]>([
  ['请选择类型', contentOf(written)],
  ['请填写标签', complete('share', { type_str: '# ' })],
  ['请正确填写标签，最多9个标签', complete('share', { type_str: '#a'.repeat(10) })],
  ['请正确填写标签，每个标签不超过10个字', complete('share', { type_str: '#12345678901' })],
  // Kinds that this version does not know are events.
  ['请选择时间', contentOf({ ...written, label: '77' })],
  ['请输入标题', complete('share', { title: '', content: '' })],
  ['请输入内容', complete('share', { content: '' })],
  ['请上传图片或视频', complete('share', { image_list: [], video_list: [] })],
  ['选择仅圈子付费会员可见后，不能再设置费用', complete('knowledge with a sound', { vip: '1', money: '5' })],
  ['请设置地点', complete('activity, once', { address: '' })],
  ['', complete('group buy, free', { address: '' })],
  ['请填写规格库存', complete('goods', { specifications: [{ title: 'S', money: '0', num: '', color: '' }] })],
  ['请先完善联系方式', complete('model card', { tel: '' })],
  ['请完善服务时段', complete('home service', { ServicePeriodMorning: [] })],
  ['请至少选择一个任务', complete('task', {}, templates)],
  ['已选中的报酬和上限都必须大于0', complete('task', {}, { ...templates, gold_task_value: ['7'] })],
  ['请完善自定义任务的内容', complete('task', {}, custom('', '1', '1'))],
  ['已选中的报酬和上限都必须大于0', complete('task', {}, custom('写欢迎词', '1', ''))],
  ['', complete('task', {}, custom('写欢迎词', '9999.79', '1'))],
  ['任务奖励总金额不能大于1万元', complete('task', {}, custom('写欢迎词', '9999.80', '1'))],
  ['请先选择具体城市', contentOf({ ...card, city: '不限' })],
  ['', contentOf({ ...card, age: '2009-01-01' })],
  ['未成年人不能发布卡片', contentOf({ ...card, age: '2009-01-02' })],
])('before anything is sent: %s', (missing, content) => {
  // Months count from 0: this is noon on 1 January 2027, local time. Somebody born on 2009-01-01
  // turns 18 that day and may publish; 2009-01-02 is one day short.
  vi.useFakeTimers({ now: new Date(2027, 0, 1, 12) })
  expect(whatIsMissing(content)).toBe(missing)
})
