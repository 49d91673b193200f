/*
 * Opens every route of the page table by its bare address, once as a guest and once signed in, and
 * gathers what would hinder somebody there. The routes are cut into groups, with one test for each
 * group and kind of visitor. Within a test each route goes through addressOf and visit, which
 * share the phone, its list of errors and the set of texts already examined. Problems are
 * collected by route and compared at the end, so one bad page does not hide the next. A
 * conversation gets a test of its own, because its address alone leads home.
 */
import type { Page, Request } from '@playwright/test'
import type { Phone } from './app'
import { contents } from '../backend/world/content/contents'
import { feed } from '../backend/world/feed/feed'
import { contentKind } from '../contract'
import { pageTable } from '../src/pageTable'
import { expect, test } from './app'
import { barriers, listener } from './barriers'
import { talkTo } from './steps'

/**
 * Takes the first content that carries the label of this kind. One must exist, or reading its id
 * throws; the table below keeps such entries as functions, so that happens when the page is
 * visited and not while the tests are listed. The footprint entry puts an s in front, which turns
 * id=… into sid=….
 */
const some = (kind: keyof typeof contentKind) => `id=${contents.find(({ label_id }) => label_id === contentKind[kind])!.id}`
const post = () => `id=${feed[0]!.id}`

/** What a page is asked for. Whoever has nothing to ask for gets none. */
const about: Record<string, string | (() => string)> = {
  'pages/user/details': 'user_id=1003',
  'pages/user/venueDetails': 'user_id=1007',
  'pages/util/agreement': 'code=2',
  'pages/subPack/index/indexFind': 'room_id=211',
  'pages/subPack/index/details': 'id=6001',
  'pages/subPack/index/comment': 'id=6001',
  'pages/subPack/index/recruit/enlist-recruit': 'id=6001',
  'pages/subPack/index/activityDetails': 'id=5003',
  'pages/subPack/index/activity/confirmOrder': 'id=5003',
  'pages/subPack/index/invite/partner': 'id=1&type_id=6',
  'pages/subPack/index/morePartner': 'id=5003',
  'pages/subPack/index/reservationActivity': 'user_id=1003',
  'pages/subPack/index/circle/edit': 'id=201',
  'pages/subPack/index/match/match': 'id=2',
  'pages/subPack/dynamic/dynamicDetails': post,
  'pages/subPack/dynamic/likeListPage': post,
  'pages/subPack/chat/friend/set-up': 'id=1002&name=阿杰',
  'pages/subPack/chat/add/verify': 'id=1010&name=苏苏&type=friend',
  'pages/subPack/chat/group/set-up': 'id=201&type=room',
  'pages/subPack/chat/group/member': 'id=201&type=room',
  'pages/subPack/chat/group/notice/index': 'chatId=201&chatType=room',
  'pages/subPack/chat/group/notice/edit': 'chatId=201&chatType=room',
  'pages/subPack/chat/group/administrators/index': 'chatId=201&chatType=room',
  'pages/subPack/chat/group/transfer/index': 'chatId=201&chatType=room',
  'pages/subPack/chat/group/transfer/list': 'chatId=201&chatType=room',
  'pages/subPack/chat/group/groupManagement/forbiddenSpeech': 'sid=201&type=room',
  'pages/subPack/chat/setChat/complaint': 'chatId=201&chatType=room',
  'pages/subPack/chat/history': 'id=201&type=room',
  'pages/subPack/chat/idea/release': 'room_id=201',
  'pages/subPack/chat/room/set-up': 'id=201&type=room',
  'pages/subPack/chat/room/activity': () => some('partner'),
  'pages/subPack/chat/room/makeOrder': () => `${some('order')}&code=${contentKind.order}`,
  'pages/subPack/chat/room/wares': () => `${some('goods')}&code=${contentKind.goods}`,
  'pages/subPack/chat/room/love': () => some('love'),
  'pages/subPack/chat/room/charts': 'id=201',
  'pages/subPack/chat/room/loveFilter': 'id=201',
  'pages/subPack/chat/room/exhibitionChart': 'sid=201&type=room',
  'pages/subPack/chat/room/circleFees': 'id=201',
  'pages/subPack/chat/room/contentCycle': 'id=201&type=room',
  'pages/subPack/chat/room/sharingRatio': 'id=201',
  'pages/subPack/chat/room/search': 'id=201',
  'pages/subPack/chat/room/tacit': 'room_id=201&matching=1',
  'pages/subPack/chat/room/footprint': () => `s${some('goods')}&label_id=${contentKind.goods}`,
  'pages/subPack/chat/room/ai': 'room_id=201&label_id=4',
  'pages/subPack/user/clubs/clubsDetails': 'user_id=1010',
  'pages/subPack/user/recruit/productRefund': 'id=ZV0006',
  'pages/subPack/user/team/index': 'type=coach',
  'pages/subPack/comment/details': 'id=12',
  'pages/subPack/comment/evaluate': 'id=1003&type=0&order_id=1',
  'pages/subPack/comment/evaluate-recruit': 'id=6002',
  'pages/subPack/util/playVideo/videoListPlay': 'id=5009&label_id=12',
  'pages/subPack/util/playAudio/audio': 'url=sound/12.wav&name=晨跑',
  'pages/subPack/util/modal': 'content=确定吗',
  'pages/subPack/util/report/user': 'user_id=1002',
  'pages/subPack/util/report/reportChat': 'id=1&uid=1002&name=阿杰',
  'pages/subPack/order/details': 'type=2&id=6002',
  'pages/subPack/order/appointmentCoach': 'id=1003',
  'pages/subPack/order/confirmOrder': 'type=coach&id=1003',
  'pages/subPack/venue/allComment': 'id=1007',
  'pages/subPack/venue/reservation': 'type=venue&id=1007',
}

