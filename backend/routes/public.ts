/*
 * Answers the routes for agreements, verification codes and reports, and builds the agreement web
 * pages. The two verification routes also work without a signed-in user, while the report route
 * destructures user and needs one. A failed check calls refuse, and the code after it counts on
 * that call not returning.
 */
import type { PublicEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import { refuse, reply } from '../handler'
import { own } from '../own'
import { font } from '../pictures/icons'
import { agreements, reportNotice } from '../world/agreements'
import { checkNumber } from '../world/people/accounts'
import { reports } from '../world/people/life'
import { people } from '../world/people/people'
import { blocks, hasBlocked } from '../world/people/settings'

export const open: Handlers<keyof PublicEndpoints> = {
  'GET /public/get-user-agreement': ({ params }) =>
    own(agreements, params.code) ?? refuse(2001, '协议不存在'),
  'POST /public/short-message': ({ user, params }) => {
    // A number in the request wins over the one in the account.
    checkNumber(params.tel ?? user?.phone ?? refuse(2001, '请先登录'))
    return reply(2002, '', '验证码已发送')
  },
  'POST /public/send-email': ({ user, params }) => {
    // With coo 'email' the address must contain an @, and a missing address fails too; any other
    // coo needs a signed-in user instead.
    if (params.coo === 'email' ? !params.email?.includes('@') : !user)
      refuse(2001, '邮箱地址不正确')
    return reply(200, '', '验证码已发送')
  },
  'POST /resource/report': ({ user: { user_id: from }, params }) => {
    if ('reason' in params) {
      // The same id under another code is a separate subject, so one person can report both.
      const about = `${params.code} ${params.id}`
      if (reports.some(report => report.from === from && report.about === about))
        return 'repetition'
      // The reason is evaluated before push runs, so an empty one is refused and nothing is
      // stored.
      reports.push({ from, about, reason: params.reason || refuse(2001, '请选择一项原因') })
      return 'success'
    }
    if (!people.some(person => person.user_id === params.id))
      refuse(2001, '用户不存在')
    if (!hasBlocked(from, params.id))
      blocks.push({ owner: from, other: params.id })
    return reply(200, '', '已加入黑名单')
  },
}

const pages = new Map([['/agreements/user', agreements[1]], ['/agreements/report', reportNotice]])

/** The agreements that the app shows as web pages. */
export function agreementPage(path: string) {
  // A path that is not in the map returns undefined, not a page.
  const text = pages.get(path)
  return text && `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<style>html { background: #f6f7f9 } body { padding: 20px; margin: 4px 12px 24px; font: 14px/24px ${font}; color: #0e151d; background: #fff; border-radius: 14px } p { margin: 8px 0 } h2 { margin: 0 0 8px; font: 600 17px/24px ${font} } h3 { margin: 20px 0 8px; font: 600 16px/24px ${font} }</style>
${text}`
}
