/*
 * Opens the release forms and checks and publishes what people send from them. Both release routes
 * pass a new or edited item through written, which finds or creates it, lays the form over it and
 * refuses it on a fault, before publish is called. A task takes another path: hold returns a
 * mess_param, which release-mess later takes and hands to letGo.
 */
import type { Form, ReleaseEndpoints, ReleaseRequest } from '../../contract'
import type { Handlers } from '../handler'
import type { Content } from '../world/content/content'
import type { Member } from '../world/people/people'
import { contentKind, contentKinds } from '../../contract'
import { refuse, reply } from '../handler'
import { circleOf } from '../world/circles/circles'
import { newContent } from '../world/content/content'
import { contents } from '../world/content/contents'
import { faultOf } from '../world/content/faults'
import { formOf, loveFormOf, readForm } from '../world/content/form'
import { ownContent, removeOwn } from '../world/content/ownership'
import { contactPrice } from '../world/content/price'
import { demandPlace, publish } from '../world/content/publishing'
import { hold, letGo } from '../world/content/tasks'
import { templates } from '../world/content/templates'
import { demandDecided } from '../world/deals/results'
import { demandRole } from '../world/deals/running'
import { offerGuests } from '../world/partners/inviting'
import { salaries } from '../world/people/profiles'
import { merchantBehind } from '../world/people/promotion'
import { merchantOf } from '../world/providers/applications'
import { nextId } from '../world/table'

/**
 * When a form is opened, id is optional: spreading an empty one adds nothing, while a given one
 * adds what its owner wrote before.
 */
export const release: Handlers<keyof ReleaseEndpoints> = {
  'GET /zv/verification-release': ({ user }) => user.complete_information === '0' ? refuse(531, '请先完善个人信息') : '',
  'GET /circle/massage-broker': ({ user }) => demandMerchant(user.user_id),

  'GET /circle/release': ({ user, params: { id, circle_type } }) => ({
    type_list: circle_type === '1' ? loveKinds : kinds,
    gold_task: templates,
    annual_salary_list: salaries,
    money_txt: '活动开始前取消报名的，费用在开始时退回；勾选不支持退款后，已被选中的人因自身原因取消的除外。',
    ...id && { details: formOf(ownContent(user.user_id, id)) },
  }),
  'GET /circle-love/release': ({ user, params: { id } }) => ({ type_list: loveKinds, annual_salary_list: salaries, ...id && loveFormOf(ownContent(user.user_id, id)) }),

  'POST /circle/release': ({ user, params }) => {
    // Removal needs only the id, so it leaves before the form is read and checked.
    if (params.code === '3')
      return removeOwn(user.user_id, params.id)
    const content = written(user, params, params.label)
    // demandDecided comes before hold, so that a refusal there leaves nothing held.
    if (content.label_id === contentKind.task) {
      demandDecided(content)
      return { sid: content.id, mess_param: hold(content) }
    }
    const said = publish(content, params.SignUrl)
    // Code '2' is an edit, so guests are offered only for a new activity, and only after publish
    // has gone through.
    if (params.code !== '2' && content.label_id === contentKind.activity)
      offerGuests(content)
    return reply(200, { sid: content.id, mess_param: '' }, said)
  },
  'POST /circle/release-mess': ({ user, params: { mess_param, SignUrl } }) => reply(200, '', letGo(user, mess_param, SignUrl)),

  'POST /circle-love/release': ({ user, params }) =>
    params.code === '3' ? removeOwn(user.user_id, params.id) : reply(200, '', publish(written(user, params, contentKind.love), params.SignUrl)),
}

const kinds = Object.entries(contentKinds).map(([id, { title }]) => ({ id, title }))
const loveKinds = kinds.filter(({ id }) => id === contentKind.love)

type Sent = Form<ReleaseRequest>

/** What somebody has written: an item that is new in its circle, or a known one as it is to be. */
function written(user: Member, sent: Sent, label = ''): Content {
  const known = sent.code === '2' ? ownContent(user.user_id, sent.id) : newIn(sent.room_id, user, label)
  demandPlace(known)
  const form = readForm(sent)
  // A price listed for the label wins over the sent money, even if it is 0, since ?? falls back
  // only on null or undefined. The spread makes a new object, so demandRole gets the item as it
  // was beside the item as it is to be.
  const content = { ...known, ...form, money: contactPrice[known.label_id] ?? form.money }
  const fault = faultOf(content)
  if (fault)
    refuse(2001, fault)
  demandRole(known, content)
  return content
}

function newIn(room_id: string, { user_id }: Member, label: string): Content {
  const label_id = Object.values(contentKind).find(kind => kind === label) ?? refuse(2001, '请选择类型')
  const merchant = merchantBehind(user_id)
  // Someone with a merchant behind them may post only where that merchant is the first member. An
  // unknown room_id gives undefined, which differs too and is refused.
  if (merchant && circleOf(room_id)?.members[0] !== merchant)
    refuse(2001, '您当前只能在商家的圈子中发布内容')
  if (label_id === contentKind.massage)
    demandMerchant(user_id)
  return newContent({ id: nextId(contents), label_id, room_id, user_id })
}

/** Home services come from people who have shown that they may offer them. */
function demandMerchant(user_id: string): '' {
  // The empty string lets the route return this check directly as its answer.
  return merchantOf(user_id) || merchantBehind(user_id) ? '' : refuse(2001, '您还不是商家，成为商家或绑定商家后才能发布')
}
