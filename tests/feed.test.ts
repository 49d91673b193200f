/*
 * Plays through the life of a post: publishing, liking, commenting, answering, sharing, reporting
 * and deleting, and at the end the list of videos. The small helpers find a post, confirm a
 * dialog, pick files and write a comment on whichever phone they are given. Answers of the server
 * are replaced through phone.next, which must be called before the tap that causes the request.
 * What a test then counts with phone.requests shows whether a repeated tap or a lost answer led to
 * a second post. Tests that provoke failures empty phone.errors when they are done with them.
 */
import type { Phone } from './app'
import { Buffer } from 'node:buffer'
import { readFileSync } from 'node:fs'
import { expect, test } from './app'
import { backKey, button, file, fromAlbum, spell, told } from './steps'

/**
 * This address has a leading slash because it is opened; the next one has none because it is
 * compared with the route that is shown.
 */
const release = '/pages/subPack/dynamic/release'
const details = 'pages/subPack/dynamic/dynamicDetails'
/**
 * Markup, template braces, a script link, quotes, a comment dash and an escaped zero must all come
 * out as the letters they are. Only the face at the end is left out of the expected text, as it is
 * not shown as letters.
 */
const hostile = '<img src=x onerror="alert(1)"> {{ 1 }} a(javascript:alert(1))[看] \' -- %00 face[微笑]'
const shown = hostile.replace('face[微笑]', '').trim()

const row = (phone: Phone, text: string) => phone.top.locator('article').filter({ hasText: text })
/**
 * The name must match exactly, or a button with a longer label that contains it would match too.
 */
const confirm = (phone: Phone, name = '确定') => phone.page.getByRole('dialog').getByRole('button', { name, exact: true }).click()

async function pick(phone: Phone, name: string, ...files: ReturnType<typeof file>[]) {
  await button(phone, name).click()
  await fromAlbum(phone, ...files)
}
const film = { name: 'kayak.mp4', mimeType: 'video/mp4', buffer: readFileSync('backend/films/kayak.mp4') }

async function write(phone: Phone, text: string) {
  await phone.top.getByRole('textbox', { name: '评论' }).fill(text)
  await button(phone, '发送').click()
}

test('one publishes, the other likes, comments, answers and shares; both see the same', async ({ phone }) => {
  // Two phones take turns here, so the test gets three times the usual time.
  test.slow()
  const other = await phone.second()
  await phone.signIn()
  await phone.open('/pages/dynamic/index')
  await other.open('/pages/dynamic/index')
  // The list of the other phone is loaded before the post exists, so the post can only reach it by
  // a later load.
  await expect(row(other, '环湖 42 公里')).toBeVisible()

  await button(phone, '发布动态').click()
  await phone.top.getByRole('textbox').fill(hostile)
  await pick(phone, '添加图片', file('1.png'), file('2.png'))
  await expect(phone.top.getByRole('button', { name: /删除图片/ })).toHaveCount(2)
  // Publishing has to wait for the uploads; the last progress bar is gone when both pictures have
  // arrived.
  await expect(phone.top.getByRole('progressbar')).toHaveCount(0)
  // Two quick taps must make one post, which the count of requests below confirms.
  await button(phone, '发布').dblclick()
  await phone.shows('pages/dynamic/index')
  await expect(phone.top.locator('article').first()).toContainText(shown)
  expect(await phone.requests('/dynamic/release-dynamic')).toHaveLength(1)

  // Leaving the tab and coming back brings the open list up to date, without opening the page
  // anew.
  await other.top.getByRole('tab', { name: '推荐' }).click()
  await other.top.getByRole('tab', { name: '全部' }).click()
  // A locator is looked up afresh at each use, so this one still finds the post after the visit to
  // its details.
  const post = row(other, shown)
  await expect(post.getByRole('button', { name: /查看图片/ })).toHaveCount(2)
  await post.getByRole('button', { name: '赞' }).click()
  await expect(post.getByRole('button', { name: '赞' })).toHaveText('1')
  await post.getByRole('button', { name: '评论' }).click()
  await other.shows(details)
  await write(other, hostile)
  await expect(other.top.locator('.thread')).toContainText(shown)
  await other.top.getByRole('button', { name: '回复' }).click()
  await write(other, `${hostile}!`)
  await expect(other.top.locator('.replies')).toContainText(`回复:阿杰${shown}`)
  await backKey(other)
  // A comment and an answer to it were written, but the number stays at 1: answers are not
  // counted.
  await expect(post.getByRole('button', { name: '评论' })).toHaveText('1')

  await post.getByRole('button', { name: '分享' }).click()
  await other.page.getByRole('radio', { name: '分享至好友/群聊' }).click()
  await other.page.getByRole('checkbox', { name: '小林' }).click()
  // The server carries out the share but its answer is lost, and the look into the chat record
  // that follows is lost as well. The app cannot know the outcome and has to ask.
  await other.next({ path: '/dynamic/dynamic-to-share', drop: true, done: true })
  await other.next({ path: '/live-chat/chat-record', drop: true })
  await other.page.getByRole('button', { name: '确认(1)' }).click()
  await expect(other.page.getByText('可能已经分享')).toBeVisible()
  await confirm(other)
  // On the second try the chat record can be read again. It shows that the share has arrived, so
  // the app says so instead of sending another.
  await post.getByRole('button', { name: '分享' }).click()
  await other.page.getByRole('button', { name: '确认(1)' }).click()
  await told(other, '刚才已经分享成功')
  other.errors.length = 0

  await phone.top.getByRole('tab', { name: '推荐' }).click()
  await phone.top.getByRole('tab', { name: '全部' }).click()
  await expect(row(phone, shown).getByRole('button', { name: '赞' })).toHaveText('1')
  await expect(row(phone, shown).getByRole('button', { name: '评论' })).toHaveText('1')
  await phone.top.getByRole('button', { name: '消息' }).click()
  await phone.shows('pages/chat/index')
  await phone.top.getByText('阿杰', { exact: true }).click()
  await phone.shows('pages/subPack/chat/chat')
  // A click fails when two elements match, so this also shows that the conversation holds the
  // share only once.
  await phone.top.getByText('动态分享').click()
  await phone.shows(details)
  await expect(phone.top.getByText('共1人觉得很赞')).toBeVisible()

  // What its author deletes leaves every list.
  await button(phone, '删除').first().click()
  await confirm(phone)
  // The details were opened from the conversation, so deleting the post leads back there.
  await phone.shows('pages/subPack/chat/chat')
  await backKey(phone)
  await phone.open('/pages/dynamic/index')
  await expect(row(phone, '环湖 42 公里')).toBeVisible()
  await expect(row(phone, shown)).toHaveCount(0)
})

