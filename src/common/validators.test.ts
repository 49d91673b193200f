/*
 * Checks the validators against values they must accept or refuse, the password messages in the
 * order of their rules, and the labels that `parserParameter` gives for codes. The pattern rows
 * compare a filtered list with an empty one, so a failing run shows the very values that were
 * judged wrongly.
 */
import { expect, it } from 'vitest'
import { parserParameter } from './filters'
import { sex_option } from './options'
import {
  HongKongMacauTaiwanPhoneValidate,
  MailValidate,
  passwordSameValidate,
  passwordValidate,
  phoneValidate,
  QQValidate,
  WeChatValidate,
} from './validators'

// Many bad values lie just outside a limit: ten and twelve digits around the eleven of a phone
// number, or a trailing line break, which `$` does not pass over in JavaScript.
it.each([
  [phoneValidate, ['13800000000'], ['12800000000', ' 13800000000', '1380000000', '138000000000', '13800000000\n']],
  [WeChatValidate, ['a12345', 'A-_345', `a${'1'.repeat(19)}`], ['1abcde', 'a1234', `a${'1'.repeat(20)}`, 'a1234微']],
  [QQValidate, ['10000', '12345678901'], ['01234', '1234', '123456789012']],
  [MailValidate, ['a.b-c@mail.example.cn'], ['a@example.museum', 'a.example.cn', 'a b@example.cn', '<a@example.cn>']],
  [HongKongMacauTaiwanPhoneValidate, ['91234567', '0912345678', '6612345', '6812345'], ['81234567', '9123456a', '6712345', '091234567']],
])('%o', (validate, good, bad) => {
  expect(good.filter(value => !validate(value).is)).toEqual([])
  expect(bad.filter(value => validate(value).is)).toEqual([])
})

it('says what is wrong with a password', () => {
  const format = '密码格式有误，请输入6-16位字母加数字组合'
  expect(['', 'abcdef', '123456', 'abc12', `a${'1'.repeat(16)}`, 'abc 123', 'abc123'].map(value => passwordValidate(value).msg))
    .toEqual(['请输入密码', format, format, format, format, format, '数据合法'])
  expect(passwordSameValidate('abc123', 'abc124')).toEqual({ is: false, msg: '两次密码不一致' })
  // These two differ and are too short as well: the format is judged before the comparison, so its
  // message wins.
  expect(passwordSameValidate('abc', 'abd').msg).toBe(format)
  expect(passwordSameValidate('abc123', 'abc123').is).toBe(true)
})

it.each([
  ['2', {}, '女'],
  [1, {}, '男'],
  [['1', '2'], {}, '男、女'],
  ['allValue', { valueKey: 'title' }, '先生、女士'],
  ['3', {}, '-'],
  ['3', { defaultLabel: '保密' }, '保密'],
  [undefined, {}, '-'],
  ['1', { parserOption: undefined }, '-'],
  ['2', { parserOption: { code: 2, label: '一个' } }, '一个'],
])('labels %j with %j', (value, options, label) => {
  // `options` is spread last, so a row can replace a default, even with an explicit `undefined`.
  expect(parserParameter(value, { parserOption: sex_option, valueKey: 'code', ...options })).toBe(label)
})
