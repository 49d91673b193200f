/*
 * Drives the release form through its own calls and counts what reaches the server. Each test
 * mounts the form with open(), fills the record, sets the server's next answers by path and taps
 * publish; later() then lets the fake clock run so that requests and dialogs settle. Most checks
 * compare the number of publications with whether the form is still open. A recurring theme is the
 * lost answer: the form must look in the chat record, or among the person's waiting releases,
 * before it sends anything twice. Answers stay in place until they are replaced or deleted.
 */
import type { Suggestion } from '@contract'
import type { ReleaseRoom } from './useRelease'
import type { Page } from '@/phone/pages'
import type { PaymentOrder } from '@/store/modules/order/request'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createApp } from 'vue'
import { server } from '@/common/api/testing'
import { askToDiscard } from '@/common/askToDiscard'
import { pickValues } from '@/components/pick/pick'
import { pageKey } from '@/phone/page'
import { pages } from '@/phone/pages'
import { storage } from '@/phone/storage'
import { ui } from '@/phone/ui'
import { pay } from '@/services/pay'
import { signIn } from '@/store/modules/chat/testing'
import { begin } from '@/store/modules/order/underway'
import { useUserStore } from '@/store/modules/user'
import { rowsOf } from './fields'
import { useRelease } from './useRelease'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))
vi.mock('@/components/pick/pick', () => ({ pickValues: vi.fn() }))
vi.mock('@/common/askToDiscard', () => ({ askToDiscard: vi.fn() }))
// The overlay confirms at once with circle 202. A form opened with publishOnly therefore publishes
// there and not into its own room 201.
vi.mock('@/phone/overlay', () => ({ showOverlay: async (_: unknown, { confirm }: { confirm: (room_id: string) => unknown }) => confirm('202') }))
vi.mock('@/services/pay', () => ({ pay: vi.fn() }))
vi.mock('@/phone/secrets', () => ({ secrets: { get: async () => '', set: async () => {} } }))

const RELEASE = '/circle/release'
const CARD = '/circle/release-mess'
const MERCHANT = '/circle/massage-broker'
const RECORD = '/live-chat/chat-record'
const OWN = '/home/get-release'
/**
 * A finished upload: it has a url and full progress. Tests spread it and change one of these to
 * get an unfinished one.
 */
const file = { url: 'Im/a.png', path: 'blob:a', id: '', online: 0, progress: 100 }
const share = { label: '6', isType: '6', title: '夜场', content: '八点开打', type_str: '#双打', image_list: [file] }
const task = { label: '14', isType: '14', type_str: '#双打', image_list: [file] }

beforeEach(async () => {
  vi.restoreAllMocks()
  await signIn()
  // The usual answer of the release path. Kind '1' is the first type, and task 7 pays 0.07 up to 3
  // times, which makes the 0.21 asked for further down.
  server.answers[RELEASE] = { type_list: [{ id: '1', title: '活动' }], gold_task: [{ id: '7', txt: '打个招呼', gold_coins: '0.07', upper_limit: '3' }] }
  vi.useFakeTimers()
})
afterEach(() => vi.useRealTimers())

/** Waits to be asked for. */
function failure(reason: object) {
  // The promise is rejected before anybody awaits it. The empty catch keeps it from being reported
  // as unhandled, while whoever awaits the promise itself still gets the rejection.
  const answer = Promise.reject(reason)
  answer.catch(() => {})
  return answer
}
/**
 * A refusal carries the server's code and message, so nothing was published. A lost request says
 * nothing of the kind: the item may be out or not, and the tests below expect the two to be
 * handled differently.
 */
const refused = (msg: string) => failure({ code: 2001, msg, data: '' })
const lost = () => failure({ errMsg: 'request:fail' })

/**
 * Moves the fake clock and lets promises settle in between; it needs the fake timers from
 * beforeEach.
 */
const later = () => vi.advanceTimersByTimeAsync(2000)
/**
 * Requests with code '0' use the same path and are left out of the count.
 */
const published = () => server.sentTo(RELEASE).filter(params => (params as { code: string }).code !== '0')