test('every comment can be reached, and none is lost on the way', async ({ phone }) => {
  await phone.signIn()
  await phone.open(`/${details}?id=7014`)
  const comments = phone.top.locator('.thread > li')
  // The page begins with four comments; the whole list opens only with the button further down.
  await expect(comments).toHaveCount(4)

  // The first attempt is refused by the server. The words must stay in the field, so that the next
  // tap can send them without typing.
  await phone.next({ path: '/dynamic/write-dynamic-comments', reply: { code: 2001, msg: '太快了，歇一歇', data: '' } })
  await write(phone, '还没说完')
  await told(phone, '太快了，歇一歇')
  await expect(phone.top.getByRole('textbox', { name: '评论' })).toHaveText('还没说完')
  await button(phone, '发送').dblclick()
  await expect(comments.first()).toContainText('还没说完')
  await expect(phone.top.getByText('共 25 条评论')).toBeVisible()
  // One request was refused and one came from the double tap; a third would be a comment written
  // twice.
  expect(await phone.requests('/dynamic/write-dynamic-comments')).toHaveLength(2)

  await button(phone, '查看全部25条评论').click()
  await expect(comments).toHaveCount(25)
  await button(phone, '查看全部12条回复').click()
  // The new comment stands first, so the one with twelve answers is now second. After the next
  // comment it is third, and its answers must still be unfolded.
  await expect(comments.nth(1).locator('.replies > .comment')).toHaveCount(12)
  // One letter too many: the emoji goes whole.
  await write(phone, `再说一句${'！'.repeat(495)}🏀`)
  // The text was 4 + 495 characters and an emoji of two UTF-16 units, 501 in all. A plain cut
  // after 500 would leave half an emoji.
  await expect(comments).toHaveCount(26)
  await expect(comments.filter({ hasText: '再说一句' })).toBeInViewport()
  await expect(comments.nth(2).locator('.replies > .comment')).toHaveCount(12)

  // An answer that has arrived is not given back, even when the list after it fails.
  await comments.nth(3).getByRole('button', { name: '回复' }).first().click()
  // What stands there is read before it goes out.
  await phone.next({ path: '/dynamic/dynamic-reply-list', delay: 1 })
  // Replies for one path are used up in the order they were set. The short delay above goes to the
  // read before sending, so this failure hits the read after it.
  await phone.next({ path: '/dynamic/dynamic-reply-list', status: 500 })
  await write(phone, '收到')
  // The answer was saved, so success is told and the field is emptied although the list could not
  // be read again. Keeping the words would invite a second sending.
  await told(phone, '回复成功')
  await expect(phone.top.getByRole('textbox', { name: '评论' })).toHaveText('')

  // The newest comment stands first, so this removes the one just written: 26 become 25, in the
  // list and in the number above it.
  await comments.first().getByRole('button', { name: '删除' }).click()
  await confirm(phone)
  await expect(comments).toHaveCount(25)
  await expect(phone.top.getByText('共 25 条评论')).toBeVisible()

  // The anchor picks the button whose name begins with the word; the line of names only ends with
  // it. The same button likes and takes the like back, so 12 goes to 13 and returns.
  await button(phone, /^赞/).click()
  await expect(phone.top.getByRole('button', { name: /小林.*共13人觉得很赞/ })).toBeVisible()
  await button(phone, /^赞/).click()
  await expect(phone.top.getByRole('button', { name: /共12人觉得很赞/ })).not.toContainText('小林')
  phone.errors.length = 0
})

