import type { Waiting } from '../money/overdue'
import type { Request } from '../people/friends'
import { serviceSays } from '../../delivery'
import { refuse } from '../../handler'
import { push } from '../../sockets'
import { circleOf } from '../circles/circles'
import { renew } from '../circles/renewals'
import { refund } from '../money/ledger'
import { requests, requestText } from '../people/friends'
import { nextId } from '../table'
import { portrait } from './chats'
import { raise } from './lists'

/** Puts a request into somebody's message box, once. */
export function ask(asked: Pick<Request, 'from' | 'to' | 'group' | 'circle' | 'handsOver' | 'folder' | 'content' | 'remark' | 'paid' | 'coins'>) {
  const { from, to, group, circle, handsOver } = asked
  if (requests.some(other => other.reply === '0' && other.from === from && other.to === to && other.group === group && other.circle === circle && other.handsOver === handsOver))
    refuse(2001, '您已提交过申请，请等待对方处理')
  const request: Request = { ...asked, id: nextId(requests), reply: '0', read: false, at: Date.now() }
  requests.push(request)
  raise(to, 'message_box', '1').message_count++
  push(to, { type: 'message_box', message_box_id: '1', ...portrait('message_box', '1', to), message: requestText(request), time: '刚刚', send_id: from })
}

/** Whoever does not get into a circle hears of it. They have paid nothing, and will not month by month. */
export function turnDown(request: Request, reply: '2' | '3', why: string) {
  const { from, circle: id, paid } = request
  request.reply = reply
  const circle = id && circleOf(id)
  if (!circle)
    return
  if (paid) {
    refund(paid, '圈子申请退款')
    renew(from, circle, 0)
  }
  serviceSays(from, { message: `关注圈子「${circle.name}」的申请${why}${paid ? '，金币已退回' : ''}` })
}

/** What somebody has paid to get into a circle whose owner does not answer. */
export const waitingRequests = (): Waiting[] => requests.filter(({ paid, reply }) => paid && reply === '0').map(request => ({ since: request.at, end: () => turnDown(request, '3', '一直没有处理') }))

export function settle(concerned: (request: Request) => boolean) {
  const settled = requests.filter(request => request.reply === '0' && concerned(request))
  settled.forEach(request => request.reply = '1')
  return settled
}
