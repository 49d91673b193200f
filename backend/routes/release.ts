import type { ReleaseEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import type { Member } from '../world/people'
import { contentKinds } from '../../contract/content'
import { refuse, reply } from '../handler'
import { messages } from '../world/chats'
import { circleOf } from '../world/circles'
import { demandVoice } from '../world/mutes'
import { posts } from '../world/posts'
import { salaries } from '../world/profiles'
import { detailsOf, hold, isCardOf, itemOf, laterOf, letGo, payBack, publish, takeLater } from '../world/releases'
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
    mayPublish(user, params)
    const item = itemOf(user, params)
    if (item.post.label_id === '14')
      return { sid: item.post.id, mess_param: hold(item) }
    return reply(200, { sid: item.post.id, mess_param: '' }, publish(item, params.SignUrl))
  },
  'POST /circle/release-mess': ({ user, params: { mess_param, SignUrl } }) => reply(200, '', letGo(user, mess_param, SignUrl)),

  'POST /circle-love/release': ({ user, params }) => {
    if (params.code === '3')
      return removeContent(user, params.id)
    mayPublish(user, params)
    return reply(200, '', publish(itemOf(user, params, true), params.SignUrl))
  },
}

const kinds = Object.entries(contentKinds).map(([id, { title }]) => ({ id, title }))
const loveKinds = kinds.filter(({ title }) => title === '恋爱')

const templates = [
  { id: '1', txt: '关注圈子并在群里打个招呼', gold_coins: '1', upper_limit: '20' },
  { id: '2', txt: '发一张本周运动的照片', gold_coins: '2', upper_limit: '20' },
  { id: '3', txt: '邀请一位朋友加入圈子', gold_coins: '5', upper_limit: '10' },
]

function own(user: Member, id: string) {
  const mine = [...laterOf(user).map(({ post }) => post), ...posts]
  return mine.find(post => post.id === id && post.user_id === user.user_id) ?? refuse(2001, '内容不存在或已删除')
}

/** New items come from members of the circle, changed ones from their authors. */
function mayPublish(user: Member, { code, id = '', room_id }: { code: string, id?: string, room_id: string }) {
  if (code === '2')
    own(user, id)
  else if (!circleOf(room_id)?.members.includes(user.user_id))
    refuse(2001, '关注圈子后才能发布')
  else
    demandVoice('room', room_id, user)
}

/** What is deleted disappears from its circle and from every conversation that shows it. */
function removeContent(user: Member, id: string): '' {
  const post = own(user, id)
  if (!takeLater(id))
    posts.splice(posts.indexOf(post), 1)
  payBack(id)
  messages.filter(message => isCardOf(message, id)).forEach(takeBack)
  return ''
}
