/*
 * Drives simulated phones through the verification of a person or a company: papers, face, photo
 * and bank account. The tests queue a failure or a prepared answer with phone.next before the tap
 * that causes the request, then check the page and afterwards what sent has recorded. pick and
 * pickFace hand over files from any form that asks for them. Where failures were provoked,
 * phone.errors is emptied in place.
 */
import type { Phone } from './app'
import { Buffer } from 'node:buffer'
import { expect, test } from './app'
import { button, file, fromAlbum, sent, told } from './steps'

const realName = 'pages/subPack/user/coach/realName'
const film = { name: 'me.mp4', mimeType: 'video/mp4', buffer: Buffer.from('frames') }
const number = '110105199003072316'

async function pick(phone: Phone, name: string, chosen = file()) {
  await button(phone, name).click()
  await fromAlbum(phone, chosen)
}

/**
 * Works from whichever page offers 真人头像: the route is read before the cropper covers it, and the
 * return is checked against that same route.
 */
async function pickFace(phone: Phone) {
  const route = (await phone.route())!
  await pick(phone, '真人头像')
  await phone.shows('pages/util/cropper')
  await expect(button(phone, '确定')).toBeEnabled()
  await button(phone, '确定').click()
  await phone.shows(route)
  // Without exact the name would match as a part too, and the button 删除图片1 could be found as well.
  await expect(phone.top.getByRole('button', { name: '图片1', exact: true })).toBeVisible()
}

/** Neither the phone holds it, nor does a friend hear of it. */
async function keepsSecret(phone: Phone, friend: Phone, user_id: string, secrets: string[]) {
  // JSON.stringify leaves Chinese characters as they are, so a name such as 林晓 is found inside a
  // longer value too.
  const stored = await phone.page.evaluate(() => JSON.stringify({ ...localStorage, ...sessionStorage }) + location.href)
  const seen = await Promise.all(['/home/user-info', '/lug/details'].map(path => friend.get(path, { user_id })))
  for (const secret of secrets)
    expect(stored + JSON.stringify(seen)).not.toContain(secret)
}

/** A person with a number that nobody had before. */
async function newcomer(phone: Phone) {
  // Ends on the real-name page, and the caller goes on from there without opening anything.
  await phone.open('/pages/login/register')
  await phone.top.getByRole('checkbox').click()
  await phone.top.getByPlaceholder('请输入手机号').fill('13912345678')
  await phone.top.getByPlaceholder('请输入验证码').fill('246810')
  await button(phone, '验证并登录').click()
  await phone.shows('pages/subPack/util/account/personalInfo')
  await button(phone, '跳过').click()
  await phone.shows(realName)
}

