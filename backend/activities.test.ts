/*
 * Takes activities through their life by way of the backend's routes: publishing, signing up,
 * paying, accepting or refusing, starting, ending, commenting and sending works. Three people sign
 * in before each test, and `publish` puts up an activity of the first one, whose fields a test may
 * replace. The tests check the replies, but also look directly into the ledger and the
 * `applications` array, which the routes change as well. Sign-ups come back newest first, so their
 * order decides which one a test accepts or refuses.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { applicationState } from '../contract'
import { useBackend } from './testClient'
import { applications } from './world/activities/applications'
import { stamp } from './world/clock'
import { balanceOf } from './world/money/ledger'

const { call, get, pay, signIn, connect } = useBackend()

type Login = Awaited<ReturnType<typeof signIn>>

let lin: Login, jie: Login, coach: Login
// Person n signs in as user 1000 + n: what `jie` pays is taken from the balance of '1002'.
beforeEach(async () => {
  [lin, jie, coach] = await Promise.all([signIn(1), signIn(2), signIn(3)])
})

// Runs even when an expectation has failed, so that a faked date does not reach the next test.
afterEach(() => vi.useRealTimers())

/** Something that 小林 organises. */
async function publish({ label = '1', ...more }: Record<string, string> = {}) {
  // `more` is spread last, so a test can replace each default except the label, which is taken out
  // of it because the search below needs it too. Unless told otherwise, an activity costs 25.00
  // and has two places.
  const { code, msg } = await call('/circle/release', { code: '1', label, room_id: '201', title: '夜场双打', content: '来就打', cover: 'a.png,b.mp4', frequency: '4', number: '2', sex: '0', payment_method: '4', money: '25', SignUrl: '', ...more }, lin)
  expect([code, msg]).toEqual([200, '发布成功'])
  // The reply to a release is only checked for its code and message, so the id is looked up by
  // title. Tests that publish the same title twice rely on the newest one being listed first.
  const { list: [{ id }] } = await get(lin, '/circle/circle-card-mode', { search: '1', activeTab: label, keyword: '夜场双打', page: '1', num: '1' })
  return id as string
}
const detailsFor = (login: Login | undefined, id: string) => get(login, '/lug-activity/details', { id })
/**
 * Asked as the organiser, who sees sign-ups that guests do not, and returned newest first: after
 * two sign-ups, `[second, first]` takes them apart.
 */
const applicants = async (id: string) => (await get(lin, '/lug-activity/application-more', { id, code: '1' })).user_list as { id: string, name: string, selected: string }[]
const signUp = async (login: Login, id: string) => (await call('/lug-activity/application', { id, invisible: '0' }, login)).msg
/**
 * Works only for activities of `lin`, since nobody but the organiser can decide on a sign-up.
 */
const accept = async (application: string) => (await call('/lug-activity/agree-or-refuse', { id: application, code: '4' }, lin)).msg

