import type { ReleaseEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import type { Member } from '../world/people'
import { contentKinds } from '../../contract/content'
import { refuse, reply } from '../handler'
import { messages } from '../world/chats'
import { circleOf } from '../world/circles'
import { posts } from '../world/posts'
import { salaries } from '../world/profiles'
import { change, detailsOf, hold, isCardOf, letGo, payBack, publish, store } from '../world/releases'
import { takeBack } from './chat/messages'

export const release: Handlers<keyof ReleaseEndpoints> = {
  'GET /zv/verification-release': ({ user }) => user.complete_information === '0' ? refuse(531, '请先完善个人信息') : '',
  'GET /circle/massage-broker': ({ user }) => posts.some(post => post.label_id === '15' && post.user_id === user.user_id) ? '' : refuse(2001, '您还不是商家，成为商家或绑定商家后才能发布'),

  'GET /circle/release': ({ user, params: { id, circle_type } }) => ({
    type_list: circle_type === '1' ? loveKinds : kinds,
    gold_task: templates,
    annual_salary_list: salaries,
    money_txt: '平台不收取服务费。活动开始前24小时可全额退款，之后由发起人决定。',
    ...id && { details: detailsOf(own(user, id)) },
  }),
  'GET /circle-love/release': ({ user, params: { id } }) => ({ type_list: loveKinds, annual_salary_list: salaries, ...id && detailsOf(own(user, id)) as object }),

  'POST /circle/release': ({ user, params }) => {
    if (params.code === '3')
      return removeContent(user, params.id)
    if (params.code === '2') {
      change(own(user, params.id ?? ''), store(user, params))
      return reply(200, { sid: params.id!, mess_param: '' }, '修改成功')
    }
    mayPublish(user, params.room_id)
    const post = store(user, params)
    if (post.label_id === '14')
      return { sid: post.id, mess_param: hold(post, params.SignUrl) }
    publish(post, params.SignUrl)
    return reply(200, { sid: post.id, mess_param: '' }, '发布成功')
  },
  'POST /circle/release-mess': ({ user, params: { mess_param, SignUrl } }) => {
    letGo(user, mess_param, SignUrl)
    return reply(200, '', '发布成功')
  },

  'POST /circle-love/release': ({ user, params }) => {
    if (params.code === '3')
      return removeContent(user, params.id)
    if (params.code === '2') {
      change(own(user, params.id ?? ''), store(user, params, true))
      return reply(200, '', '修改成功')
    }
    mayPublish(user, params.room_id)
    publish(store(user, params, true), params.SignUrl)
    return reply(200, '', '发布成功')
  },
}

const kinds = Object.entries(contentKinds).map(([id, { title }]) => ({ id, title }))
const loveKinds = kinds.filter(({ title }) => title === '恋爱')

const templates = [
  { id: '1', txt: '关注圈子并在群里打个招呼', gold_coins: '1', upper_limit: '20' },
  { id: '2', txt: '发一张本周运动的照片', gold_coins: '2', upper_limit: '20' },
  { id: '3', txt: '邀请一位朋友加入圈子', gold_coins: '5', upper_limit: '10' },
]

const own = ({ user_id }: Member, id: string) => posts.find(post => post.id === id && post.user_id === user_id) ?? refuse(2001, '内容不存在或已删除')

function mayPublish({ user_id }: Member, room_id: string) {
  if (!circleOf(room_id)?.members.includes(user_id))
    refuse(2001, '关注圈子后才能发布')
}

/** What is deleted disappears from its circle and from every conversation that shows it. */
function removeContent(user: Member, id: string): '' {
  posts.splice(posts.indexOf(own(user, id)), 1)
  payBack(id)
  messages.filter(message => isCardOf(message, id)).forEach(takeBack)
  return ''
}