/** The circle shows what was published last. */
function arrived() {
  // The SignUrl of the last publication is what ties the record to it. Call this only after
  // something was published: on an empty list the destructuring throws.
  const { SignUrl } = published().at(-1) as { SignUrl: string }
  return { sql: [{ id: '9', user_id: useUserStore().userInfo.user_id, content: '', status: '0', bz: '', send_time: Date.now() / 1000, SignUrl }] }
}

/** How many requests there were after a tap on the button, and whether the form is still open. `again`: said when nobody can tell. */
async function publish(release: ReturnType<typeof useRelease>, again = false) {
  release.popupConfirm()
  await later()
  // A dialog appears only in some cases, hence the optional call. By default the question is
  // answered with no, so a second request in the result was sent without asking.
  ui.dialogs[0]?.answer(again)
  await later()
  return [published().length, release.open]
}

/** The form on a page of its own, opened for a new item. */
async function open(room: Partial<ReleaseRoom> = {}) {
  const page = { id: 1, listeners: {}, backHandlers: new Set() } as unknown as Page
  // The form's page counts as the one on top. A test that wants the person to be elsewhere
  // replaces this getter with another page.
  vi.spyOn(pages, 'top', 'get').mockReturnValue(page)
  let release!: ReturnType<typeof useRelease>
  createApp({
    setup() {
      // Mounting runs setup synchronously, so release is assigned before it is used below.
      release = useRelease({ id: '201', group: {}, ...room })
      return () => null
    },
  }).provide(pageKey, page).mount(document.createElement('div'))
  await release.circleReleaseTap()
  return release
}

it('two taps publish once, and what is refused stays in the form', async () => {
  const release = await open()
  Object.assign(release.record, share)
  server.answers[RELEASE] = refused('标题含有敏感词')
  release.popupConfirm()
  // No await stands between the two taps, so the second comes while the first is still under way.
  release.popupConfirm()
  await later()
  expect([published().length, release.open, release.record.title, release.confirming]).toEqual([1, true, '夜场', false])

  release.popupConfirm()
  // Closing in the same tick as the tap keeps the second publication from going out, so the count
  // stays at 1.
  release.closePopup()
  await later()
  expect(published().length, 'closed right after the tap').toBe(1)
})

it('what was written goes only when the person says so', async () => {
  const release = await open()
  Object.assign(release.record, { label: '6', isType: '6' })
  await release.leave()
  // Choosing a kind does not count as writing: the form closes without a question.
  expect([release.open, vi.mocked(askToDiscard).mock.calls.length], 'only a kind was chosen').toEqual([false, 0])

  await release.circleReleaseTap()
  release.record.title = '夜场'
  vi.mocked(askToDiscard).mockResolvedValueOnce(false)
  await release.leave()
  expect(release.open).toBe(true)
  // The first save fails, so the text is still unsaved and leave() asks. The answer is no, and the
  // form stays.
  vi.spyOn(storage, 'set').mockReturnValueOnce(false)
  vi.mocked(askToDiscard).mockResolvedValueOnce(false)
  release.saveDraft()
  await release.leave()
  expect(release.open, 'the phone is full').toBe(true)
  release.saveDraft()
  // No answer is prepared for askToDiscard here. If it were asked, it would not agree and the form
  // would stay open.
  await release.leave()
  expect(release.open, 'it lies in the draft').toBe(false)
})

