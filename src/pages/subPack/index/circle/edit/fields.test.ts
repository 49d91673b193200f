/*
 * Holds the circle form to its messages, to the body it sends and to what it takes over from a
 * stored circle. Each case changes a few fields of one complete, free circle, so a message can be
 * traced to that change. `send` gives back either the body or the message of the failed check,
 * which lets both be compared in the same way.
 */
import type { EditForm } from './fields'
import { expect, it } from 'vitest'
import { bodyOf, emptyForm, fill } from './fields'

const complete = { name: '江边飞盘', type_str: '#飞盘##新手友好', address: '杭州市', verification: '0', brief_introduction: '每周日江边见', type: '2', circle_charges: '2' }
const once = { circle_charges: '1', zv_currency_type: '0', custom_currency: '25' }
const monthly = { circle_charges: '1', zv_currency_type: '1', custom_currency: '30', zv_currency_coiled: '10' }
/**
 * The only preset on offer, so code 9 in the cases below stands for one that is gone.
 */
const presets = [{ id: '3', value: '50' }]

function send(change: Partial<EditForm>) {
  try {
    return bodyOf({ ...emptyForm(), ...complete, ...change }, presets)
  }
  catch (reason) {
    return (reason as Error).message
  }
}

// The period cases compare monthly rates with a price of 30: 200 for half a year is about 33.3 a
// month, and 480 for a year is 40. A year at 360 is 30 a month, too much beside a half year at
// 150, which is 25.
it.each<[string, Partial<EditForm>]>([
  ['请先输入圈子名称', { name: '' }],
  ['请填写圈子标签', { type_str: '#' }],
  ['请正确填写圈子标签，每个圈子最多3个标签', { type_str: '#a#b#c#d' }],
  ['请正确填写圈子标签，每个标签不超过6个字', { type_str: '#一二三四五六七' }],
  ['请先选择进入圈子时所送的礼物', { verification: '2' }],
  ['请先选择圈子付费类型', { verification: '3' }],
  ['请先选择圈子费用', { verification: '3', zv_currency_type: '0', zv_currency_code: '9' }],
  ['请先输入自定义圈子费用', { verification: '3', zv_currency_type: '0', zv_currency_code: '0' }],
  ['圈子简介不能低于5个字符', { brief_introduction: '江边见见' }],
  ['请先选择圈子类型', { type: '' }],
  ['请选择进入圈子是否收费', { circle_charges: '' }],
  ['请先输入圈子费用', { circle_charges: '1' }],
  ['金额不能小于0', { ...once, custom_currency: '0' }],
  ['连续包月单价不能小于0', { ...monthly, zv_currency_coiled: '' }],
  ['连续包月单价不能大于每月单价', { ...monthly, zv_currency_coiled: '31' }],
  ['半年价格的每月单价不能大于每月价格，请合理设置', { ...monthly, zv_currency_half_year: '200' }],
  ['一年价格的每月单价不能大于半年的每月单价，请合理设置', { ...monthly, zv_currency_half_year: '150', zv_currency_year: '360' }],
  ['一年价格的每月单价不能大于每月价格，请合理设置', { ...monthly, zv_currency_year: '480' }],
  ['请选择游客可见内容', { ...monthly, tourists_visible: '' }],
])('says "%s"', (words, change) => expect(send(change)).toBe(words))

it('sends labels, methods, the gift and one price', () => {
  const free = send({})
  expect(free).toMatchObject({ type_str: '飞盘,新手友好', charging_method: '', circle_vip: '0', zv_currency_type: '' })
  // The second label has exactly six characters, the most allowed, once the spaces are trimmed.
  expect(send({ type_str: '＃飞盘 # 周三夜场老友 ' })).toMatchObject({ type_str: '飞盘,周三夜场老友' })
  // The first two are sent only when there is a price or a gift; the others belong to the form
  // alone.
  for (const key of ['zv_currency', 'gift_id', 'giftOption', 'custom_currency', 'zv_currency_code'])
    expect(free).not.toHaveProperty(key)
  expect(send({ verification: '2', giftOption: { id: '7', title: '奶茶' } })).toMatchObject({ gift_id: '7' })
  expect(send({ verification: '3', zv_currency_type: '0', zv_currency_code: '3' })).toMatchObject({ zv_currency: '50' })
  // Entry is free here, yet method 2 brings paying members, so the price is still required and
  // sent.
  expect(send({ ...once, circle_charges: '2', charging_method: ['1', '2'] })).toMatchObject({ zv_currency: '25', charging_method: '1,2', circle_vip: '1' })
  // Equal monthly rates are fair.
  expect(send({ ...monthly, zv_currency_coiled: '30', zv_currency_half_year: '180', zv_currency_year: '360' })).toMatchObject({ zv_currency: '30' })
})

it('takes over a stored circle, however its lists and codes are written', () => {
  const form = emptyForm()
  // Numbers arrive as text in the form. A 0 is kept for `verification` and `zv_currency_type`, but
  // for the yearly price it means none.
  fill(form, { name: '夜跑', type_str: '美食,旅行', charging_method: '1,2', zv_currency: 25, type: 3, address: '', tourists_visible: '4', verification: 0, zv_currency_type: 0, zv_currency_year: 0 })
  expect(form).toMatchObject({ name: '夜跑', type_str: '美食#旅行', charging_method: ['1', '2'], custom_currency: '25', zv_currency_code: '0', type: '3', tourists_visible: '4', circle_charges: '' })
  expect(form).toMatchObject({ verification: '0', zv_currency_type: '0', zv_currency_year: '' })
})
