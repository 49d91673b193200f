/*
 * Lets members read and change their profile, password, phone number and email, and close their
 * account. Each change runs its checks first and writes afterwards, so a refusal leaves the stored
 * data as it was. Name, picture, sex, phone and password sit on the member, the rest in the
 * profile record, and saving the profile form writes to both. Most of the sensitive changes go
 * through checkCode.
 */
import type { ProfileEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import type { Member } from '../world/people/people'
import { only } from '../form'
import { refuse, reply } from '../handler'
import { endLogin } from '../logins'
import { checkNumber } from '../world/people/accounts'
import { people, smsCode } from '../world/people/people'
import { labels, occupations, profileOf, salaries } from '../world/people/profiles'

export const profile: Handlers<keyof ProfileEndpoints> = {
  'GET /home/get-user-info': ({ user }) => {
    // The id and the raw label ids are kept out of told. The ids are turned into full label rows
    // below.
    const { user_id, type, ...told } = profileOf(user.user_id)
    const { name, picture, sex, complete_information } = user
    return {
      info: { ...told, name, picture, sex, complete_information, type: labels.filter(({ id }) => type.includes(id)) },
      type_list: labels,
      annual_salary_list: salaries,
      occupation_list: occupations,
    }
  },
  'POST /home/user-info-modify': ({ user = refuse(530, '登录已过期'), params }) => {
    const { name, picture, sex, type = [], background_image, background_video = [] } = params
    // A name of spaces alone is refused, but the length is measured with the spaces around it.
    if (!name?.trim() || name.length > 20)
      refuse(2001, '昵称为1-20个字')
    if (sex !== '1' && sex !== '2')
      refuse(2001, '请选择性别')
    // The sex can be chosen while it is still empty. After that the form has to send the same
    // value again.
    if (user.sex && user.sex !== sex)
      refuse(2001, '性别不能修改')
    if (!type.length || type.length > 9)
      refuse(2001, '请选择1-9个标签')
    // Leaving the person themselves out lets them save the form without changing their name.
    if (people.some(other => other !== user && other.name === name))
      refuse(2001, '昵称已被使用')
    // The first write comes after all the checks. An empty picture keeps the old one.
    Object.assign(user, { name, picture: picture || user.picture, sex, complete_information: '1' })
    // Just the named fields are taken over, so anything else in the request does not reach the
    // profile.
    const told = only(params, 'original_picture', 'age', 'height', 'weight', 'province', 'city', 'area', 'address', 'lat', 'lng', 'occupation', 'industry', 'annual_salary', 'constellation', 'introduction', 'nationality', 'interest', 'excel_type')
    // The pictures arrive as one text with commas: 'a.png,,b.png' becomes two entries, and a
    // missing text an empty list, which clears the earlier pictures.
    Object.assign(profileOf(user.user_id), told, { type, background_image: background_image?.split(',').filter(Boolean) ?? [], background_video })
    return reply(200, '', '保存成功')
  },
  'POST /home/pwd-modify': ({ user, params: { type, pwd, code, new_pwd } }) => {
    // Type '0' proves the person by the old password, any other type by the code sent to the
    // phone.
    if (type === '0' && pwd !== user.password)
      refuse(2001, '密码错误', 'pwd_error')
    if (type !== '0')
      checkCode(code)
    // An empty new password is refused before the assignment takes place, so the old one stays
    // valid.
    user.password = new_pwd || refuse(2001, '请输入新密码')
    return reply(200, '', '密码修改成功')
  },
  'POST /home/tel-mod': ({ user, params: { tel, old_code, new_code } }) => {
    checkCode(old_code)
    checkCode(new_code)
    // The form of the number is checked before the search for another person who already uses it.
    checkNumber(tel)
    if (people.some(person => person.phone === tel))
      refuse(2001, '该手机号已被其他账号使用')
    user.phone = tel
    return reply(200, '', '手机号修改成功')
  },
  'GET /home/my-email': ({ user }) => profileOf(user.user_id).email,
  'POST /home/email-bind': ({ user, params }) => setEmail(user, params.email, params.code, params.email_code),
  'POST /home/email-mod': ({ user, params }) => setEmail(user, params.new_email, params.code, params.new_code),
  'GET /home/cancellation-application': ({ user }) => ({ list: openMatters(user) }),
  'POST /home/account-number-logout': ({ user, token, params }) => {
    checkCode(params.code)
    // Open matters block the closing, and they are the same ones that the cancellation page lists.
    if (openMatters(user).length)
      refuse(2001, '您还有未完成的事项，暂无法注销')
    // What others have in their chats stays; nobody can sign in any more.
    Object.assign(user, { name: '已注销用户', phone: '', password: '' })
    // Ends the login that sent this request, after the member has been emptied.
    endLogin(token)
    return reply(200, '', '账号已注销')
  },
  'POST /home/bind-wechat': () => '',
}

/**
 * The keys are also the names of the fields on the member, which openMatters reads, so they must
 * match those exactly.
 */
const matters = { audit_status_coach: '教练身份下还有未结束的课程', audit_status_venue: '场馆还有未核销的预订', audit_status_agent: '团队里还有未结算的订单' } as const
const roles = Object.keys(matters) as (keyof typeof matters)[]
/**
 * A role counts as open while its status is '1', whatever its actual lessons, bookings or orders
 * are.
 */
const openMatters = (user: Member) => roles.filter(role => user[role].audit_status === '1').map(role => ({ item: matters[role] }))

function checkCode(code?: string) {
  if (code !== smsCode)
    refuse(2001, '验证码错误')
}

function setEmail(user: Member, email: string, ...codes: string[]) {
  if (!/^[\w.-]+@[\w.-]+\.[a-z]{2,}$/i.test(email))
    refuse(2001, '请输入正确的邮箱地址')
  codes.forEach(checkCode)
  profileOf(user.user_id).email = email
  return reply(200, '' as const, '邮箱设置成功')
}
