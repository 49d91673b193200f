/*
 * Saves a form as one user and reads the matching page as two. The saver must find the new words
 * there, while the other user's page must stay as it was, character for character.
 */
import { expect, it } from 'vitest'
import { useBackend } from './testClient'

const { call, get, signIn } = useBackend()

it.each([
  ['address', '/home/address-mod', { id: '1', name: '林晓', tel: '13800000001', address: '北山街', detailed_address: '8号', default: '1' }, '/home/address-list', '北山街'],
  ['health record', '/home/my-health-info-mod', { height: '181' }, '/home/my-health-info', '"181"'],
  ['profile', '/home/user-info-modify', { 'name': '小林', 'sex': '1', 'type[0]': '1', 'introduction': '周三见' }, '/home/get-user-info', '周三见'],
])('a saved %s is the own one, whoever the form names', async (_, save, form, path, words) => {
  const [lin, stranger] = [await signIn(1), await signIn(14)]
  const read = async (login: typeof lin) => JSON.stringify(await get(login, path, { page: '1', num: '10' }))
  // Read before the save, as the text to compare with afterwards.
  const theirs = await read(stranger)
  expect((await call(save, form as Record<string, string>, lin)).code).toBe(200)
  // Shows that the save took effect; a form that was accepted and dropped would pass the check
  // below.
  expect(await read(lin)).toContain(words)
  expect(await read(stranger)).toBe(theirs)
})
