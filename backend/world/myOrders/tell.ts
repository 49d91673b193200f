import { serviceSays } from '../../delivery'
import { tip } from '../tip'

/** Whoever's order has changed reads it from customer service, with the way to all of their orders. */
export function tell(user_id: string, message: string) {
  serviceSays(user_id, { message, ...tip([['查看订单', 'subPack/user/recruit/allRecruit', '']]) })
}
