/*
 * Plays the applications of a merchant, a coach and a venue from the first incomplete form to
 * approval. Each test fills in the form with `go` and uploads, submits it, lets `phone.review`
 * refuse or accept it, and then checks the page and the request bodies. Answers are dropped or
 * refused on the way, and the page has to end in the right state all the same. The order of the
 * steps matters, because every sheet must be confirmed or closed before the next line is tapped.
 */
import type { Phone } from './app'
import { expect, test } from './app'
import { file, fromAlbum, go, sent, talkTo, told } from './steps'

/**
 * Without a `name` the default of `file` decides what is picked. It returns as soon as the file is
 * chosen, so callers wait for the result themselves.
 */
async function upload(phone: Phone, button: string, name?: string) {
  await go(phone, button)
  await fromAlbum(phone, file(name))
}

/**
 * Usable on the merchant form alone, since it waits for that page after cropping.
 */
async function uploadCropped(phone: Phone, button: string) {
  await upload(phone, button)
  await phone.shows('pages/util/cropper')
  await go(phone, '确定')
  await phone.shows('pages/subPack/user/clubs/settled')
}

const line = (phone: Phone, name: string) => phone.top.locator(`[data-line="${name}"]`)
const merchant = '/pages/subPack/user/clubs/settled'

test('somebody applies as a merchant, mends what was refused, and publishes a home service', async ({ phone }) => {
  await phone.signIn()
  // Run twice with different outcomes: before approval it leads to the offer to become a merchant,
  // afterwards to the form for the service.
  const offerService = async () => {
    await talkTo(phone, '周三羽毛球夜场')
    await go(phone, '发布', '按摩')
  }
  await offerService()
  await go(phone, '成为商家')
  await phone.shows('pages/subPack/user/clubs/settled')
  await expect(phone.top.getByRole('radio', { name: '商户' })).toBeChecked()

  await go(phone, '提交')
  await told(phone, '请先上传营业执照')
  await go(phone, '营业执照')
  await upload(phone, '请上传图片')
  await go(phone, '确认', '店铺照片')
  await uploadCropped(phone, '请上传图片')
  await go(phone, '确认', '所在地')
  await phone.shows('pages/subPack/select/city')
  await phone.top.getByText('杭州市', { exact: true }).first().click()
  await phone.shows('pages/subPack/user/clubs/settled')
  // A pair fills a field and a plain string taps a button. The text is typed and then cancelled,
  // so submitting must still find the introduction missing.
  await go(phone, '简介', ['简介', '运动后的放松'], '取消', '提交')
  await told(phone, '请先完善简介')
  await go(phone, '简介', ['简介', '运动后的放松'], '确认', '关联圈子', '周三羽毛球夜场', '确认')
  // The application arrives, its answer does not.
  await phone.next({ path: '/clubs/operate', drop: true, done: true })
  await go(phone, '提交')
  // Success is told although no answer came, so the page must have learned about the stored
  // application in another way.
  await told(phone, '入驻成功，请将前往实名认证')
  await phone.shows('pages/subPack/user/coach/realName')

  // A review with a reason refuses the application; the one without a reason further down accepts
  // it.
  await phone.review({ subject: 'merchant', reason: '营业执照看不清' })
  await phone.open(merchant)
  await expect(phone.top.getByText('驳回原因：营业执照看不清')).toBeVisible()
  await go(phone, '营业执照', '删除图片1')
  await upload(phone, '请上传图片')
  await go(phone, '确认', '提交')
  await expect(phone.top.getByText('您提交的资料正在审核中')).toBeVisible()
  const applications = await sent(phone, '/clubs/operate')
  // Takes the first and the last request, so the comparison does not depend on how many were sent
  // in between. The code changes from '1' for a new application to '2' for a mended one.
  const [first, second] = [applications[0], applications.at(-1)]
  expect(first).toMatchObject({ code: '1', identity: '1', address: '杭州市', room_id: '201', introduction: '运动后的放松' })
  // The shop photos were not touched and must keep their paths, while the licence was replaced and
  // needs a new one.
  expect(second).toMatchObject({ code: '2', qualification: first!.qualification })
  expect(second!.license).not.toBe(first!.license)
  expect(await sent(phone, '/public/delete'), 'what was sent belongs to the application').toEqual([])

  const friend = await phone.second()
  const seen = () => friend.get('/lug/details', { user_id: '1001' })
  expect((await seen()).details.is_clubs_info).toBe('')
  await phone.review({ subject: 'merchant' })
  expect(await seen()).toMatchObject({ details: { is_clubs: '1', is_clubs_info: { room_id: '201', qualification: [first!.qualification] } } })
  // Searches the whole answer as text, so the licence would be noticed in whichever field it
  // turned up.
  expect(JSON.stringify(await seen())).not.toContain(second!.license)
  await friend.open('/pages/user/details?user_id=1001')
  await expect(friend.top.getByText('商家认证')).toBeVisible()

  await offerService()
  await go(phone, ['个人简介', '十年经验'], ['按摩内容', '肩颈放松'], ['价格：', '128'], ['时长：', '40'], '服务时段', '选择开始时间', '确认', '选择结束时间', '确认', '确定', '位置', '确定', '上传证书')
  await upload(phone, '证书上传')
  await go(phone, '确定', '上传个人形象照片/视频')
  await upload(phone, '图片上传')
  await go(phone, '确定', '发布')
  await told(phone, '发布成功')
  phone.errors.length = 0
})

