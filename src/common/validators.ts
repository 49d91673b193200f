/**
 * Judges form input: a validator is built from an ordered list of rules, and its verdict carries
 * the message of the first rule that fails, or a fixed one when all hold. The password rules are
 * shared, so the check of a repeated password judges the format before it compares.
 */
export interface Verdict { is: boolean, msg: string }

type Rule = [holds: RegExp | ((value: string) => boolean), msg: string]

/** The first rule that fails gives the message. Each pattern covers the whole value. */
function validate(value: string, rules: Rule[]): Verdict {
  // The patterns carry no `g` flag, so `test` remembers no position and they can be shared between
  // calls.
  const failed = rules.find(([holds]) => !(holds instanceof RegExp ? holds.test(value) : holds(value)))
  return failed ? { is: false, msg: failed[1] } : { is: true, msg: '数据合法' }
}

const validator = (...rules: Rule[]) => (value: string) => validate(value, rules)

/**
 * Emptiness comes first, or an empty value would get the message about the format.
 */
const passwordRules: Rule[] = [
  [value => !!value, '请输入密码'],
  [/^(?=.*\d)(?=.*[a-z])[a-z\d]{6,16}$/i, '密码格式有误，请输入6-16位字母加数字组合'],
]

export const phoneValidate = validator([/^1[3-9]\d{9}$/, '请正确输入电话号码'])
export const passwordValidate = validator(...passwordRules)
export function passwordSameValidate(password: string, repetition: string) {
  return validate(password, [...passwordRules, [value => value === repetition, '两次密码不一致']])
}
export const WeChatValidate = validator([/^[a-z][\w-]{5,19}$/i, '请正确输入微信号码'])
export const QQValidate = validator([/^[1-9]\d{4,10}$/, '请正确输入QQ码'])
export const MailValidate = validator([/^[\w.-]+@[\w.-]+\.[a-z]{2,4}$/i, '请正确输入邮箱地址'])
/** Hong Kong, Taiwan, Macao. */
export const HongKongMacauTaiwanPhoneValidate = validator([/^(?:[69]\d{7}|09\d{8}|6[68]\d{5})$/, '请正确输入港澳台电话号码'])