it('people pay once, are accepted into the group of the activity, or get everything back', async () => {
  const id = await publish()
  // Connected before anything happens, so that the frame sent on acceptance is among those
  // collected.
  const phone = await connect(jie)
  // The ledger counts in cents while the routes speak of yuan: '25.00' there is 2500 here. The
  // changes below are always measured against this starting point.
  const before = ['1001', '1002', '1003'].map(person => balanceOf(person, 'money'))
  const change = () => ['1001', '1002', '1003'].map((person, index) => balanceOf(person, 'money') - before[index]!)

  expect(await get(jie, '/lug-activity/get-event-registration-price', { id })).toMatchObject({ money: '25.00', activity_money: '25.00' })
  // An activity with a price cannot be joined by the free route; the sign-up has to come with the
  // payment.
  expect((await call('/lug-activity/application', { id, invisible: '0' }, jie)).msg).toBe('请先支付报名费用')
  // The amount sent must equal the current price, so 24 for an activity of 25.00 is refused and
  // nothing is taken.
  expect((await pay(jie, '6', id, '24')).msg).toBe('价格已变动，请重新下单')
  // The answer was lost: whoever tries again pays nothing.
  expect([(await pay(jie, '6', id, '25.00')).code, (await pay(jie, '6', id, '25.00')).msg]).toEqual([200, '您已报名，请勿重复报名'])
  expect((await pay(coach, '6', id, '25.00')).code).toBe(200)
  // Both have paid, but the organiser has nothing yet: the money is held while the sign-ups are
  // open.
  expect(change()).toEqual([0, -2500, -2500])
  expect(await detailsFor(jie, id)).toMatchObject({ registration_status: '1', remaining_quota: '1', participants_num: 2, group_id: '0' })

  // The coach signed up after 阿杰, so the coach's sign-up is the first row and 阿杰's the second.
  const [second, first] = await applicants(id)
  const decide = (login: Login, application: string, code: string, content = '') => call('/lug-activity/agree-or-refuse', { id: application, active_id: id, code, content }, login)
  // To somebody who is not the organiser the sign-up does not even seem to exist, so applicants
  // cannot accept themselves.
  expect((await decide(jie, first!.id, '4')).msg).toBe('该报名不存在')
  // The calls run from left to right. A refusal ('3') without a reason fails with 2001 and must
  // leave the sign-up open, or the same refusal with a reason could not succeed after it.
  expect([(await decide(lin, first!.id, '4')).code, (await decide(lin, second!.id, '3')).code, (await decide(lin, second!.id, '3', '人满了')).code]).toEqual([200, 2001, 200])
  expect((await decide(lin, second!.id, '4')).msg).toBe('该报名已处理')
  // The refusal alone gave the coach the 2500 back; 阿杰's payment stays held after the acceptance.
  expect(change()).toEqual([0, -2500, 0])

  const { registration_status, group_id, room_id, selected } = await detailsFor(jie, id)
  expect([registration_status, room_id, selected[0].name]).toEqual(['2', '0', '阿杰'])
  expect(phone.frames).toContainEqual(expect.objectContaining({ type: 'add_in_group', group_id, name: '夜场双打' }))
  // Guests see who comes, but not who was turned away.
  expect((await get(undefined, '/lug-activity/application-more', { id, code: '1' })).user_list).toHaveLength(1)

  // Code '3' takes the activity down before it has begun, so even the accepted guest is paid back
  // and everybody is where they started.
  await call('/circle/release', { code: '3', id, label: '1' }, lin)
  expect(change()).toEqual([0, 0, 0])
})

it('a bonus is paid once, with the acceptance, and only to those who were promised one', async () => {
  // This one was there from the start and belongs to `jie`, so the roles are swapped: `jie`
  // decides and `lin` applies.
  const { list: [{ id }] } = await get(jie, '/circle/circle-card-mode', { search: '1', activeTab: '1', keyword: '晨跑兔子', page: '1', num: '1' })
  expect((await call('/lug-activity/application', { id, invisible: '0' }, lin)).code).toBe(200)
  const [{ id: application, bonus }] = (await get(jie, '/lug-activity/application-more', { id, code: '1' })).user_list
  // The ordinary way to accept is closed while a bonus is owed; acceptance has to come with the
  // payment of purpose '9'.
  expect([bonus, (await call('/lug-activity/agree-or-refuse', { id: application, active_id: id, code: '4' }, jie)).msg]).toEqual(['20.00', '请先支付活动奖金'])
  const before = balanceOf('1002', 'money')
  // Paying and accepting are one step: the extra fields name the activity and, as a list, the
  // sign-ups the bonus is for.
  const accept = (money: string) => pay(jie, '9', id, money, { '[active_id]': id, '[id][0]': application })
  // A wrong amount must not settle the sign-up, and a repeated payment finds it already settled.
  // Of three attempts, one costs money: 2000 cents in the next check.
  expect([(await accept('0')).code, (await accept('20')).code, (await accept('20')).msg]).toEqual([2001, 200, '该报名已处理'])
  expect([before - balanceOf('1002', 'money'), (await detailsFor(lin, id)).registration_status]).toEqual([2000, '2'])

  await call('/lug-activity/application', { id, invisible: '0' }, coach)
  // New sign-ups are put at the front of the array, so the first entry is the coach's.
  const [late] = applications
  // Shrinks the stored activity to a single place, which `lin` already holds. The bonus payment
  // must then be refused because of the places, although its amount is right.
  late!.activity.number = '1'
  expect((await pay(jie, '9', id, '20', { '[active_id]': id, '[id][0]': late!.id })).msg).toBe('活动人数已满')
})

