/*
 * Checks how applications of venues and merchants move from sent to decided, and what others see
 * meanwhile. The requests act for the applicant, and dev('decide') stands in for the decision: it
 * approves without a reason and refuses with one. Both tests depend on their order of steps, as
 * each answer follows from the state left before.
 */
import { expect, it } from 'vitest'
import { useBackend } from './testClient'

const { call, dev, signIn } = useBackend()

const venue = { 'cover': 'a.png', 'name': '江边球馆', 'lat': '30.2', 'lng': '120.2', 'city': '杭州市', 'address_str': '江边', 'tel': '13800000001', 'type': '1', 'business_hours': '+全天', 'rotation_display_img[0]': 'b.png' }
const shop = { code: '1', identity: '1', license: 'paper.png', qualification: 'door.png', address: '江边', introduction: '茶和咖啡', room_id: '' }

it('takes an application only where its state allows it', async () => {
  const lin = await signIn()
  const send = async (path: string, fields = venue) => (await call(`/home/${path}`, fields, lin)).msg
  expect(await send('venue-information-again')).toBe('操作失败，请刷新后再试')
  // An application that is refused for its fields leaves nothing waiting, or the next one could
  // not succeed.
  expect(await send('venue-settlement', { ...venue, tel: '1' })).toBe('请完善入驻信息')
  expect(await send('venue-settlement')).toBe('操作成功！')
  expect(await send('venue-settlement')).toBe('审核中，请耐心等待')
  await dev('decide', { user_id: '1001', reason: '地址不清楚' })
  expect((await call('/home/info?code=1', undefined, lin)).data.audit_status_venue).toEqual({ audit_status: '2' })
  // Sending again, turned down at the start, is open now because the application was refused.
  expect(await send('venue-information-again')).toBe('操作成功！')
})

it('shows others what passed last of a merchant, and never the papers', async () => {
  const [lin, jie] = [await signIn(), await signIn(2)]
  // Read with the login of another user, since owners may see more of themselves.
  const seen = async () => (await call('/lug/details?user_id=1001', undefined, jie)).data.details
  expect((await call('/clubs/operate', { ...shop, room_id: '202' }, lin)).msg).toBe('只能关联自己的圈子')
  await call('/clubs/operate', shop, lin)
  expect((await seen()).is_clubs_info).toBe('')
  await dev('decide')
  expect((await call('/clubs/list?page=1&num=20')).data.list).toContainEqual(expect.objectContaining({ user_id: '1001', introduction: '茶和咖啡' }))
  await call('/clubs/operate', { ...shop, code: '2', qualification: 'new.png' }, lin)
  await dev('decide', { reason: '照片不清楚' })
  // The refused change leaves the approved picture in place.
  expect((await seen()).is_clubs_info).toEqual({ room_id: '', qualification: ['door.png'] })
  // The whole answer is searched as text, so the licence is found in whatever field it might turn
  // up.
  expect(JSON.stringify(await seen())).not.toContain('paper.png')
})
