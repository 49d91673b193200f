/*
 * Makes a token of user id, random serial and seal at login and finds the person by it later,
 * unless the token has been ended.
 */
import type { Member } from './world/people/people'
import { createHmac, randomBytes } from 'node:crypto'
import { local } from '../contract/local'
import { people } from './world/people/people'
import { table } from './world/table'

const ended = table<string>(() => [])

/** Tokens carry their own proof, so that a restart of the server signs nobody out. */
const proof = (login: string) => createHmac('sha256', local.signAppKey).update(login).digest('hex').slice(0, 32)

export function startLogin(user: Member) {
  const login = `${user.user_id}-${randomBytes(6).toString('hex')}`
  return `${login}-${proof(login)}`
}

export function endLogin(token: string) {
  ended.push(token)
}

export function userOf(token: string): Member | undefined {
  const [user_id, serial, seal] = token.split('-')
  // The seal of an ended token still fits, so the list decides. Whoever has no phone is not found
  // either.
  return seal === proof(`${user_id}-${serial}`) && !ended.includes(token)
    ? people.find(person => person.user_id === user_id && !!person.phone)
    : undefined
}
