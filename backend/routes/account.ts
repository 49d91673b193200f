/*
 * Answers the calls about accounts: signing in and out, registering, resetting a password, reading
 * one's own details and following others. Each handler is keyed by method and path and returns its
 * data or a reply; `refuse` breaks off with a message, which is why it can stand after `??` or
 * `||`. Checks come before changes, so a refused call leaves the account as it was.
 */
import type { AccountEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import type { Member } from '../world/people/people'
import { only } from '../form'
import { refuse, reply } from '../handler'
import { endLogin, startLogin } from '../logins'
import { feedbackGroups } from '../world/chat/groups'
import { accountOf, checkCode, checkNumber } from '../world/people/accounts'
import { follows, memberOfPhone, people } from '../world/people/people'

/** The first sign-in with this number asks for consent before it opens the account. */
const consentNumber = '13900000000'
const consentText = '欢迎加入Zolvan。这里的每一次约球、骑行和露营都来自真实的人：请以真实身份参与，尊重队友，按时赴约。继续登录即表示您已阅读并同意《Zolvan用户协议》和《Zolvan隐私政策》。'

export const account: Handlers<keyof AccountEndpoints> = {
  'POST /logreg/sign': ({ params: { username, code, pwd, agreement, binding } }) => {
    // An absent code means signing in with a password; an empty one is still checked as a code.
    if (code !== undefined)
      checkCode(username, code)
    // Must come before `memberOfPhone`, which would open the account without consent. A code has
    // been checked by then.
    if (username === consentNumber && !accountOf(username) && agreement !== '1')
      return { res: 'success_agreement', content: consentText }
    const user = code === undefined ? byPassword(username, pwd) : memberOfPhone(username)
    const { user_id, name, picture, complete_information, real_name, real_person } = user
    // With `binding` set to 1 no login is started and the token is empty.
    return { res: 'success', token: binding === '1' ? '' : startLogin(user), user_id, name, picture, complete_information, real_name, real_person }
  },
  'POST /logreg/phone': ({ params }) => {
    newNumber(params.tel)
    return ''
  },
  'POST /logreg/register-tel': ({ params }) => {
    // The number is tested before the code, so a registered phone is told to sign in whatever code
    // it sends.
    newNumber(params.tel)
    checkCode(params.tel, params.code)
    memberOfPhone(params.tel)
    return reply(200, '', '注册成功')
  },
  'POST /logreg/pwd-find': ({ params }) => {
    checkCode(params.tel, params.code)
    const user = accountOf(params.tel) ?? refuse(2001, '该手机号尚未注册')
    user.password = params.pwd || refuse(2001, '请输入密码')
    return reply(200, '', '密码已重置，请重新登录')
  },
  'POST /logreg/logout': ({ token }) => {
    endLogin(token)
    return ''
  },
  'GET /chat/version-control': () => ({ status: 0, note: '', url: '' }),
  'GET /home/get-version': () => ({ zv: '1', task: '1', positioning_prompt_shutdown: '1' }),
  'GET /home/info': ({ user }) => {
    // Takes out what must not be sent; the rest of the member goes to the phone. A new private
    // field has to be named here too.
    const { phone, password, position, ...status } = user
    const answers = feedbackGroups.some(({ answering }) => answering.includes(user.user_id))
    return { ...status, id: user.user_id, authority: { serverChat: { is: answers ? '1' : '0' } } }
  },
  'GET /home/confirm-agreement': ({ user }) => {
    user.policy_update = ''
    return ''
  },
  'POST /home/ip-territory': ({ user, params }) => {
    // May be called without a login; there is nobody to store the place for then.
    if (user)
      user.position = only(params, 'province', 'city', 'area', 'ip_address', 'lat', 'lng')
    return ''
  },
  'POST /coach/collection': ({ user, params }) => {
    const other = people.find(person => person.user_id === params.user_id) ?? refuse(2001, '用户不存在')
    // One endpoint both follows and unfollows: a pair that is there already is removed, otherwise
    // it is added.
    const index = follows.findIndex(({ from, to }) => from === user.user_id && to === other.user_id)
    if (index >= 0) {
      follows.splice(index, 1)
      return reply(200, '', '已取消关注')
    }
    follows.push({ from: user.user_id, to: other.user_id, at: Date.now() })
    return reply(200, '', '关注成功')
  },
}

/**
 * Looks for a phone number first, then for the first person of that name. An empty password is
 * refused even if the stored one is empty, and an unknown name gets the same message as a wrong
 * password.
 */
function byPassword(username: string, password = ''): Member {
  const user = accountOf(username) ?? people.find(person => person.name === username)
  return user && password && user.password === password ? user : refuse(2001, '账号或密码错误')
}

/**
 * Returns nothing: it passes quietly or breaks off the caller. The number's form is checked before
 * the search for an account.
 */
function newNumber(phone: string) {
  checkNumber(phone)
  if (accountOf(phone))
    refuse(2001, '该手机号已注册，请直接登录')
}
