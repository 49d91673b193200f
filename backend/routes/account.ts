import type { AccountEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import type { Member } from '../world/people'
import { refuse, reply } from '../handler'
import { endLogin, startLogin } from '../logins'
import { follows, memberOfPhone, people, smsCode } from '../world/people'

export const account: Handlers<keyof AccountEndpoints> = {
  'POST /logreg/sign': ({ params }) => {
    const user = params.code === undefined ? byPassword(params.username, params.pwd) : byCode(params.username, params.code)
    const { user_id, name, picture, complete_information, real_name, real_person } = user
    return { res: 'success', token: startLogin(user), user_id, name, picture, complete_information, real_name, real_person }
  },
  'POST /logreg/logout': ({ token }) => {
    endLogin(token)
    return ''
  },
  'GET /chat/version-control': () => ({ status: 0, note: '', url: '' }),
  'GET /home/get-version': () => ({ zv: '1', dynamic: '1', positioning_prompt_shutdown: '1' }),
  'GET /home/info': ({ user }) => {
    const { phone, password, real_person, position, ...status } = user
    return { ...status, id: user.user_id }
  },
  'GET /home/user-info': ({ user }) => {
    const { user_id, name, picture, sex, real_name, real_person } = user ?? refuse(2001, '您还没有登录')
    return { user_id, name, picture, sex, is_real: real_name, real_person }
  },
  'GET /home/confirm-agreement': ({ user }) => {
    user.policy_update = ''
    return ''
  },
  'POST /home/ip-territory': ({ user, params }) => {
    if (user)
      user.position = params
    return ''
  },
  'POST /coach/collection': ({ user, params }) => {
    const other = people.find(person => person.user_id === params.user_id) ?? refuse(2001, '用户不存在')
    const index = follows.findIndex(({ from, to }) => from === user.user_id && to === other.user_id)
    if (index >= 0) {
      follows.splice(index, 1)
      return reply(200, '', '已取消关注')
    }
    follows.push({ from: user.user_id, to: other.user_id })
    return reply(200, '', '关注成功')
  },
}

function byPassword(username: string, password = ''): Member {
  const user = people.find(person => person.phone === username || person.name === username)
  return user && password && user.password === password ? user : refuse(2001, '账号或密码错误')
}

function byCode(phone: string, code: string): Member {
  if (!/^1[3-9]\d{9}$/.test(phone))
    refuse(2001, '手机号格式不正确')
  return code === smsCode ? memberOfPhone(phone) : refuse(2001, '验证码错误')
}
