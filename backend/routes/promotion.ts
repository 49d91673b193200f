/*
 * Serves the invitation pages: posters and rules, dividends, the people somebody invited or was
 * invited by, and the requests to bind or unbind two people. A request is made in two steps. The
 * first asks the other person through a service message with a button, and the button calls the
 * second, which settles the question and tells the one who asked. The amounts come from
 * commissionsOf, in cents until they are written out.
 */
import type { InvitationAnswers, PromotionEndpoints, Subordinate } from '../../contract'
import type { Handlers } from '../handler'
import type { Member } from '../world/people/people'
import { messageKind } from '../../contract'
import { toYuan } from '../../contract/money'
import { serviceSays } from '../delivery'
import { reply } from '../handler'
import { inviteLink } from '../pictures/address'
import { commissionsOf, isBetween } from '../world/money/commissions'
import { countedPage, pageOf } from '../world/pages'
import { numberOf } from '../world/people/life'
import { personOf } from '../world/people/people'
import { agree, areBound, askFor, findPeople, invitedBy, inviterOf, merchantsFor, registered } from '../world/people/promotion'

export const promotion: Handlers<keyof PromotionEndpoints> = {
  'GET /home/my-invitation-code': ({ user: { user_id }, params }) => {
    const number = numberOf(user_id)
    // This answer depends on the dates and the paging, so it is handled apart from the fixed ones
    // in the switch.
    if (params.code === '4')
      return dividendsOf(user_id, params)
    switch (params.code) {
      case '1': return ['talent-circle', 'talent-lesson'].map(name => ({ pic: `poster/${name}.png` }))
      case '2': return ['activity-run', 'activity-court'].map(name => ({ pic: `poster/${name}.png` }))
      case '3': return { text: rules }
      default: return { QR: `poster/invite/${number}.png`, text: invitation, url: inviteLink(number) }
    }
  },

  'GET /agent-home/subordinate-list': ({ user, params }) => {
    const { search = '', code, massage } = params
    // Code '1' looks upwards: merchants when massage is '1', otherwise the people found by the
    // search, or the person's own inviter when nothing is searched. Any other code looks
    // downwards, at those the user invited.
    const found = code === '1' ? massage === '1' ? merchantsFor(user, search) : search ? findPeople(search) : inviters(user) : invitees(user, search)
    // A search can find the user themselves, and nobody can be bound to themselves, so that row is
    // taken out before the counting.
    const others = found.filter(person => person !== user)
    // The last argument tells rowFor which side of the bond the listed person stands on.
    return countedPage(others, params, person => rowFor(person, user, code === '1'))
  },
  'GET /agent-home/subordinate-order-list': ({ user, params }) => {
    const { search = '', user_id, start_time, end_time } = params
    // The commissions belong to the user, and the buyer narrows them to the one person being
    // looked at. An empty search keeps every order number.
    const found = commissionsOf(user.user_id, start_time, end_time).filter(({ buyer, order_num }) => buyer === user_id && order_num.includes(search))
    return countedPage(found, params, ({ name, order_num, payment, ratio, cents, time }) => ({ name, order_num, payment: payment.toFixed(2), agent_ratio: String(ratio), actual_money: toYuan(cents), creation_time: time }))
  },

  'POST /home/invitation-bin': ({ user, params: { user_id, code, identity } }) => {
    const question = askFor(user.user_id, user_id, code, identity === '1')
    // Without a question from askFor no message goes out, yet the answer is the same empty string.
    if (question) {
      // Code '2' asks to dissolve the bond and is looked at first, so identity does not matter to
      // the wording then. Otherwise identity '1' means that the sender wants to be the inviter,
      // and anything else that they want the other person as theirs.
      const wish = code === '2' ? '申请与您解除绑定关系，7个工作日内未处理将自动解除' : identity === '1' ? '想把您绑定为TA邀请的用户' : '想绑定您为TA的邀请人'
      // The button carries the id of the question, which invitation-agree needs to find it again.
      serviceSays(user_id, {
        message: `${user.name}${wish}`,
        status: messageKind.buttonTip,
        btnArr: [{ btn_text: '同意', btn_type: '4', btn_url: '/home/invitation-agree', data: { id: question.id } }],
      })
    }
    return ''
  },
  'POST /home/invitation-agree': ({ user, params }) => {
    // The id of the person agreeing is handed over along with that of the question. What comes
    // back names the one who asked, who then gets the message.
    const { from, code } = agree(params.id, user.user_id)
    const done = code === '1' ? '绑定成功' : '已解除绑定关系'
    serviceSays(from, { message: `${user.name}已同意，${done}` })
    return reply(200, '', done)
  },
}

function dividendsOf(user_id: string, { type, start_time, end_time, ...paging }: { type: string, start_time: string, end_time: string, page: string, num: string }): InvitationAnswers['4'] {
  // Fetched for both types, because the total in rewards is shown above either list.
  const earned = commissionsOf(user_id, start_time, end_time)
  // The time of registering stands in for the time of the invitation, and the filter by dates
  // below works on it.
  const invited = invitedBy(user_id).map(({ user_id, name, picture, sex }) => ({ user_id, name, picture, sex, creation_time: registered(user_id) }))
  // The total adds whole cents and is converted once, so no rounding builds up. It covers all the
  // commissions between the dates, not just those on the page. Type '2' lists the invited people,
  // anything else the orders.
  return {
    rewards: toYuan(earned.reduce((sum, { cents }) => sum + cents, 0)),
    list: type === '2'
      ? pageOf(invited.filter(({ creation_time }) => isBetween(creation_time, start_time, end_time)), paging)
      : pageOf(earned, paging).map(({ order_num, payment, ratio, cents, time }) => ({ order_num, actual_amount: `￥${payment.toFixed(2)}`, dividend_ratio: `${ratio}%`, dividend_accounting: `￥${toYuan(cents)}`, creation_time: time })),
  }
}

/**
 * Gives a list of one or none, so that it can take the place of the other searches. A missing
 * person becomes an empty array, which flat removes.
 */
const inviters = ({ user_id }: Member) => [personOf(inviterOf(user_id) ?? '') ?? []].flat()

/** Whom somebody has invited, and whoever else bears this number. */
const invitees = ({ user_id }: Member, words: string) => [...new Set([...invitedBy(user_id).filter(({ name }) => name.includes(words)), ...words ? findPeople(words) : []])]

/**
 * areBound expects the inviter first and the invited person second, so the two ids change places
 * with the direction of the list.
 */
function rowFor({ user_id, name, picture }: Member, reader: Member, isInviter: boolean): Subordinate {
  const isBound = isInviter ? areBound(user_id, reader.user_id) : areBound(reader.user_id, user_id)
  return { user_id, name, picture, creation_time: registered(user_id), relationship: isBound ? '1' : '0' }
}

const invitation = '<h3>邀请朋友，一起动起来</h3><p>朋友扫码注册后会出现在“我邀请的用户”里。绑定关系后，TA每笔订单的5%是您的分红。</p>'
/**
 * Each pair of heading and text becomes a piece of HTML, joined once while the module loads.
 */
const rules = [
  ['谁能分红', '朋友通过您的推广码注册，并与您绑定关系后，从下一笔订单开始计算。'],
  ['分多少', '活动、课程、商品和约单，按实付金额的5%计算，精确到分。'],
  ['什么时候到账', '订单完成后计入分红。退款的订单不计算。'],
  ['解除关系', '任何一方都可以申请解除，对方超过7个工作日未处理将自动解除。'],
].map(([heading, text]) => `<h3>${heading}</h3><p>${text}</p>`).join('')