test('a new number becomes a verified person, and a friend gets through to them', async ({ phone }) => {
  await newcomer(phone)
  const lin = await phone.second('13800000001')
  // 1015 is the id that the new person is expected to have received, so newcomer has to be done
  // before this.
  await lin.open('/pages/user/details?user_id=1015')
  await button(lin, '联系TA').click()
  await lin.shows('pages/subPack/chat/chat')
  // The call is refused while the papers are missing. The same tap at the end of the test makes
  // the other phone ring.
  await button(lin, '通话').click()
  await expect(lin.top).toContainText('还未实名认证')
  await button(lin, '邀请').click()

  // Two refusals come first: the unticked agreement, then a name in Latin letters. The form takes
  // 林晓 afterwards without the number being entered again.
  await button(phone, '下一步').click()
  await told(phone, '请先勾选协议')
  await phone.top.getByRole('checkbox').click()
  await phone.top.getByLabel('姓名').fill('Lin')
  await phone.top.getByLabel('证件号', { exact: true }).click()
  // The number is tapped in key by key, 18 buttons in all, where the next test fills in its other
  // paper as text.
  for (const digit of number)
    await button(phone, digit).click()
  await phone.page.mouse.click(200, 120)
  await button(phone, '下一步').click()
  await told(phone, '请输入正确的姓名')
  await phone.top.getByLabel('姓名').fill('林晓')
  await button(phone, '下一步').click()

  await button(phone, '点击进行人脸识别').click()
  await phone.shows('pages/subPack/user/coach/face-recognition')
  // A tap into a frame that still moves misses.
  await expect(phone.top).not.toHaveClass(/enter-active/)
  await phone.page.frameLocator('iframe').getByRole('button', { name: '开始识别' }).click()
  await phone.shows(realName)
  await button(phone, '前往真人认证').click()
  await button(phone, '提交').click()
  await told(phone, '请上传真人头像')
  await pickFace(phone)
  // done lets the server carry out the request while drop loses its answer, so the page has to
  // show the review as running without having heard of its success.
  await phone.next({ path: '/real-auth/real-person', drop: true, done: true })
  await button(phone, '提交').click()
  await expect(phone.top).toContainText('真人认证审核中，请耐心等待...')
  phone.errors.length = 0

  // A review with a reason is a refusal, and the reason comes back on the page. The call without
  // one further down ends in 已认证.
  await phone.review({ reason: '照片太暗' })
  await button(phone, '返回').click()
  await phone.top.getByText('我的', { exact: true }).click()
  await button(phone, '系统设置').click()
  await phone.shows('pages/util/setUp')
  await phone.top.getByText('实名认证').click()
  await button(phone, '前往真人认证').click()
  await expect(phone.top).toContainText('未通过原因：照片太暗')
  await button(phone, '重新认证').click()
  await pickFace(phone)
  await button(phone, '提交').click()
  await expect(phone.top).toContainText('真人认证审核中')
  await phone.review()
  await button(phone, '返回').click()
  await expect(phone.top).toContainText('已认证')

  await button(lin, '通话').click()
  await lin.page.getByRole('dialog').getByRole('button', { name: '语音通话' }).click()
  await phone.shows('pages/subPack/util/callReminder')

  const [{ picture }] = await sent(phone, '/real-auth/real-person')
  expect(await phone.requests('/public/oss-configuration'), 'nothing but the cropped face has left the phone').toEqual([])
  await keepsSecret(phone, lin, '1015', [number, '林晓', picture])
})

test('other papers have letters, and who must stay, stays', async ({ phone }) => {
  await phone.signIn('13800000001')
  // data is spread last and wins over the defaults: status({ business: '1' }) still answers with
  // status '0' and skip '1'. Nine times keeps the answer in force if the page asks again.
  const status = (data: object, times = 9) => phone.next({ path: '/real-auth/real-name-status', times, reply: { code: 200, msg: '', data: { status: '0', skip: '1', business: '', txt: '', ...data } } })

  // Nothing is known yet: there is a way back, another try, and nothing to send.
  await phone.next({ path: '/real-auth/real-name-status', status: 500 })
  await phone.open(`/${realName}`)
  await expect(button(phone, '下一步')).toBeHidden()
  await status({ business: '1', txt: '今晚系统维护' })
  await button(phone, '重新加载').click()
  await expect(phone.top).toContainText('商家请使用法人身份证')
  await expect(phone.top).toContainText('今晚系统维护')
  await expect(button(phone, '跳过')).toBeHidden()
  await button(phone, '返回').click()
  await expect(phone.top).toContainText('请先完成实名和真人认证。')
  await button(phone, '确认').click()
  await phone.shows(realName)

  await phone.top.getByRole('checkbox').click()
  await phone.top.getByLabel('姓名').fill('Chan Tai-man')
  await phone.top.getByRole('button', { name: '证件号类型' }).click()
  await phone.page.getByText('港澳居民往来内地通行证').click()
  await phone.page.getByText('确认').click()
  await phone.top.getByLabel('证件号', { exact: true }).fill('H12345678')
  await phone.next({ path: '/real-auth/person-face-recognition', reply: { code: 2001, msg: '姓名与证件号不一致', data: '' } })
  await button(phone, '下一步').click()
  await told(phone, '个人身份信息：姓名与证件号不一致')
  // toMatchObject compares the length of a list as well, so this also shows that one request went
  // out, with the chosen paper as type B.
  expect(await sent(phone, '/real-auth/person-face-recognition')).toMatchObject([{ name: 'Chan Tai-man', identityType: 'B', identity: 'H12345678' }])
  phone.errors.length = 0
})

