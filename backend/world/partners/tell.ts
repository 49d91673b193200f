import type { Appointment } from './appointments'
import { deliver } from '../../delivery'
import { personOf } from '../people/people'
import { tip } from '../tip'

/** Each step is a line in the talk of the two; its button leads to the appointments, to which nothing else does. */
export function tell({ offer, user_id }: Appointment, from: string, message: string) {
  const to = from === user_id ? offer.user_id : user_id
  deliver('friend', personOf(from)!, to, { message, ...tip([['我的搭子', 'subPack/order/index', '']]) })
}
