/*
 * Checks which offers a kind, its price and its payment state lead to, joined in their order. Rows
 * give only the fields that matter to them.
 */
import type { OrderKindDetails } from '@contract'
import { expect, it } from 'vitest'
import { offersOf } from './offers'

/**
 * One filled number is enough to count as having numbers.
 */
const numbers = { wechat: 'li******', tel: '' }

// The order of the rules decides: a home service without a price is not free and gets `book`, but
// once its contact is paid for, `numbers` comes first.
it.each<[string, Partial<OrderKindDetails>, string]>([
  ['an appointment, whatever it costs', { label_id: '5', money: '80', buy_static: '0', ...numbers }, 'signUp chat'],
  ['a consultation', { label_id: '9', money: '30', buy_static: '0' }, 'call'],
  ['a talk', { label_id: '11' }, 'call'],
  ['a task', { label_id: '14', money: '50' }, 'takeTasks'],
  ['a free contact', { label_id: '13', money: '0', buy_static: '0', ...numbers }, 'chat'],
  ['a contact that costs', { label_id: '13', money: '9.9', buy_static: '0', ...numbers }, 'reach chat'],
  ['a contact that is paid for', { label_id: '13', money: '9.9', buy_static: '1', ...numbers }, 'numbers chat'],
  ['a home service', { label_id: '15', money: '', buy_static: '0' }, 'book chat'],
  ['a home service whose contact is paid for', { label_id: '15', money: '5', buy_static: '1', tel: '138' }, 'numbers chat'],
  ['something to read', { label_id: '6', money: '', buy_static: '0' }, 'issues chat'],
])('offers for %s', (_, item, offers) => {
  expect(offersOf(item as OrderKindDetails).join(' ')).toBe(offers)
})