test('a face that is refused leads back to the papers, and only its own frame ends the page', async ({ phone }) => {
  await phone.signIn('13800000011')
  const answer = (data: unknown, code = 200, msg = '') => phone.next({ path: '/real-auth/create-face-url', reply: { code, msg, data } })
  const face = '/pages/subPack/user/coach/face-recognition'
  // Both ways out of the face page, after the refusal and after the finished message, are expected
  // to lead here, so it is opened first.
  await phone.open('/pages/util/setUp')

  await answer('', 2001, '未满18周岁')
  await phone.open(face)
  await expect(phone.top.getByRole('alert')).toContainText('未满18周岁')
  await button(phone, '修改信息').click()
  await phone.shows('pages/util/setUp')

  // An address that would run as script must not get into the frame; the page has to offer another
  // try instead.
  await answer({ face_recognition_url: 'javascript:alert(1)' })
  await phone.open(face)
  await expect(button(phone, '重新加载')).toBeVisible()
  await answer({ face_recognition_url: `${phone.origin}/face/none` })
  await button(phone, '重新加载').click()
  await expect(phone.page.frameLocator('iframe').getByText('链接已失效')).toBeVisible()
  // The same message is sent twice, and what differs is the sending window. From the page to
  // itself it must change nothing; from within the frame to its parent it ends the page.
  await phone.page.evaluate(() => window.postMessage('finished', '*'))
  await phone.shows(face.slice(1))
  await phone.page.frames().at(-1)!.evaluate(() => parent.postMessage('finished', '*'))
  await phone.shows('pages/util/setUp')
  phone.errors.length = 0
})

