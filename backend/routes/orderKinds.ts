/*
 * Covers the orders that differ by kind: jobs that people sign up for, shared offers, and custom
 * work with tasks to collect. A job runs from entry through the owner's selection to payment
 * stages, with the rules kept in the jobs module. The service period call wraps the free times of
 * a massage offer in a list.
 */
import type { OrderKindEndpoints } from '../../contract'
import type { Call, Handlers } from '../handler'
import { contentKind } from '../../contract'
import { refuse, reply } from '../handler'
import { contentOf } from '../world/content/contents'
import { opened } from '../world/content/details'
import { freeTimes } from '../world/deals/bookings'
import { orderDetails } from '../world/deals/details'
import { choose, setStages, signUpFor } from '../world/deals/jobs'
import { takeTasks } from '../world/deals/taken'

/**
 * One handler serves three detail routes; the params go whole to opened, which finds the content
 * from them.
 */
const details = ({ user, params }: Pick<Call<'GET /release-share/details'>, 'user' | 'params'>) => orderDetails(opened(params, user), user)

export const orderKinds: Handlers<keyof OrderKindEndpoints> = {
  'GET /about-order/details': details,
  'GET /release-share/details': details,
  'GET /release-custom/details': details,

  'POST /about-order/entry': ({ user, params }) => {
    signUpFor(params.id, user.user_id)
    return reply(200, '', '报名成功')
  },
  'GET /about-order/select': ({ user, params: { id, user_id } }) => {
    const cents = choose(id, user.user_id, user_id)
    // A non-zero amount means that payment has to come first, so the answer carries it in yuan:
    // 12050 cents become '120.5'. Zero confirms the cooperation at once.
    return cents ? { money: String(cents / 100), txt: '<p>确认合作前，请先预付约单的全部款项。</p><p>款项由平台保管，对方完成每个阶段后，由您确认付款。</p>' } : reply(200, '', '已确认合作')
  },
  'POST /about-order/stage': ({ user, params: { entry_id, stage } }) => {
    // The caller's id goes along with the entry, as in the other job calls, so the jobs module
    // knows who is acting.
    setStages(entry_id, user.user_id, stage)
    return reply(200, '', '付款阶段已设置')
  },
  'POST /release-custom/collecting-tasks': ({ user, params: { sid, subscript } }) => {
    takeTasks(sid, user.user_id, subscript)
    return reply(200, '', '领取成功')
  },
  'GET /release-custom/service-period': ({ params: { id } }) =>
    [freeTimes(contentOf({ id, label_id: contentKind.massage }) ?? refuse(2001, '内容不存在或已删除'))],
}