it('another kind does not take over what was said of this one', async () => {
  const release = await open()
  // Reads the record after the change of kind and only then applies what is said of the new one.
  // Each result therefore shows what the previous kind has left behind.
  const choose = async (label: string, said: object) => {
    release.labelValue(label)
    await later()
    const { money, payment_method, sex, number, frequency, address } = release.record
    Object.assign(release.record, said)
    return [money, payment_method, sex, number, frequency, address].join()
  }
  // Six values joined by commas: all empty except sex, whose unset value is '0'.
  const unsaid = ',,0,,,'
  release.record.label = '6'
  expect(await choose('5', { payment_method: '2', money: '80' })).toBe(unsaid)
  expect(await choose('1', { payment_method: '4', money: '38', sex: '2', number: '8', frequency: '4', channel: '2', address: '体育馆' })).toBe(unsaid)
  // From '1' to '3' all six values carry over. The next step, to '2', keeps fee, payment method
  // and place, but sex goes back to '0' and number and frequency are emptied.
  expect(await choose('3', {})).toBe('38,4,2,8,4,体育馆')
  expect(await choose('2', {})).toBe('38,4,0,,,体育馆')
  expect(await choose('13', { sex: '2' })).toBe(unsaid)
  expect(await choose('7', { specifications: [{}], money: '36' })).toBe(unsaid)
  expect(await choose('1', {})).toBe(unsaid)
  // Going back to kind '7' does not bring its specifications back; they went when the kind was
  // left.
  await choose('7', {})
  expect(release.record.specifications).toEqual([])
  await choose('13', { tel: '13800000001', height: '165' })
  await choose('6', { audio_file: [file] })
  expect([release.record.tel, release.record.height]).toEqual(['', ''])
  // The recording passes from kind '6' to '4' and is dropped on the way to '12'.
  await choose('4', {})
  expect(release.record.audio_file).toHaveLength(1)
  await choose('12', {})
  expect(release.record.audio_file).toEqual([])
})

it('a draft of an item that was deleted since goes out as a new one', async () => {
  const release = await open()
  const stored = { id: '9', label_id: '6', title: '旧文', content: '还在', type_str: '双打', file: ['Im/c.png'], message_id: '77', is_del: '1' }
  server.answers[RELEASE] = { details: stored }
  await release.circleEditHandle({ bzObj: { id: '9', label_id: '6' } })
  release.saveDraft()
  release.closePopup()
  await release.circleReleaseTap()
  // The draft still carries the id of the item it was made from.
  expect(release.record.id).toBe('9')
  release.closePopup()

  // The server no longer returns details for item 9. From here the draft has to go out as a new
  // item.
  server.answers[RELEASE] = { type_list: [] }
  await release.circleReleaseTap()
  server.answers[RELEASE] = server.answers[RECORD] = lost()
  expect(await publish(release)).toEqual([1, true])
  release.closePopup()
  server.answers[RELEASE] = { type_list: [] }
  await release.circleReleaseTap()
  // The record now shows the item, so this tap closes the form without a second request.
  server.answers[RECORD] = arrived()
  expect(await publish(release), 'once').toEqual([1, false])
  expect(published()).toMatchObject([{ code: '1', title: '旧文', file: 'Im/c.png' }])
  // Neither the old message nor the old id may go along, or the request would point at the deleted
  // item. Text and file do go along.
  expect(published()[0]).not.toHaveProperty('message_id')
  expect(published()[0]).not.toHaveProperty('id')
})

it('home services are for merchants; whoever is none, or gets no answer, keeps the kind', async () => {
  const release = await open()
  server.answers[MERCHANT] = refused('您还不是商家')
  release.labelValue('15')
  await later()
  expect([ui.dialogs[0]!.content, release.record.label]).toEqual(['您还不是商家', '1'])
  // Closes the first dialog, so that the count of 0 below speaks of the second refusal alone.
  ui.dialogs[0]!.answer()
  // A refusal without words opens no dialog; a general toast takes its place. The kind stays '1'
  // either way.
  server.answers[MERCHANT] = refused('')
  release.labelValue('15')
  await vi.advanceTimersByTimeAsync(100)
  expect([ui.toast?.title, ui.dialogs.length, release.record.label]).toEqual(['操作失败，请稍后再试！', 0, '1'])
})

it('nothing is published while a file is on its way or has failed', async () => {
  const release = await open()
  // The second case keeps progress at 100 from the spread file, so the failed flag has to count by
  // itself. One finished file beside it is not enough in either case.
  for (const unfinished of [{ progress: 40 }, { failed: true }]) {
    Object.assign(release.record, share, { image_list: [file, { ...file, url: '', ...unfinished }] })
    release.popupConfirm()
    await later()
  }
  expect(published()).toEqual([])
})