it('places belong to those who were accepted, also while they ask to leave and afterwards', async () => {
  // One day ahead in milliseconds, so that sign-up is still open while the test runs.
  const start_time = stamp(Date.now() + 86_400_000)
  const id = await publish({ label: '3', number: '1', money: '0', frequency: '0', start_time, end_time: start_time, deadline: '0' })
  // What is sent today is read tomorrow.
  expect((await detailsFor(jie, id)).details.time).toMatch(/^\d+月\d+日 周. \d+:\d\d$/)
  // There is one place, yet both may apply: a place is taken by acceptance, not by a sign-up.
  expect([await signUp(jie, id), await signUp(coach, id)]).toEqual(['报名成功', '报名成功'])
  const [second, first] = await applicants(id)
  expect([await accept(first!.id), await accept(second!.id)]).toEqual(['已同意', '活动人数已满'])

  // The organiser's steps concern the whole activity and leave `id` empty; a guest's steps fill it
  // with their own sign-up through `more`.
  const step = async (login: Login, code: string, more: Record<string, string> = {}) => (await call('/home/lug-activity-operate', { code, active_id: id, id: '', ...more }, login)).code
  const late = await signIn(4)
  // Asking to leave does not free the place, so a newcomer is still turned away.
  expect([await step(jie, '9', { id: first!.id, responsible_party: '0', content: '有事' }), await signUp(late, id)]).toEqual([200, '报名人数已满'])
  await step(jie, '9_1', { id: first!.id })
  // Begun with '6' and ended with '7', an activity with a fixed date stays full, because there is
  // no next time to sign up for.
  expect([await step(lin, '6'), await step(lin, '7'), await signUp(late, id)]).toEqual([200, 200, '报名人数已满'])
})

it('places belong to a date: those of today take none of tomorrow\'s', async () => {
  const tomorrow = Date.now() + 86_400_000
  // Fakes only `Date`; real timers keep running, so awaited calls are not stuck. The day used is
  // tomorrow, which keeps the faked time ahead of the real one.
  const at = (hour: number) => vi.useFakeTimers({ toFake: ['Date'], now: new Date(tomorrow).setHours(hour, 0) })
  at(12)
  // Repeats daily at 19:00 with two places. With deadline '3', who signs up at 12:00 comes the
  // same day, and who signs up at 17:00 comes the day after.
  const id = await publish({ money: '0', frequency: '1', cycle: '1', start_time: '19:00', end_time: '21:00', deadline: '3' })
  await signUp(jie, id)
  expect(await accept((await applicants(id))[0]!.id)).toBe('已同意')
  at(17)
  const others = await Promise.all([3, 4, 5].map(signIn))
  // One after the other and not in parallel, because the order of the sign-ups decides who is
  // accepted below.
  for (const other of others)
    expect(await signUp(other, id)).toBe('报名成功')
  // The fourth and oldest row is 阿杰's for the earlier date and is left out.
  const [third, second, first] = await applicants(id)
  // Two are accepted although 阿杰 already has a place, since that one belongs to the earlier date.
  // The third is too many, and then nobody new can sign up either.
  expect([await accept(first!.id), await accept(second!.id), await accept(third!.id), await signUp(await signIn(6), id)]).toEqual(['已同意', '已同意', '活动人数已满', '报名人数已满'])

  await call('/home/lug-activity-operate', { code: '6', active_id: id, id: '' }, lin)
  const { applied, agreed, started } = applicationState
  // Newest first: the one left over, the two accepted for the next day, then 阿杰. Starting the
  // activity moves only the accepted sign-up of the current date.
  expect(applications.filter(({ activity }) => activity.id === id).map(({ state }) => state)).toEqual([applied, agreed, agreed, started])
})

