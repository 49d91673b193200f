/*
 * Merges three handler tables into one; should two of them hold the same route, the later spread
 * wins.
 */
import type { ChatEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import { contacts } from './contacts'
import { conversations } from './conversations'
import { sending } from './messages'

export const chat: Handlers<keyof ChatEndpoints> = { ...conversations, ...sending, ...contacts }