it('a draft comes back with its files, and goes when it is published, but not with another item', async () => {
  const room = { published: vi.fn(), changed: vi.fn() }
  const release = await open(room)
  // The second picture has no url yet. Only the first one is expected back from the draft.
  Object.assign(release.record, share, { image_list: [file, { ...file, url: '', path: 'blob:b' }] })
  release.saveDraft()
  release.closePopup()

  server.answers[RELEASE] = { details: { id: '9', label_id: '6', title: '旧文', content: '还在', type_str: '双打', file: ['Im/c.png'] } }
  await release.circleEditHandle({ bzObj: { id: '9', label_id: '6' } })
  release.popupConfirm()
  await later()
  // Publishing the edited item 9 leaves the draft of the new one in storage. The room hears of a
  // change, with the id, and not of a publication.
  expect([published().length, release.open, storage.keys('releaseIdeaParams').length]).toEqual([1, false, 1])
  expect([room.changed.mock.calls, room.published.mock.calls.length]).toEqual([[['9']], 0])

  // Whoever signs in next on this phone sees nothing of it.
  const me = useUserStore().userInfo
  // Drafts are kept per room and user: user 1002 finds an empty form in the same room and saves a
  // draft of their own.
  useUserStore().SET_USER_INFO({ ...me, user_id: '1002' })
  await release.circleReleaseTap()
  expect([release.record.title, release.draft]).toEqual(['', false])
  Object.assign(release.record, share, { title: '早场' })
  release.saveDraft()
  release.closePopup()
  useUserStore().SET_USER_INFO(me)

  await release.circleReleaseTap()
  // The text is that of the draft, and the undefined id shows that nothing of the edited item 9
  // has slipped in.
  expect([release.record.title, release.record.id, release.draft]).toEqual(['夜场', undefined, true])
  // The path now ends in the uploaded address and is no longer the 'blob:a' that was saved with
  // it.
  expect(release.record.image_list).toEqual([expect.objectContaining({ url: 'Im/a.png', path: expect.stringMatching(/\/Im\/a\.png$/) })])
  release.popupConfirm()
  await later()
  // Publishing removes only this person's draft. The remaining key names room 201 and user 1002.
  expect([published().length, storage.keys('releaseIdeaParams'), room.published.mock.calls.length]).toEqual([2, ['releaseIdeaParams201_1002'], 1])
})

it('a paid task whose card could not be posted is posted again, not paid again, also when the form has closed', async () => {
  // A payment that succeeds: the order is begun, success is called and the result is true. The
  // next test stops after begin and returns false, which leaves the outcome open.
  vi.mocked(pay).mockImplementation(async (order) => {
    (await begin(order as PaymentOrder, () => false))!.tell()
    order.success?.()
    return true
  })
  const release = await open()
  Object.assign(release.record, task)
  release.goldTaskValue('7')
  server.answers[RELEASE] = { sid: '5', mess_param: 'm' }
  server.answers[CARD] = refused('')
  release.popupConfirm()
  await later()
  // In floating point 0.07 times 3 is 0.21000000000000002. The comma right after the sum shows
  // that it was rounded.
  expect(ui.dialogs[0]!.content).toContain('￥0.21,')
  ui.dialogs[0]!.answer(true)
  await later()
  expect([server.sentTo(CARD).length, release.open]).toEqual([1, true])

  release.popupConfirm()
  await later()
  const sent = () => [server.sentTo(CARD).length, published().length, vi.mocked(pay).mock.calls.length]
  // The second tap posts only the card again: two cards, but still one publication and one
  // payment.
  expect([sent(), release.open]).toEqual([[2, 1, 1], true])

  release.closePopup()
  delete server.answers[CARD]
  const next = await open()
  await next.circleReleaseTap()
  // Opening a new form is enough to post the card a third time; nobody has tapped publish here.
  expect([sent(), next.open]).toEqual([[3, 1, 1], true])
})