/** They belong to something that is under way: a conversation, a call, a question, a payment. By themselves they lead home. */
const underWay = [
  'pages/login/login',
  'pages/util/agreements-modal',
  'pages/subPack/chat/chat',
  'pages/subPack/chat/phoneCall',
  'pages/subPack/util/modal',
  'pages/subPack/util/callReminder',
  'pages/subPack/util/gift/showGift',
  'pages/subPack/util/redEnvelope/index',
  'pages/subPack/order/payOrder',
]

/**
 * Queries that are functions are worked out here, at the time of the visit. encodeURI escapes the
 * Chinese names but leaves ?, = and & alone, so the query keeps its parts. A route without an
 * entry ends in a bare question mark.
 */
function addressOf(route: string) {
  const query = about[route] ?? ''
  return encodeURI(`/${route}?${typeof query === 'string' ? query : query()}`)
}

/** An iPhone enlarges the page for good when letters smaller than 16 px are tapped in a field. */
function smallFields(phone: Phone) {
  // Boxes, dots and sliders take no letters and are left out. The clone is shallow, so the message
  // shows the tag of the field itself without what is inside it.
  return phone.page.locator('#phone').locator('input:not([type="checkbox"], [type="radio"], [type="range"]), textarea, [contenteditable="true"]').evaluateAll(fields => fields
    .filter(field => Number.parseFloat(getComputedStyle(field).fontSize) < 16)
    .map(field => `small letters: ${(field.cloneNode() as Element).outerHTML}`))
}

/** What somebody meets who comes by the address alone. Each visit begins and ends at home. */
async function visit(phone: Phone, address: string, isAnswered: () => boolean, known: Set<string>) {
  await phone.open(address)
  // The checks wait until the requests are answered, the loading sign is gone and the page rests.
  // Read earlier, the text would be that of a half-filled page, and its barriers would be missed.
  await expect.poll(isAnswered).toBe(true)
  await expect(phone.page.getByRole('status', { name: '加载中' })).toHaveCount(0)
  await phone.rests()
  const shown = await phone.route()
  // Most pages only ask a guest for the login, each in the same words.
  const words = await phone.page.locator('#phone').textContent() ?? ''
  // A text met before in this test is not examined for barriers and small letters again. Errors
  // are still reported for each visit; splice empties the shared list, so they are not charged to
  // the next route as well.
  const isNew = !known.has(words)
  known.add(words)
  const problems = [...phone.errors.splice(0), ...isNew ? [...await barriers(phone), ...await smallFields(phone)] : []]
  // Whichever question is open, the one about the login or another dialog, is declined. count does
  // not wait, so a page without a question goes straight on.
  const notNow = phone.page.getByRole('button', { name: '暂不登录' }).or(phone.page.getByRole('dialog').getByRole('button', { name: '取消' }))
  if (await notNow.count())
    await notNow.click()
  await phone.open()
  await phone.shows('pages/index/index')
  return { shown, problems }
}

/** Whether the server has answered all that a page has asked it. */
function answers(page: Page) {
  // A request sits in this set from its start until it has finished or failed. Without the failed
  // ones a broken request would keep the set filled, and visit would wait until its poll gives up.
  const open = new Set<Request>()
  page.on('request', request => request.url().includes('/api/') && open.add(request))
  page.on('requestfinished', request => open.delete(request))
  page.on('requestfailed', request => open.delete(request))
  return () => !open.size
}

/** They take some ten seconds each, and share the cores evenly. */
const GROUP = 14
const routes = Object.keys(pageTable)
/**
 * Rounding up keeps the rest that fills no whole group: 30 routes would give groups of 14, 14 and
 * 2.
 */
const groups = Array.from({ length: Math.ceil(routes.length / GROUP) }, (_, index) => routes.slice(index * GROUP, (index + 1) * GROUP))

test('a conversation can be heard', async ({ phone }) => {
  await phone.signIn()
  await talkTo(phone, '阿杰')
  await expect(phone.top.getByRole('status', { name: '加载中' })).toHaveCount(0)
  expect(await barriers(phone)).toEqual([])
})

for (const group of groups) {
  for (const who of ['a guest', 'somebody signed in']) {
    test(`${who} can open and hear every page from ${group[0]} to ${group.at(-1)}`, async ({ phone }) => {
      if (who !== 'a guest')
        await phone.signIn()
      // An init script runs only in documents loaded after it was added, so this must come before
      // the page is opened. The same holds for the request listeners of the next line.
      await phone.page.addInitScript(listener)
      const isAnswered = answers(phone.page)
      await phone.open()
      const found: Record<string, string[]> = {}
      const known = new Set<string>()
      for (const route of group) {
        const { shown, problems } = await visit(phone, addressOf(route), isAnswered, known)
        // Where a guest ends up is not checked. Somebody signed in must arrive at the route
        // itself, or at home if the page belongs to something under way.
        if (who !== 'a guest' && shown !== (underWay.includes(route) ? 'pages/index/index' : route))
          problems.push(`leads to ${shown}`)
        if (problems.length)
          found[route] = problems
      }
      expect(found).toEqual({})
    })
  }
}