/** From another page: what waited may have been decided meanwhile. */
async function comeBack(phone: Phone) {
  await phone.open('/pages/util/setUp')
  await go(phone, '返回')
}

test('a coach finds what is missing, applies, changes it after a refusal and passes', async ({ phone }) => {
  await phone.signIn()
  await phone.open('/pages/subPack/user/coach/settled')
  // Ends up as '12.34' in the request: the leading zero goes, and the third decimal is cut off.
  await line(phone, 'price').getByRole('textbox').fill('012.345')
  await go(phone, '提交认证')
  await told(phone, '请先完善头像（封面图片）')
  // The message alone is not enough; the page must also scroll to the line it is about.
  await expect(line(phone, 'cover')).toBeInViewport()
  await upload(phone, '添加图片')
  await go(phone, ['昵称', '林教练'], '性别', '确认', '生日', '确认', ['身高', '178'], ['体重', '68'], ['联系电话', '12800000001'], '提交认证')
  await told(phone, '请正确输入电话号码')
  // As it comes from the address book.
  await go(phone, ['联系电话', ''])
  // Inserted in one piece like a paste. The country code and the spaces are removed, which leaves
  // the eleven digits checked next.
  await phone.page.keyboard.insertText('+86 138 0000 0001')
  await expect(phone.top.getByLabel('联系电话')).toHaveValue('13800000001')
  await go(phone, '教练类型', '确认', '擅长', '步伐', '单打', '关闭')
  await expect(line(phone, 'label')).toContainText('步伐（2）')
  await go(phone, '教练类型')
  await phone.page.getByText('游泳教练').click()
  await go(phone, '确认', '提交认证')
  // A different type of coach has other specialities, so the two chosen before are dropped and
  // must be chosen anew.
  await told(phone, '请先选择擅长')
  await go(phone, '擅长', '蛙泳', '关闭', '入行时间', '确认', '教练证书')
  await upload(phone, '上传证书')
  await go(phone, '确认', '周教学时间', '周三', '周一', '关闭')
  // Shown in the order of the week, whereas the request keeps the order of the taps: Wednesday,
  // then Monday gives '3,1'.
  await expect(line(phone, 'week_time')).toContainText('周一、周三')
  await go(phone, '日教学时间', '开始时间', '确认', '结束时间', '确认', '关闭')

  await go(phone, '返回')
  await expect(phone.top.getByText('系统检测到您的数据还未保存')).toBeVisible()
  // The application arrives, its answer does not.
  await phone.next({ path: '/home/coaches-stationed', drop: true, done: true })
  await go(phone, '取消', '提交认证')
  await expect(phone.top.getByText('审核中，请耐心等待')).toBeVisible()
  phone.errors.length = 0
  await expect(phone.top.getByRole('button', { name: '修改信息' })).toBeHidden()
  // An array is matched with its length, so this also proves that the application was sent once
  // despite the lost answer.
  expect(await sent(phone, '/home/coaches-stationed')).toMatchObject([{ name: '林教练', type: '2', label: '202', week_time: '3,1', day_start_time: '09:00', day_end_time: '21:00', price: '12.34', details_written_words: '' }])

  await phone.review({ subject: 'coach', reason: '证书过期' })
  await comeBack(phone)
  await expect(phone.top.getByText('未通过审核')).toBeVisible()
  // Only the name is changed. The speciality and the days must come back from the stored
  // application, and the request goes to a path of its own.
  await go(phone, '修改信息', ['昵称', '小林教练'], '提交认证')
  await expect(phone.top.getByText('审核中，请耐心等待')).toBeVisible()
  expect(await sent(phone, '/home/coach-information-again')).toMatchObject([{ name: '小林教练', label: '202', week_time: '3,1' }])
  await phone.review({ subject: 'coach' })
  await comeBack(phone)
  await expect(phone.top.getByText('已通过审核')).toBeVisible()
  await go(phone, '实名认证')
  await phone.shows('pages/subPack/user/coach/realName')
})