it('a task whose payment got no answer is asked for before anybody pays again', async () => {
  vi.mocked(pay).mockClear().mockImplementation(async (order) => {
    await begin(order as PaymentOrder, () => false)
    return false
  })
  const release = await open()
  Object.assign(release.record, task)
  release.goldTaskValue('7')
  server.answers[RELEASE] = { sid: '5', mess_param: 'm' }
  // Returns the cards posted, the payments started and whether the form is still open.
  async function publish() {
    release.popupConfirm()
    await later()
    ui.dialogs[0]?.answer(true)
    await later()
    return [server.sentTo(CARD).length, vi.mocked(pay).mock.calls.length, release.open]
  }
  // The payment got no answer, so no card is posted yet.
  expect(await publish()).toEqual([0, 1, true])
  server.answers[CARD] = lost()
  // The second tap tries the card first, since it would show whether the payment went through.
  // That answer is lost as well, so nobody is asked to pay again.
  expect(await publish()).toEqual([1, 1, true])
  server.answers[CARD] = refused('请先支付任务奖励金')
  // The server now says that the reward is unpaid. Only this clear answer leads to a second
  // payment.
  expect(await publish()).toEqual([2, 2, true])
  delete server.answers[CARD]
  // With no refusal set, the card is accepted. That settles the payment too, so the count stays at
  // 2.
  expect(await publish()).toEqual([3, 2, false])
})

it('where the form is the page, the app starts anew after it, or only the form goes when the person has gone elsewhere', async () => {
  const relaunch = vi.spyOn(pages, 'relaunch').mockResolvedValue(true)
  const close = vi.spyOn(pages, 'close').mockResolvedValue(undefined as never)
  const release = await open({ publishOnly: { roomLength: 1 } })
  Object.assign(release.record, share)
  release.popupConfirm()
  await later()
  expect(relaunch.mock.calls).toEqual([['/pages/index/index?releaseLabel=6']])

  // Another page is on top now. The form's page is closed, and the app is not relaunched under the
  // person: relaunch stays at its one earlier call.
  vi.spyOn(pages, 'top', 'get').mockReturnValue({ id: 2 } as Page)
  release.popupConfirm()
  await later()
  expect([relaunch.mock.calls.length, close.mock.calls.length]).toEqual([1, 1])
})

it('shows what was published with the assistant, and keeps what was written when its page cannot open', async () => {
  const room = { published: vi.fn() }
  const release = await open(room)
  // Undefined means that the assistant's page did not open: the form stays and the room hears
  // nothing.
  const ask = vi.spyOn(pages, 'ask').mockResolvedValue(undefined)
  await release.openAI()
  expect([release.open, room.published.mock.calls.length]).toEqual([true, 0])
  ask.mockImplementation(async () => {
    // Runs the hide listeners that were registered on the page, as when another page covers it,
    // before the assistant reports success.
    pages.top!.listeners.hide!.forEach(hide => hide())
    return true as never
  })
  await release.openAI()
  expect([release.open, room.published.mock.calls.length]).toEqual([false, 1])
})

it('what came out although its answer was lost is not published again', async () => {
  const release = await open()
  Object.assign(release.record, share)
  server.answers[RELEASE] = server.answers[RECORD] = lost()
  expect(await publish(release)).toEqual([1, true])
  // Neither the release nor the record answers, so the person is asked. The answer is no, and no
  // second request goes out.
  expect(await publish(release), 'nobody can tell').toEqual([1, true])
  // An empty record is a clear answer, so the item is sent again without a question. That request
  // is lost too, which keeps the form open.
  server.answers[RECORD] = { sql: [] }
  expect(await publish(release), 'it has not come out').toEqual([2, true])
  server.answers[RECORD] = arrived()
  expect(await publish(release)).toEqual([2, false])
})

/**
 * Matches the shared item in both title and time, which is how a waiting release is recognised
 * here.
 */
const own = { id: '5', title: share.title, scheduled_release: '2027-01-06 20:00' }
// Each row gives the waiting releases, the chat record and the expected result. In the last row
// the time is the same but the title differs, so it counts as another item and ours goes out
// again. The record is a function because arrived() needs a publication to have been made first.
it.each<[string, list: object[], record: () => unknown, outcome: [number, boolean]]>([
  ['not without a question while one for that time waits', [own], () => ({ sql: [] }), [1, true]],
  ['not when it has appeared', [], () => arrived(), [1, false]],
  ['when there is none', [{ ...own, title: '早场' }], () => ({ sql: [] }), [2, true]],
])('what is to appear later, and was lost, goes out again: %s', async (_, list, record, outcome) => {
  const release = await open()
  Object.assign(release.record, share, { scheduledRelease: own.scheduled_release })
  server.answers[RELEASE] = lost()
  server.answers[RECORD] = { sql: [] }
  expect(await publish(release)).toEqual([1, true])
  server.answers[OWN] = { list }
  server.answers[RECORD] = record()
  expect(await publish(release)).toEqual(outcome)
})

