/*
 * Checks the work of coaches, their agents and venues: lessons and their pay, invitations to a
 * team, equipment, teaching hours and courses. The tests act through requests under several logins
 * and compare messages, lists and balances before and after. Two of them reach into the world
 * directly, to read a balance in the ledger and to change what a coach was approved for. Many
 * steps try something forbidden first and then show that it left no trace.
 */
import { expect, it } from 'vitest'
import { useBackend } from './testClient'
import { balanceOf } from './world/money/ledger'
import { applicationOf, coaches } from './world/providers/applications'

const { call, dev, signIn } = useBackend()

type Login = Awaited<ReturnType<typeof signIn>>
const get = async (path: string, login: Login) => (await call(path, undefined, login)).data
const send = async (path: string, fields: Record<string, string>, login: Login) => (await call(path, fields, login)).msg
/**
 * Whole cents, because floating point would spoil the comparison: 1.15 * 100 gives
 * 114.99999999999999, which rounds to 115.
 */
const cents = async (login: Login) => Math.round(Number((await get('/home/user-balance', login)).currency) * 100)

it('pays a lesson out once its coach has ended it, and back what nobody taught', async () => {
  const [lin, chen, han] = [await signIn(1), await signIn(3), await signIn(13)]
  const students = async (code: string) => (await get(`/coach-home/student-list?code=${code}&page=1&num=10`, chen)).list
  const [lesson, missed] = await students('1')
  // The second lesson stands at -1: it was missed, and takes the other path below.
  expect([lesson.user_name, lesson.order_confirm, missed.user_name, missed.order_confirm]).toEqual(['佳佳', '0', '安安', '-1'])
  // Read before anything is confirmed, so that the refund at the end can be measured against it.
  const paid = balanceOf('1004', 'outside')
  const before = [await cents(chen), await cents(han)]

  // For somebody who is not the coach the order does not seem to exist.
  expect(await send('/coach-home/confirm-order-start', { order_id: lesson.id }, lin)).toBe('订单不存在')
  // A lesson can't be ended before it has been started, which is why the loop below keeps to this
  // order.
  expect(await send('/coach-home/confirm-order', { order_id: lesson.id }, chen)).toBe('订单状态已变化，请刷新后查看')
  for (const step of ['confirm-order-start', 'confirm-order'])
    expect(await send(`/coach-home/${step}`, { order_id: lesson.id }, chen)).toBe('操作成功！')
  // Ending it twice is refused, so the money is paid out once.
  expect(await send('/coach-home/confirm-order', { order_id: lesson.id }, chen)).toBe('订单状态已变化，请刷新后查看')
  // The lesson cost 120.00: nine tenths, 10800 cents, go to the coach and 1200 to the agent.
  expect([await cents(chen), await cents(han)]).toEqual([before[0]! + 10800, before[1]! + 1200])
  expect((await get('/agent-home/team-coach-order-list?user_id=1003&page=1&num=10', han)).list[0]).toMatchObject({ payment: '120.00', estimate_money: '12.00', actual_money: '12.00', state: '1' })

  // A missed lesson is closed without being started, and that sends the money back.
  expect(await send('/coach-home/confirm-order', { order_id: missed.id }, chen)).toBe('操作成功！')
  expect(await students('1')).toEqual([])
  const shares = (await get('/agent-home/team-coach-order-list?user_id=1003&page=1&num=10', han)).list
  // Found by its price, so its place in the list doesn't matter. The agent's share has dropped to
  // nothing.
  expect(shares.find(({ payment }: { payment: string }) => payment === '60.00')).toMatchObject({ estimate_money: '0.00', state: '0' })
  // She had paid in another app.
  expect(balanceOf('1004', 'outside')).toBe(paid + 6000)
  // The same sums as after the first lesson: the refund has given nothing to the coach or the
  // agent.
  expect([await cents(chen), await cents(han)]).toEqual([before[0]! + 10800, before[1]! + 1200])
})

it('lets only the invited coach answer an invitation', async () => {
  const [han, peng, chen] = [await signIn(13), await signIn(9), await signIn(3)]
  // Type 1 accepts and type 2 declines. The invitation's id is fixed at 3, which the list of the
  // invited coach confirms below.
  const answer = (login: Login, type = '1') => send('/coach-home/team-invite-operate', { invite_id: '3', type }, login)
  expect(await send('/agent-home/team-add-coach', { coach_id: '1009' }, chen)).toBe('请先完成教练经纪人认证')
  expect(await send('/agent-home/team-add-coach', { coach_id: '1009' }, han)).toBe('邀请已发送，等待教练同意')
  expect(await get('/coach-home/my-team', peng)).toMatchObject([{ id: '3', name: '韩队', state: '0' }])
  // Neither the agent who sent the invitation nor another coach can answer it.
  for (const other of [han, chen])
    expect(await answer(other)).toBe('该邀请已失效')
  expect(await answer(peng)).toBe('操作成功！')
  expect(await get('/coach-home/my-team', peng)).toMatchObject([{ state: '' }])
  // An answer is final: once accepted, the invitation can't be declined.
  expect(await answer(peng, '2')).toBe('该邀请已失效')
  const found = async (filter: string) => (await get(`/agent-home/my-team?page=1&num=10&${filter}`, han)).list.map(({ name }: { name: string }) => name)
  // Each of the three filters has to single out exactly one coach.
  expect([await found('time=2022-09'), await found('type=3'), await found('search=陈&sex=2')]).toEqual([['大鹏'], ['苏苏'], ['陈教练']])
})

