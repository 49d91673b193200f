/*
 * Checks `switcherList` with account '7' saved twice: it shows once, '9' moves ahead when signed
 * in, and otherwise the saved order stays.
 */
import { expect, it } from 'vitest'
import { switcherList } from './accounts'

it('puts the signed-in account first and shows each once', () => {
  const account = (user_id: string, username: string) => ({ user_id, username, name: '', picture: '' })
  const saved = [account('7', 'a'), account('9', 'b'), account('7', 'a'), account('8', 'c')]
  const names = (user_id?: string) => switcherList(saved, user_id).map(({ username }) => username)
  expect(names('9')).toEqual(['b', 'a', 'c'])
  expect(names()).toEqual(['a', 'b', 'c'])
})
