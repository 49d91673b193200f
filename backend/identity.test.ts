/*
 * Takes a newly registered person through the two ways of proving who they are: as an individual
 * with papers, a face check and a photo, and as a company whose account receives an amount that
 * must be named. After each step the status endpoints are read again, so the tests fix which step
 * moves which status. Decisions that a reviewer would make come from `dev`, and `open` visits the
 * face page without a login.
 */
import { expect, it } from 'vitest'
import { useBackend } from './testClient'

const { call, dev, open } = useBackend()

const papers = { name: '林晓', identityType: '0', identity: '110105199003072316', mail: '', mobile: '', identity_positive: '', identity_reverse: '' }
/**
 * Signing in with a telephone number and a code gives a token; wrapped as `auth` it serves as the
 * login for the calls that follow.
 */
const newcomer = async () => ({ auth: (await call('/logreg/sign', { username: '13900000001', code: '246810', app: '1', agreement: '1' })).data.token as string })

it('knows somebody by papers, face and photo', async () => {
  const login = await newcomer()
  // Joins four statuses into one string: name, papers, photo, and the review of the photo. The
  // last place stays empty until a photo was sent, since `join` writes undefined as nothing.
  const standing = async () => {
    const [info, name, photo] = await Promise.all(['/home/info?code=1', '/real-auth/real-name-status', '/real-auth/real-person?code=1'].map(path => call(path, undefined, login)))
    return [info.data.real_name, name.data.status, info.data.real_person, photo.data.review_status].join()
  }
  const send = (fields: object = {}) => call('/real-auth/person-face-recognition', { ...papers, ...fields }, login)
  const face = () => call('/real-auth/create-face-url', { is_app: '1' }, login)

  expect((await face()).code).toBe(2001)
  // The birth date sits in digits 7 to 14. Reckoned from the current year, it makes the person ten
  // at most, however late the test runs.
  await send({ identity: `110105${new Date().getFullYear() - 10}03072316` })
  expect((await face()).msg).toContain('未满18周岁')
  expect(await standing()).toBe('0,0,0,')
  // The older form of the number has 15 digits and a two-digit year: 900307 is 7 March 1990, so
  // this person is of age.
  await send({ identity: '110105900307231' })
  expect((await face()).code).toBe(200)

  await send()
  const { face_recognition_url: url } = (await face()).data
  const path = new URL(url).pathname
  expect(await (await open(path)).text()).toContain('开始识别')
  // Opening the page alone proves nothing: the papers stand at '1' until the page is posted.
  expect(await standing()).toBe('0,1,0,')
  expect((await open(path, { method: 'POST' })).status).toBe(204)
  // The address works for one recognition and is gone afterwards.
  expect((await open(path, { method: 'POST' })).status).toBe(404)
  expect(await standing()).toBe('1,3,0,')

  const photo = () => call('/real-auth/real-person', { picture: 'uploads/me.png' }, login)
  await photo()
  // A decision with a reason turns the photo down; the one below without a reason accepts it.
  await dev('decide', { reason: '没有露出正脸' })
  expect((await call('/real-auth/real-person?code=1', undefined, login)).data.reason_failure).toBe('没有露出正脸')
  await photo()
  expect(await standing()).toBe('1,3,0,0')
  await dev('decide')
  expect(await standing()).toBe('1,3,1,1')
})

it('knows a company by the amount that arrived at its account', async () => {
  const login = await newcomer()
  const company = async () => (await call('/real-auth/real-name-status', {}, login)).data
  const account = (bankCard: string, is_reset = '0') => call('/real-auth/corporate-account-audit', { bankCard, bankName: '中国银行', bankAreaCode: '3310', braBankName: '', is_reset }, login)
  const compare = async (money: string) => (await call('/real-auth/check-money', { money }, login)).code
  // Picks the amount out of the message text, as its first run of digits and dots.
  const amount = async () => (await call('/real-auth/pay-auth-query', {}, login)).data.msg.match(/[\d.]+/)[0]

  await call('/real-auth/business-information-comparison', { name: '杭州晓林体育', identity: '91330100MA27X0000X', legalPerson: '林晓', legalPersonIdentity: papers.identity, business_license: 'uploads/license.png', mail: '', mobile: '' }, login)
  await account('6222000011110000')
  expect(await company()).toMatchObject({ status: '2', pay_status: '3', reset_cardnum_count: '0' })
  await account('6222000011112222', '1')
  expect(await company()).toMatchObject({ pay_status: '1', reset_cardnum_count: '1' })
  // The account can be replaced once; a second replacement is refused with 2000.
  expect((await account('6222000011113333', '1')).code).toBe(2000)

  // An empty amount is turned away with 2000 and does not count as a try, so the count below is 1
  // and not 2.
  expect([await compare(''), await compare('1.00')]).toEqual([2000, 2001])
  expect((await company()).compare_count).toBe('1')
  // Tries two to six. After the sixth wrong amount the count is back at 0 and the company can
  // still be confirmed, so the amount is read again only after this.
  for (let count = 2; count <= 6; count++)
    await compare('1.00')
  expect(await company()).toMatchObject({ status: '2', compare_count: '0' })
  expect(await compare(await amount())).toBe(200)
  expect((await company()).status).toBe('3')
  expect((await call('/home/info?code=1', undefined, login)).data.real_name).toBe('1')
})