test('a venue applies with a film, and changes what has passed', async ({ phone }) => {
  await phone.signIn()
  // Without the parameters the form cannot be offered, so there must be a way to reload and no
  // button to submit.
  await phone.next({ path: '/home/venue-settlement-param', reply: { code: 2001, msg: '系统繁忙', data: '' } })
  await phone.open('/pages/subPack/user/venue/settled')
  await expect(phone.top.getByRole('button', { name: '提交认证' })).toBeHidden()
  await go(phone, '重新加载')
  await upload(phone, '添加图片')
  await go(phone, ['场馆名称', '江边球馆'], '场馆类型', '羽毛球馆', '关闭', ['联系电话', '13800000001'], '轮播图片/视频')
  // What cannot be a film goes away again, and holds nothing up.
  await upload(phone, '上传视频', 'a.avi')
  await told(phone, '上传失败')
  await go(phone, '删除视频1')
  await upload(phone, '上传视频', 'a.mp4')
  await go(phone, '确认', '提交认证')
  await told(phone, '请完善营业时间')
  await go(phone, '营业时间', '周日', '周六', '开始时间', '确认', '结束时间', '确认', '关闭')
  await expect(line(phone, 'hours')).toContainText('周六,周日 09:00 21:00')
  await go(phone, '提交认证')
  await expect(phone.top.getByText('审核中，请耐心等待')).toBeVisible()
  // Days and times are joined with a plus sign. The days stand in the order they were tapped,
  // Sunday first, although the line shows Saturday first.
  expect(await sent(phone, '/home/venue-settlement')).toMatchObject([{ name: '江边球馆', type: '1', business_hours: '周日,周六+09:00-21:00' }])
  await phone.open('/pages/util/setUp')
  await phone.top.getByText('实名认证').click()
  await phone.shows('pages/subPack/user/venue/realName')
  await go(phone, '返回')
  await phone.shows('pages/util/setUp')
  await go(phone, '返回')

  await phone.review({ subject: 'venue' })
  await comeBack(phone)
  // Choosing the whole day replaces the times and leaves the days: '09:00-21:00' becomes '全天'
  // after the same plus sign.
  await go(phone, '修改信息', '营业时间', '全天', '关闭', '提交认证')
  await expect(phone.top.getByText('审核中，请耐心等待')).toBeVisible()
  expect(await sent(phone, '/home/venue-info-modify')).toMatchObject([{ business_hours: '周日,周六+全天' }])
})