test('only finished files leave with a post, and a lost video leaves the words', async ({ phone }) => {
  await phone.signIn('13800000003')
  await phone.open(release)
  await phone.shows('pages/subPack/dynamic/release')
  await button(phone, '发布').click()
  await told(phone, '内容、图片、视频请至少完善一种！')

  // As an iPhone takes it, and no Android shows it.
  await pick(phone, '添加图片', { name: 'a.heic', mimeType: 'image/heic', buffer: Buffer.from('ftypheic') })
  // The bytes are no picture that a browser can decode, so the file is turned down when it is
  // chosen and not when the post is sent.
  await told(phone, '图片打不开，请换一张')
  await pick(phone, '添加图片', file('1.png'))
  // The delay keeps the video unfinished long enough to tap publish in the meantime; the failure
  // afterwards makes it a lost video.
  await phone.next({ path: '/public/oss-configuration', delay: 1500, status: 500 })
  await pick(phone, '添加视频', film)
  // A post holds either pictures or a video, so choosing the video has removed the picture.
  await expect(phone.top.getByRole('button', { name: /删除图片/ })).toHaveCount(0)
  await button(phone, '发布').click()
  await told(phone, '视频解析中，请耐心等待')
  // The failed upload takes the video off the form, and publishing is open again for the words
  // alone.
  await expect(button(phone, '删除视频')).toHaveCount(0)

  await phone.top.getByRole('textbox').fill('只有字')
  await phone.top.getByRole('checkbox', { name: '同步到笔记' }).click()
  await button(phone, '新增标签').click()
  await phone.page.getByLabel('标签名称').fill('私')
  await spell(phone, '教')
  // It picks the word, and saves nothing.
  await phone.page.keyboard.press('Enter')
  // Had the Enter key saved the label, the dialog would be closed and this button gone.
  await confirm(phone)
  await expect(button(phone, '私教')).toBeVisible()
  await button(phone, '学员').click()
  await button(phone, '设置标签学员').click()
  await phone.page.getByText('删除', { exact: true }).click()
  await confirm(phone)
  await expect(button(phone, '学员')).toHaveCount(0)
  await phone.top.getByRole('radio', { name: '仅自己可见' }).click()
  await button(phone, '发布').click()
  await phone.shows('pages/dynamic/index')
  const { fields } = (await phone.requests('/dynamic/release-dynamic'))[0]!
  // The comparison is exact: neither the picture that was replaced nor the video that was lost may
  // leave a field behind.
  expect(fields).toEqual({ jurisdiction: '2', code: '1', content: '只有字', sync_note: '1', type: '' })

  await phone.open(release)
  await phone.shows('pages/subPack/dynamic/release')
  await pick(phone, '添加视频', film)
  await expect(phone.top.locator('video')).toBeVisible()
  await button(phone, '发布').click()
  await phone.shows('pages/dynamic/index')
  const { fields: sent } = (await phone.requests('/dynamic/release-dynamic'))[1]!
  // This time the video did arrive, so the post has another code and names the uploaded file by
  // its path.
  expect(sent).toMatchObject({ code: '2', oss: '1', img: [expect.stringMatching(/^Upload\/.*\.mp4$/)] })
  await expect(phone.top.locator('article').first().getByRole('button', { name: '播放视频' })).toBeVisible()
  phone.errors.length = 0
})

test('a post without an answer is out once', async ({ phone }) => {
  await phone.signIn()
  await phone.open(release)
  await phone.top.getByRole('textbox').fill('早安')
  // A slip of the thumb costs no words.
  await backKey(phone)
  await phone.page.getByRole('button', { name: '取消' }).click()
  await phone.shows('pages/subPack/dynamic/release')
  // The page reads the album once when it opens. Waiting for that keeps the drop set below for the
  // read that follows publishing.
  await expect.poll(() => phone.requests('/coach/details-album')).toHaveLength(1)
  // The post is made but its answer is lost, and so is the album in which the app looks for it.
  // All it can say is that the post may be out.
  await phone.next({ path: '/dynamic/release-dynamic', drop: true, done: true })
  await phone.next({ path: '/coach/details-album', drop: true })
  await button(phone, '发布').click()
  await told(phone, '可能已经发布')
  // Now the album can be read and contains the post, so the app moves on without a second request.
  await button(phone, '发布').click()
  await phone.shows('pages/dynamic/index')
  await expect(row(phone, '早安')).toHaveCount(1)
  expect(await phone.requests('/dynamic/release-dynamic')).toHaveLength(1)
  phone.errors.length = 0
})

