/*
 * Lets a circle be offered to another member, lists such offers and withdraws them. An offer is an
 * entry in the shared requests that carries the circle's id in handsOver; nothing about the circle
 * itself changes here.
 */
import type { LeadingEndpoints } from '../../../contract'
import type { Handlers } from '../../handler'
import { refuse, reply } from '../../handler'
import { ask } from '../../world/chat/requests'
import { demand, roleOf } from '../../world/chat/roles'
import { talkTime } from '../../world/clock'
import { requests } from '../../world/people/friends'
import { personOf } from '../../world/people/people'

/**
 * The list goes to the offer's sender and to the circle's owner. It reverses the array that filter
 * made, so requests keeps its own order.
 */
export const handingOver = {
  'GET /live-chat/circle-transfer-list': ({ user: { user_id }, params: { sid } }) => requests
    .filter(({ handsOver, from }) => handsOver === sid && (from === user_id || roleOf('room', sid, user_id) === 'owner'))
    .reverse()
    .map(({ id, from, to, at, reply }) => ({ id, initiator: face(from), recipient: face(to), time: talkTime(at), reply })),

  'POST /live-chat/circle-transfer': ({ user, params: { sid, receiver_id } }) => {
    const { name } = demand('transfer', 'room', sid, user)
    // Only these two roles can receive, which rules out guests and the present owner.
    if (!['administrator', 'member'].includes(roleOf('room', sid, receiver_id)))
      refuse(2001, '只能转让给圈子成员')
    ask({ from: user.user_id, to: receiver_id, handsOver: sid, content: `将圈子[${name}]转让给您`, remark: '' })
    return reply(200, '', '已提交转让申请，等待对方确认')
  },

  'POST /live-chat/circle-transfer-cancel': ({ user, params: { sid: id } }) => {
    // Here sid carries the id of the request, not of a circle. Asking for handsOver keeps other
    // kinds of request out of reach, and only the sender can withdraw.
    const offer = requests.find(request => request.id === id && request.handsOver && request.from === user.user_id) ?? refuse(2001, '转让记录不存在')
    if (offer.reply !== '0')
      refuse(2001, '该转让已处理')
    // The offer stays in requests with its reply set, so the check above refuses a second
    // withdrawal.
    offer.reply = '2'
    return ''
  },
} satisfies Partial<Handlers<keyof LeadingEndpoints>>

const face = (id: string) => ({ name: personOf(id)!.name, picture: personOf(id)!.picture })