it('a lesson without a date is free for the next one once it was held', async () => {
  // Keeps the default frequency '4' and sends no times, so there is no date that could pass.
  const id = await publish({ label: '3', number: '1', money: '0' })
  await signUp(jie, id)
  await accept((await applicants(id))[0]!.id)
  const step = (code: string) => call('/home/lug-activity-operate', { code, active_id: id, id: '' }, lin)
  await step('6')
  // Begun but not yet ended: the place is still taken.
  expect(await signUp(coach, id)).toBe('报名人数已满')
  await step('7')
  // After '7' the same place can be given again, and `selected` names the coach alone, no longer
  // 阿杰.
  expect([await signUp(coach, id), await accept((await applicants(id))[0]!.id), (await detailsFor(lin, id)).selected]).toMatchObject(['报名成功', '已同意', [{ name: '陈教练' }]])
})

it('a payment that was broken off leaves one unpaid sign-up, which takes no place', async () => {
  const id = await publish({ number: '1' })
  // With `pay_code` '1' the payment is begun but not completed, which leaves a sign-up waiting for
  // its money.
  const begin = () => call('/pay/payment', { 'purpose': '6', 's_id': id, 'WIDtotal_amount': '25.00', 'pay_code': '1', 'app': '1', 'beiz[application_id]': '' }, jie)
  // Begun twice on purpose: the second attempt must take up the waiting sign-up instead of adding
  // another. Only the first reply is kept.
  const [first] = [await begin(), await begin()]
  // Unpaid is status '0': it counts neither as a participant nor against the only place.
  expect(await detailsFor(jie, id)).toMatchObject({ registration_status: '0', remaining_quota: '1', participants_num: 0 })
  const begun = applications.filter(({ state, user_id }) => state === '0' && user_id === '1002')
  // Later it is paid for by its own number, which is nobody else's.
  const [{ id: number } = { id: '' }] = begun
  // The number of a waiting sign-up is bound to its owner, so another payer is told that it does
  // not exist.
  expect([begun.length, (await pay(coach, '6', id, '25.00', { '[id]': number })).msg]).toEqual([1, '该报名不存在'])
  expect([first.code, (await pay(jie, '6', id, '25.00', { '[id]': number })).code]).toEqual([200, 200])
  // Paying completes the waiting sign-up under its old number; no new one is made.
  expect((await detailsFor(jie, id)).registration_id).toBe(number)
})

it('what people say of an activity is no evaluation of their sign-up', async () => {
  const id = await publish({ money: '0' })
  await call('/lug-activity/application', { id, invisible: '0' }, jie)
  // The same route also takes evaluations. With `id` empty and only `active_id` filled, the words
  // belong to the activity and not to a sign-up.
  const say = (content: string) => call('/lug-activity/lug-activity-evaluate', { id: '', code: '8', score: '0', content, active_id: id, label_code: '1' }, jie)
  // A blank comment is refused, which is why the count below is 1 after two calls.
  expect([(await say(' ')).code, (await say('几点集合？')).code]).toEqual([2001, 200])
  expect(await get(undefined, '/lug-activity/details-comment-list', { lug_activity_id: id, label_code: '1', page: '1', num: '10' })).toMatchObject({ comment_num: 1, count: 1, list: [{ name: '阿杰', content: '几点集合？' }] })
  // Had the comment been taken for an evaluation, the status would have moved on from '1'.
  expect((await detailsFor(jie, id)).registration_status).toBe('1')
})