test('a post\'s menu closes before its page, and a report is thanked for once it has arrived', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/index/circle')
  await button(phone, '横幅1').click()
  await phone.shows('pages/dynamic/index')
  const post = row(phone, '环湖 42 公里')
  const report = post.getByRole('button', { name: '举报' })
  // The back key and a tap beside the menu must both close the menu alone; the page under it
  // stays.
  for (const close of [() => backKey(phone), () => phone.page.touchscreen.tap(200, 300)]) {
    await post.getByRole('button', { name: '更多' }).click()
    await expect(report).toBeVisible()
    await close()
    await expect(report).toBeHidden()
    await phone.shows('pages/dynamic/index')
  }
  await post.getByRole('button', { name: '更多' }).click()
  await report.click()
  // The first report is refused, so the form has to stay open with its words for the second try.
  await phone.next({ path: '/resource/report', reply: { code: 2001, msg: '请稍后再试', data: '' } })
  await phone.page.getByRole('textbox', { name: '举报理由' }).fill('广告')
  await backKey(phone)
  const question = phone.page.getByText('系统检测到您的数据还未保存')
  await expect(question).toBeVisible()
  // The question lies over the form, which has a cancel button too; the last one belongs to the
  // question. Cancelling it returns to the form.
  await phone.page.getByRole('button', { name: '取消' }).last().click()
  await expect(question).toHaveCount(0)
  await phone.page.getByRole('button', { name: '确认' }).click()
  await told(phone, '请稍后再试')
  await phone.page.getByRole('button', { name: '确认' }).click()
  await told(phone, '我们已收到您的反馈')
  await expect(report).toBeHidden()
  // Both requests carry the same fields, so neither the question nor the refusal has cost any of
  // the words.
  expect((await phone.requests('/resource/report')).map(({ fields }) => fields)).toEqual(Array.from({ length: 2 }).fill({ id: '7014', code: '0', reason: '其他', describe: '广告' }))
})

test('videos go on after a failed page, and each has its own comments', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/subPack/util/playVideo/videoListPlay?id=5009&label_id=12&src=x')
  // A swipe needs a start, several moves and an end, so the touches are sent through the DevTools
  // protocol. The end must carry no points, which is why touch leaves out y there.
  const client = await phone.page.context().newCDPSession(phone.page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) => client.send('Input.dispatchTouchEvent', { type, touchPoints: y ? [{ x: 150, y }] : [] })
  async function swipe() {
    await touch('touchStart', 720)
    // The finger goes from 720 up to 200, a way of 520 px in five steps.
    for (const y of [690, 600, 450, 300, 200])
      await touch('touchMove', y)
    await touch('touchEnd')
  }
  const inSight = (name: string) => expect(phone.top.getByText(name, { exact: true })).toBeInViewport()
  const path = '/circle/video-list'

  await inSight('@攀岩新手周')
  await button(phone, /^评论/).first().click()
  // This draft stays with the first video; the last check opens the comments of another one and
  // expects an empty field.
  await phone.top.getByRole('textbox', { name: '评论' }).fill('没发出去的话')
  await backKey(phone)
  await expect(phone.top.getByText('评论列表')).toBeHidden()
  // The failure is set before the first swipe, so it meets the next page of videos, whenever the
  // list asks for it.
  await phone.next({ path, status: 500 })
  for (const circle of ['@西溪桨板皮划艇', '@外滩滑板', '@滨江篮球局'])
    await swipe().then(() => inSight(circle))
  await told(phone, '数据获取失败')
  // However many videos the list has, no more than three players exist at a time.
  expect(await phone.top.locator('video').count()).toBeLessThanOrEqual(3)
  await swipe()
  // The first page, the failed one and its repetition make three requests; the next swipe after
  // the failure is enough to ask again.
  await expect.poll(async () => (await phone.requests(path)).length).toBe(3)
  await expect.poll(() => phone.top.locator('.van-swipe-item').count()).toBe(8)
  await swipe()
  // With a player before and one after it, the video in sight is the second, and it must be
  // running.
  await expect(phone.top.locator('video').nth(1)).toHaveJSProperty('paused', false)
  await phone.top.getByRole('button', { name: '评论' }).nth(1).click()
  await expect(phone.top.getByRole('textbox', { name: '评论' })).toHaveText('')
  phone.errors.length = 0
})
