import { once, onPhone } from '@/common/once'
import { hasLeft } from '@/store/modules/order/records'

interface Taking { had: number, amount: number, at: number }

/** Takes an amount out of an account once. After a lost answer what is `left` there tells, unless something else has been taken since. */
export function takeOnce(account: string, left: () => Promise<number>) {
  const memory = onPhone<Taking>(account)
  const take = once<Taking>(async ({ had, amount, at }) =>
    (memory.get('last')?.at ?? 0) > at ? undefined : hasLeft(had, amount, await left()), memory)

  return async <T>(had: number, amount: number, same: string, send: () => Promise<T>) => {
    const taking = { had, amount, at: Date.now() }
    const outcome = await take(taking, send, same)
    memory.set('last', taking)
    return outcome
  }
}
