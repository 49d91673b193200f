/*
 * Checks which gate a reader meets and which plans are on sale, each case changing a few fields of
 * one open record.
 */
import { expect, it } from 'vitest'
import { gateOf, plansOf } from './gates'

/**
 * Nothing closes this one: it is bought, and `vip_money` is 0. The renewing price of 25 stays
 * unless a case overrides it.
 */
const paid = { label_id: '4', buy_static: '1', buy_vip: '0', vip_money: '0', vip_money_coiled: '25', vip_zv_currency_type: '1' }

it.each([
  ['pay', { buy_static: '0' }],
  ['pay', { vip_money: '30' }],
  ['follow', { buy_static: '0', visible_after_following: 'yes' }],
  [undefined, {}],
  [undefined, { vip_money: '30', buy_vip: '1' }],
  // What an order costs is its contact, not the right to read it.
  [undefined, { label_id: '5', buy_static: '0' }],
  ['pay', { label_id: '5', vip_money: '30' }],
])('asks its reader to %s', (gate, record) => {
  expect(gateOf({ ...paid, ...record })).toBe(gate)
})

// In the first case plan two falls out for its price of 0, and plan three because it has none.
it.each([
  ['month and year', { vip_money: '30', vip_money_coiled: '0', vip_currency_year: '268' }, [['方案一', { money: '30' }], ['方案四', { money: '268', num: 12 }]]],
  ['a month that renews itself', { vip_money: '0' }, [['方案二', { money: '25', coiled: '1' }]]],
  ['for good', { vip_zv_currency_type: '0', vip_money: '88' }, [['', { money: '88', coiled: '2' }]]],
  ['nothing to members', { vip_money: '30', buy_vip: '1' }, []],
])('sells membership: %s', (_, record, plans) => {
  expect(plansOf({ ...paid, ...record }).map(({ name, order }) => [name, order])).toEqual(plans)
})