// Each row gives a name for the test, the fields to publish with, the number of the person who
// asks, and the refusal they get.
it.each([
  ['its organiser', {}, 1, '不能报名自己发布的活动'],
  ['whom it is not for', { sex: '2' }, 2, '本次活动仅限女士参加'],
  ['who comes too late', { frequency: '0', start_time: '2020-01-01 10:00', end_time: '2020-01-01 12:00', deadline: '0' }, 2, '报名已截止'],
])('refuses %s', async (_, more, person, words) => {
  const id = await publish(more)
  // Refused already when asking for the price, before any money is involved. `call` is used
  // because `get` hands back the data without code and message.
  expect(await call(`/lug-activity/get-event-registration-price?id=${id}`, undefined, await signIn(person))).toMatchObject({ code: 2001, msg: words })
})

it('online, a lesson is taken and a contest gets works', async () => {
  const online = async (label: string) => {
    const id = await publish({ label, channel: '1' })
    // A contest refuses the sign-up and offers a list of works; a lesson is the other way round.
    return [(await call(`/lug-activity/get-event-registration-price?id=${id}`, undefined, jie)).code, !!(await detailsFor(jie, id)).works_list]
  }
  expect([await online('1'), await online('3')]).toEqual([[2001, true], [200, false]])

  // The two activities above share their title, so the contest is picked out by its label.
  const own = async () => (await get(lin, '/home/lug-activity-recruit', { code: '0', search: '夜场双打', page: '1', num: '10' })).list.find(({ label_code }: { label_code: string }) => label_code === '1')
  const { id, code } = await own()
  const send = () => call('/lug-activity/upload-compete-works', { id, submit: '1', image_list: 'a.png', video_list: '' }, jie)
  // An online contest stands at '6', begun, as soon as it is published. Sending works counts as
  // signing up, hence `reg_num` '1' when the row is read again.
  expect([code, (await send()).code, (await own()).reg_num]).toEqual(['6', 200, '1'])
  expect((await call('/home/lug-activity-operate', { code: '7', active_id: id, id: '' }, lin)).code).toBe(200)
  // The end is checked before the duplicate: the second attempt hears that the contest is over,
  // not that works were already sent.
  expect([(await own()).code, (await send()).msg]).toEqual(['7', '比赛已结束'])
})

it('works are sent, liked and given gifts', async () => {
  const { list: [{ id }] } = await get(jie, '/circle/circle-card-mode', { search: '1', activeTab: '1', keyword: '手机摄影赛', page: '1', num: '1' })
  const send = (image_list: string, video_list = '') => call('/lug-activity/upload-compete-works', { id, submit: '1', image_list, video_list }, lin)
  // The faulty attempts come first, because once works are accepted every further attempt is a
  // duplicate. Ten pictures are too many; two pictures and a film pass.
  expect([(await send('')).msg, (await send('a.png,'.repeat(10))).code, (await send('a.png,b.png', 'c.mp4')).code, (await send('a.png,b.png', 'c.mp4')).msg]).toEqual(['请上传图片或视频', 2001, 200, '作品已上传，请勿重复提交'])
  const work = async (login?: Login) => (await detailsFor(login, id)).works_list[0]
  // While a count is zero, a word stands in its place. Files come as pictures ('1') before films
  // ('2'), whichever list they were sent in.
  expect(await work()).toMatchObject({ name: '小林', is_like: '0', like_num: '喜欢', comment_num: '评论', file: [{ code: '1' }, { code: '1' }, { code: '2' }] })
  const { id: sid } = await work()
  await call('/lug-activity/compete-works-like', { id: sid }, jie)
  await call('/circle/idea-comments', { id: sid, content: '好看', label: '-1' }, jie)
  await call('/live-chat/giving-gifts', { id: '1', num: '2', receiver_id: '1001', status: '8', source: '5', source_id: sid }, jie)
  // Read as 阿杰, since `is_like` depends on who looks. The gift counts by its quantity: one call
  // with `num` '2' gives 2.
  expect(await work(jie)).toMatchObject({ is_like: '1', like_num: 1, comment_num: 1, gift_num: 2 })
})