test('photo and film go to the reviewer once', async ({ phone }) => {
  // Named, but nobody has seen a photo yet.
  await phone.signIn('13800000011')
  await phone.open('/pages/util/setUp')
  await phone.next({ path: '/real-auth/real-person', status: 500 })
  await phone.open('/pages/subPack/user/veracity/index')
  await expect(button(phone, '立即认证')).toBeHidden()
  await button(phone, '重新加载').click()
  await button(phone, /^头像正面照示例/).click()
  await button(phone, '知道了，马上上传').click()
  await pickFace(phone)
  // A face stays until its owner gives it up, and then nowhere.
  await button(phone, '关闭').click()
  await button(phone, /^头像正面照示例/).click()
  await button(phone, '知道了，马上上传').click()
  await expect(button(phone, '图片1')).toBeVisible()
  await button(phone, '关闭').click()
  await button(phone, '返回').click()
  await expect(phone.top).toContainText('您的数据还未保存')
  await button(phone, '确认').click()
  await phone.shows('pages/util/setUp')
  // The request may still be on its way when the page has gone, so it is polled for.
  await expect.poll(() => sent(phone, '/public/delete')).toMatchObject([{ url: expect.stringMatching(/^uploads\//) }])

  await phone.open('/pages/subPack/user/veracity/index')
  await button(phone, '立即认证').click()
  await pickFace(phone)
  await button(phone, '提交认证').click()
  await told(phone, '请进行人脸识别')
  // One that cannot be stored goes away again.
  await pick(phone, '人脸识别', { ...film, name: 'me.avi' })
  // Type and content are those of film, so the name ending in .avi alone makes the difference.
  // While the failed file is there, submitting is refused as well.
  await told(phone, '上传失败')
  await button(phone, '提交认证').click()
  await told(phone, '有文件上传失败')
  await button(phone, '删除视频1').click()
  await pick(phone, '人脸识别', film)
  // The film may still be uploading at the first tap, so the tap is repeated until the dialog
  // appears. Looking for the button first keeps a round from waiting for one that a successful
  // submission has removed.
  await expect(async () => {
    if (await button(phone, '提交认证').isVisible())
      await button(phone, '提交认证').click()
    await expect(phone.top.getByRole('dialog')).toContainText('审核中', { timeout: 1000 })
  }).toPass()
  await expect(button(phone, '提交认证')).toBeHidden()
  await expect(button(phone, '删除图片1')).toBeHidden()
  await button(phone, '关闭').click()
  await expect(button(phone, '立即认证')).toBeHidden()
  // However often the loop has tapped, a second request would make this list too long to match.
  // The picture goes as a path, the film as a whole address.
  expect(await sent(phone, '/real-auth/real-person')).toMatchObject([{
    code: '2',
    verification_code: expect.stringMatching(/^\d{4}$/),
    picture: expect.stringMatching(/^uploads\//),
    video_file: expect.stringMatching(/^http.*\.mp4$/),
  }])
  phone.errors.length = 0
})

test('a company is proven by what arrives at its account', async ({ phone }) => {
  await phone.signIn('13800000014')
  const field = (label: string) => phone.top.getByLabel(label)
  const row = (label: string) => phone.top.getByRole('button', { name: label, exact: true })
  const wheel = (title: string) => phone.page.getByRole('dialog', { name: title })
  // Waits until the wheel has gone, so that the next step does not meet it while it is closing.
  const settle = async (title: string, choice = '确认') => {
    await wheel(title).getByText(choice).click()
    await expect(wheel(title)).toBeHidden()
  }

  await phone.next({ path: '/real-auth/real-name-status', status: 500 })
  await phone.open('/pages/subPack/user/venue/realName')
  await expect(button(phone, '下一步')).toBeHidden()
  await button(phone, '重新加载').click()
  await button(phone, '下一步').click()
  await told(phone, '请填写公司名称')
  for (const [label, text] of [['公司名称', '杭州念念体育'], ['社会信用代码', '91330100MA27X0000X'], ['法人名称', '念念'], ['法人身份证号', number]] as const)
    await field(label).fill(text)
  await button(phone, '下一步').click()
  await told(phone, '请上传营业执照')
  await pick(phone, '上传营业执照')
  // The server has heard of it, and only its answer is lost.
  await phone.next({ path: '/real-auth/business-information-comparison', drop: true, done: true })
  // If the first form is still there after the lost answer, tapping again has to lead on to the
  // bank account. If the page has moved on by itself, there is nothing to tap.
  await expect(async () => {
    if (await field('公司名称').isVisible())
      await button(phone, '下一步').click()
    await expect(field('开户的银行卡号')).toBeVisible({ timeout: 1000 })
  }).toPass()

  // Confirms both wheels as they stand, so it counts on them to show 浙江省 and 杭州市. The button is
  // passed in because it reads 下一步 at first and 提交 on the correction.
  const account = async (card: string, send: string) => {
    await field('开户的银行卡号').fill(card)
    await row('银行名称').click()
    await button(phone, '招商银行').click()
    await button(phone, '关闭').click()
    await row('开户行所在市编码').click()
    await settle('开户行所在省')
    await settle('开户行所在市')
    await expect(phone.top).toContainText('浙江省 杭州市')
    await button(phone, send).click()
  }
  await account('6222000011110000', '下一步')
  await expect(phone.top).toContainText('账户不存在或户名不符')
  await button(phone, '修改信息').click()

  // A city belongs to its province.
  await row('开户行所在市编码').click()
  await settle('开户行所在省')
  await settle('开户行所在市')
  await row('开户行所在市编码').click()
  // The province is confirmed and the city then cancelled: 杭州市 must not stay behind with 广东省.
  // Afterwards 浙江省 is put back, because account expects it.
  await wheel('开户行所在省').getByText('广东省').click()
  await settle('开户行所在省')
  await settle('开户行所在市', '取消')
  await expect(phone.top).not.toContainText('杭州市')
  await row('开户行所在市编码').click()
  await wheel('开户行所在省').getByText('浙江省').click()
  await settle('开户行所在省')
  await settle('开户行所在市')
  await account('6222000011112222', '提交')
  await expect(phone.top).toContainText('6222 **** **** 2222')

  // left is the count shown before the attempt is used up: 6 at the first, 5 after the wrong
  // amount.
  const compare = async (money: string, left: number) => {
    await field('打款金额').fill(money)
    await button(phone, '下一步').click()
    await expect(phone.page.getByText(`您当前剩余比对次数为${left}次`)).toBeVisible()
    await phone.page.getByRole('button', { name: '确定' }).click()
  }
  await compare('1.00', 6)
  await told(phone, '金额不正确')
  await button(phone, '查询打款进度').click()
  const news = phone.page.getByText(/收款金额为/)
  // The right amount is not fixed in the test: it is the first run of digits and dots in the
  // notice.
  await compare((await news.textContent())!.match(/[\d.]+/)![0], 5)
  await expect(phone.top).toContainText('您已完成实名认证')

  await phone.open('/pages/util/setUp')
  await expect(phone.top).toContainText('已认证')
  const [{ business_license }] = await sent(phone, '/real-auth/business-information-comparison')
  await keepsSecret(phone, await phone.second(), '1014', [number, '6222000011112222', business_license])
  phone.errors.length = 0
})