it('a love card, which has no title, goes out once, and again when it is still missing in its circle', async () => {
  vi.spyOn(pages, 'redirect').mockResolvedValue(true)
  const LOVE = '/circle-love/release'
  const release = await open()
  Object.assign(release.record, { isType: 'iconLove', sex: '1', occupation: '插画师', annual_salary: '1', hobby: '羽毛球', height: '175', weight: '65', age: '2000-01-01', city: '杭州', wechat: 'lin_2027', type_str: '#双打', image_list: [file], scheduledRelease: '2027-01-06 21:00' })
  server.answers[LOVE] = lost()
  server.answers[OWN] = { list: [] }
  // The circle refuses to show its record because the person's card is missing there. Together
  // with the empty list of waiting releases this lets the card go out a second time.
  server.answers[RECORD] = refused('请先完善自己的卡片资料')
  await publish(release)
  await publish(release)
  expect(server.sentTo(LOVE)).toHaveLength(2)
  // The titles cannot be compared, since the card has none. The same time is enough to recognise
  // it, and no third request follows.
  server.answers[OWN] = { list: [{ id: '7', title: '小林', scheduled_release: '2027-01-06 21:00' }] }
  await publish(release)
  expect(server.sentTo(LOVE)).toHaveLength(2)
})

it('a draft goes out once, whatever page it is opened on, and what was changed since stays in it', async () => {
  const below = await open()
  Object.assign(below.record, share)
  below.saveDraft()
  // Both forms share one draft, as room and user are the same.
  const above = await open()
  server.answers[RELEASE] = server.answers[RECORD] = lost()
  expect(await publish(above)).toEqual([1, true])
  server.answers[RECORD] = arrived()
  below.record.title = '早场'
  // The form finds that the draft came out through the other page and sends nothing. It stays open
  // because its title has changed since, and that change is kept.
  expect(await publish(below)).toEqual([1, true])

  server.answers[RELEASE] = { type_list: [] }
  const again = await open()
  expect(again.record.title).toBe('早场')
  // The changed text counts as a new item, although the record still shows the first one.
  expect(await publish(again), 'it is another one').toEqual([2, false])
})

// The columns are the first publication's answer, what the record says later, the final result and
// the title found on reopening. After a refusal the draft is as it was saved, 夜场. After a lost
// answer the form goes on with the changed text that was sent, 早场.
it.each<[string, answer: () => unknown, record: () => unknown, outcome: [number, boolean], kept: string]>([
  ['has come out there', lost, () => arrived(), [1, false], '早场'],
  ['was refused there, and is as it was saved', () => refused('关注圈子后才能发布'), lost, [2, false], '夜场'],
  ['went where the person may not look any more, and wants it to go out again', lost, () => refused('关注圈子后才能查看'), [2, false], '早场'],
])('a draft that was changed, and then published into another circle, %s', async (_, answer, record, outcome, kept) => {
  const tabBar = await open({ publishOnly: { roomLength: 2 } })
  Object.assign(tabBar.record, share)
  tabBar.saveDraft()
  tabBar.record.title = '早场'
  server.answers[RELEASE] = answer()
  server.answers[RECORD] = lost()
  expect(await publish(tabBar)).toEqual([1, true])

  server.answers[RELEASE] = { type_list: [] }
  const release = await open()
  expect(release.record.title).toBe(kept)
  server.answers[RECORD] = record()
  // The yes matters only where a question is asked, as when the record of circle 202 is closed to
  // the person.
  expect(await publish(release, true)).toEqual(outcome)
  // The first request went to 202. A second, where there is one, goes to the room's own circle
  // 201.
  expect(published().map(item => (item as { room_id: string }).room_id)).toEqual(['202', '201'].slice(0, outcome[0]))
})

/**
 * The files cover a suffix in capitals with a query behind it, a video, and a PDF that is neither
 * image nor video.
 */