it('lets people book what a venue sets, and keeps what is booked', async () => {
  const [wang, lin] = [await signIn(7), await signIn(1)]
  // Two pieces at a price of 20, for the periods that start at 14 and 20 o'clock.
  const item = { 'code': '1', 'device_information[0][id]': '', 'device_information[0][name]': '台球桌', 'device_information[0][path]': 'a.png', 'device_information[0][details]': '新台', 'device_information[0][money]': '20', 'device_information[0][quantity]': '2', 'device_information[0][working_period][0]': '14', 'device_information[0][working_period][1]': '20' }
  expect(await send('/home/equipment-operate', item, lin)).toBe('请先完成场馆入驻')
  expect(await send('/home/equipment-operate', { ...item, 'device_information[0][money]': '0' }, wang)).toBe('请完善设备信息')
  const { data: id } = await call('/home/equipment-operate', item, wang)
  // Tomorrow, in local time. The Swedish locale writes dates as year, month and day with hyphens,
  // the form the request takes.
  const day = new Date(Date.now() + 86_400_000).toLocaleDateString('sv')
  const { reservable_list } = await get(`/venue/equipment-time-slot-list?user_id=1007&id=${id}&time=${day}`, lin)
  // The slot costs 40, twice the price that was set, and both pieces are still free.
  expect(reservable_list).toMatchObject([{ start_time: '14:00', money: '40', surplus: '2' }, { start_time: '20:00' }])

  // One of the two is still booked, so neither is deleted: the list keeps all three, the two from
  // before and the new one.
  expect(await send('/home/equipment-operate', { 'code': '3', 'id[0]': '1', 'id[1]': id }, wang)).toBe('羽毛球场还有未完成的预约，暂时不能删除')
  expect((await get('/home/equipment-list', wang)).list).toHaveLength(3)
  expect(await send('/home/equipment-operate', { 'code': '3', 'id[0]': id }, wang)).toBe('操作成功！')
  expect((await get('/home/equipment-list', wang)).list).toHaveLength(2)
})

it('new teaching hours count at once, also while other changes of the coach are looked at', async () => {
  const [chen, lin] = [await signIn(3), await signIn(1)]
  // Asks for tomorrow, which is a teaching day whatever the weekday, as the hours are set for all
  // seven.
  const hours = async () => (await get(`/coach/reservable-time-slot-list?user_id=1003&time=${new Date(Date.now() + 86_400_000).toLocaleDateString('sv')}`, lin)).reservable_list.map(({ start_time }: { start_time: string }) => start_time)
  // The three named fields are taken out because they can't be sent back as they came; label and
  // qualifications are added again below in the form that the request needs.
  const { audit_status, label, qualifications, ...told } = await get('/home/coach-information', chen)
  // This leaves a change waiting that would have the day end at 21:00, against the hours set
  // directly below.
  await send('/home/coach-info-modify', { ...told, 'city': '', 'label': label.join(), 'qualifications[0]': 'a.png', 'day_end_time': '21:00' }, chen)
  const set = (day_end_time: string) => send('/coach-home/set-work-time', { 'data[week_time]': '1,2,3,4,5,6,7', 'data[day_start_time]': '07:00', 'data[day_end_time]': day_end_time }, chen)
  // A day that ends when it starts is refused.
  expect(await set('07:00')).toBe('请选择正确的教学时间')
  expect(await set('08:00')).toBe('操作成功！')
  // Lessons start every half hour, and none starts at 08:00, when the day ends.
  expect(await hours()).toEqual(['07:00', '07:30'])
  expect(await dev('decide', { user_id: '1003' })).toEqual({ decided: 1 })
  // Approving the older change must not bring its 21:00 back over the hours set since.
  expect(await hours()).toEqual(['07:00', '07:30'])
})

it('stores all courses of a coach, or none', async () => {
  const chen = await signIn(3)
  // Builds the fields of one course, so course('insert_data', '101') gives
  // 'insert_data[0][label_id]' with the value '101', and so on. Entries in more are added or
  // replace the defaults.
  const course = (list: string, label_id: string, more: object = {}) => Object.fromEntries(Object.entries({ label_id, name: '步伐', content: '米字步', img: '', price: '', ...more }).map(([name, value]) => [`${list}[0][${name}]`, value]))
  const labels = async () => (await get('/coach-home/course-list', chen)).course.map(({ label_id }: { label_id: string }) => label_id)
  expect(await send('/coach-home/course-operate', { ...course('insert_data', '101'), ...course('update_data', '103', { id: '1' }) }, chen)).toBe('操作成功！')
  expect(await labels()).toEqual(['103', '101'])
  // The deletion alone would be fine, but it comes with a label that is already taken. The
  // unchanged list below shows that it was not carried out either.
  expect(await send('/coach-home/course-operate', { ...course('insert_data', '101'), 'delete_data[0][id]': '1' }, chen)).toBe('该擅长标签已存在，请重新选择！')
  expect(await labels()).toEqual(['103', '101'])
  expect(await send('/coach-home/course-operate', { 'delete_data[0][id]': '1' }, chen)).toBe('操作成功！')
  expect(await labels()).toEqual(['101'])
  // She no longer teaches that, which must not keep her from telling of what she does.
  applicationOf(coaches, '1003')!.passed!.label = ['103']
  // Course 101 is no longer among the approved labels, yet it doesn't block this one, because 103
  // is approved.
  expect(await send('/coach-home/course-operate', course('insert_data', '103'), chen)).toBe('操作成功！')
  // Label 102 is not approved, so a new course for it is refused.
  expect(await send('/coach-home/course-operate', course('insert_data', '102'), chen)).toBe('请完善擅长信息')
})