const suggestion = {
  identity: 'AI',
  fullText: '',
  title: '周三夜场',
  content: '八点开打',
  type_str: '#双打#夜场',
  label: '1',
  address: '滨江体育馆',
  province: '浙江省',
  city: '杭州市',
  area: '滨江区',
  lat: '30.2',
  lng: '120.2',
  start_time: '2027-01-06 20:00',
  end_time: '2027-01-06 22:00',
  file: [{ code: '1', url: 'Im/a.PNG?x=1' }, { code: '2', url: 'Im/b.mp4' }, { code: '1', url: 'Im/c.pdf' }],
} satisfies Suggestion

it('what the assistant has written goes out once it is complete, once, and asks no fee of those who lead nothing', async () => {
  const room = { published: vi.fn() }
  const release = await open(room)
  async function publish() {
    // Two taps each time, so every step below also shows that a double tap does no harm.
    release.popupConfirm()
    release.popupConfirm()
    await vi.advanceTimersByTimeAsync(600)
    return ui.toast?.title
  }
  const take = (change: Partial<Suggestion> = {}) => release.takeSuggestion({ ...suggestion, ...change }, [{ id: '1', title: '活动' }])

  // With the end missing readSuggestion leaves times empty, so the form asks for the start
  // although the suggestion had one.
  take({ end_time: '' })
  expect(await publish()).toBe('请选择开始时间')
  take({ address: undefined })
  expect(await publish()).toBe('请设置地点')
  take()
  expect(await publish()).toBe('请选择领队')
  release.record.leader = '1'
  expect(await publish()).toBe('请设置费用')

  // The fee is filled in first and the leader changed to '2' afterwards. The request below must
  // then carry an empty payment method, amount and money_code.
  Object.assign(release.record, { payment_method: '4', money: '38', money_code: '1' })
  vi.mocked(pickValues).mockResolvedValue(['2'])
  await release.choose('leader')
  release.record.image_list.push({ ...file, url: '', progress: 40 })
  expect(await publish()).toBe('图片解析中，请耐心等待')
  release.record.image_list.pop()
  expect(published()).toEqual([])

  await publish()
  await publish()
  // Four taps in two rounds, one publication.
  expect([published().length, release.open, room.published.mock.calls.length]).toEqual([1, false, 1])
  const [sent] = published() as Record<string, string>[]
  // The cover holds the picture and the video, while file_old keeps the PDF as well.
  expect(sent).toMatchObject({ code: '1', label: '1', leader: '2', payment_method: '', money: '', money_code: '', start_time: suggestion.start_time, end_time: suggestion.end_time, deadline: '0', type_str: '双打,夜场', cover: 'Im/a.PNG?x=1,Im/b.mp4', file_old: 'Im/a.PNG?x=1,Im/b.mp4,Im/c.pdf', channel: '' })

  // Its author finds the place again.
  server.answers[RELEASE] = { details: { ...sent, id: '9', label_id: '1', cover: ['Im/a.PNG'] } }
  await release.circleEditHandle({ bzObj: { id: '9', label_id: '1' } })
  expect(rowsOf(release.record, '')).toContain('place')
})

it('a suggestion that is taken again is gone on with as long as it may be out already', async () => {
  const release = await open()
  // The leader shows which record came up: '' is a fresh one, '2' is the one that was being filled
  // in.
  function take() {
    release.takeSuggestion(suggestion, [])
    return release.record.leader
  }
  take()
  release.record.leader = '2'
  server.answers[RELEASE] = server.answers[RECORD] = lost()
  await publish(release)
  release.closePopup()
  // The answer was lost and the item may be out, so taking the suggestion again goes on with the
  // same record.
  expect(take()).toBe('2')
  server.answers[RECORD] = arrived()
  // The record settles it: the item came out, and the form closes without a second request.
  expect(await publish(release)).toEqual([1, false])

  expect(take(), 'the next one begins anew').toBe('')
  release.record.leader = '2'
  server.answers[RELEASE] = ''
  // A new publication of the same suggestion does go out, since the earlier one is settled. It
  // succeeds, so the next take starts afresh.
  expect(await publish(release)).toEqual([2, false])
  expect(take()).toBe('')
})
