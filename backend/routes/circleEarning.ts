/*
 * Serves those who lead circles: posts published in a cycle, the sharing of earnings, applications
 * to become a leader, and figures for a span of days. The cycle and sharing pages are opened from
 * groups too, so their lists first ask inGroup and answer with an empty list. After that a role or
 * a demanded right is checked before anything is read or changed. Both ways of setting shares end
 * in keepShares, and the days of the figures go through midnight.
 */
import type { CircleEarningEndpoints, Form, LeaderApplication, ShareEntry } from '../../contract'
import type { Handlers } from '../handler'
import type { Member } from '../world/people/people'
import { toYuan } from '../../contract/money'
import { contentOf, intervalOf, setCycle } from '../cycling'
import { only } from '../form'
import { refuse, reply } from '../handler'
import { demand, leads, roleOf } from '../world/chat/roles'
import { circleOf, circles } from '../world/circles/circles'
import { earningWays } from '../world/circles/earning'
import { figuresOf } from '../world/circles/life'
import { chooseShares, sharesOf, summaryOf } from '../world/circles/shares'
import { rowOf } from '../world/content/rows'
import { pageOf } from '../world/pages'
import { numberOf } from '../world/people/life'
import { personOf } from '../world/people/people'
import { table } from '../world/table'

/**
 * In hours. The refusal below spells the number out in its text, so the two have to change
 * together.
 */
const SHORTEST_INTERVAL = 3

export const circleEarning: Handlers<keyof CircleEarningEndpoints> = {
  'GET /circle/content-cycle': ({ user, params }) => {
    // Asked before the circle's own check, so that a member of a group gets an empty list instead
    // of a refusal.
    if (inGroup(params.room_id, user))
      return { list: [] }
    // Any role in the circle is enough for reading; changing the cycle takes the right demanded
    // further down.
    if (roleOf('room', params.room_id, user.user_id) === 'guest')
      refuse(2001, '您不在该圈子中')
    // The second argument chooses the side: posts already in the cycle, or those outside it.
    // Without a label_id the posts of all labels stay.
    const content = contentOf(params.room_id, params.content_cycle === '1').filter(({ label_id }) => !params.label_id || label_id === params.label_id)
    return { list: pageOf(content, params).map(content => rowOf(content, user.user_id)), cycle_time: String(intervalOf(params.room_id) ?? '') }
  },
  'POST /circle/content-cycle': ({ user, params: { room_id, cycle_time, content_cycle, value = [] } }) => {
    if (inGroup(room_id, user))
      refuse(2001, '群聊中没有可循环发布的内容')
    demand('cycle', 'room', room_id, user)
    const hours = Number(cycle_time)
    // Phrased as a negation so that NaN fails too: '3' passes, '2.5' is refused, and 'abc' becomes
    // NaN, for which the comparison is false. Infinity would pass the comparison, hence isFinite.
    if (!(hours >= SHORTEST_INTERVAL && Number.isFinite(hours)))
      refuse(2001, '时间不能小于3个小时！')
    // The value '1' means the posts sent are in the cycle and shall leave it; anything else adds
    // them.
    const taking = content_cycle !== '1'
    // Only posts of this circle on the side they are to leave are kept, matched by id and label
    // together. An unknown post is dropped silently, and one already in the cycle is not added
    // again.
    const ids = contentOf(room_id, !taking).filter(post => value.some(({ id, label_id }) => id === post.id && label_id === post.label_id)).map(({ id }) => id)
    // The hours are handed over whether or not a post moves, so a call without posts can carry the
    // interval alone. With [a, b] chosen, taking out b leaves [a].
    setCycle(room_id, hours, chosen => taking ? [...chosen, ...ids] : chosen.filter(id => !ids.includes(id)))
    return ''
  },

  'GET /circle/sharing-ration': ({ user, params }) => {
    if (inGroup(params.room_id, user))
      return { list: [] }
    demand('share', 'room', params.room_id, user)
    return { list: sharesOf(params.room_id) }
  },
  'GET /circle/sharing-ration-member': ({ user, params: { room_id, search = '', ...paging } }) => {
    if (inGroup(room_id, user))
      return { list: [] }
    // The right is demanded and the circle taken from its result in one step. The first member,
    // the owner, is skipped because only the others have shares of their own here.
    const [, ...others] = demand('share', 'room', room_id, user).members
    // The search matches any part of a name, but a number only in full.
    const found = others.map(id => personOf(id)!).filter(({ user_id, name }) => name.includes(search) || numberOf(user_id) === search)
    return { list: pageOf(found, paging).map(({ user_id, name, picture }) => ({ user_id, name, picture, text: summaryOf(room_id, user_id), ration: sharesOf(room_id, user_id) })) }
  },
  'POST /circle/sharing-ration-submit': ({ user, params: { room_id, value } }) => {
    demand('share', 'room', room_id, user)
    keepShares(room_id, '', value)
    return ''
  },
  'POST /circle/sharing-ration-member-submit': ({ user, params: { room_id, user_id, value } }) => {
    // Leaves out the first member just as the list above does, so neither the owner nor an
    // outsider can be given a member's share.
    if (!demand('share', 'room', room_id, user).members.slice(1).includes(user_id))
      refuse(2001, '该成员不在圈子中')
    keepShares(room_id, user_id, value)
    // Has to follow keepShares, so that the text describes the shares just saved.
    return { text: summaryOf(room_id, user_id) }
  },

  'GET /home/get-img': ({ params: { code } }) => code === '1' ? { url: 'static/images/leader-application.png' } : { url: 'static/images/earning.png', list: earningWays },
  'POST /circle/circle-leader-enroll': ({ user, params }) => {
    const { circle_id = [], age, edu, city, resources, scheme, floors, tel } = params.params
    // Every field named here must be filled in; circle_str and reward may be missing.
    if (![age, edu, city, resources, scheme, floors, tel].every(Boolean))
      refuse(2001, '请完善报名信息')
    // One to five circles, each in the applicant's city. An unknown circle yields undefined, which
    // cannot equal city, because the check above has already made sure that city is filled in.
    if (!circle_id.length || circle_id.length > 5 || !circle_id.every(id => circleOf(id)?.city === city))
      refuse(2001, '请选择常驻地的圈子，最多5个')
    // Copies just the named fields, so nothing else in the form is stored. The user and the time
    // are set here rather than taken from the form.
    applications.push({ ...only(params.params, 'age', 'edu', 'city', 'circle_str', 'resources', 'scheme', 'reward', 'floors', 'tel'), circle_id, user_id: user.user_id, at: Date.now() })
    return reply(200, '', '报名成功！请等待工作人员筛选')
  },

  'GET /home/circle-data': ({ user, params }) => {
    const from = midnight(params.start_time)
    // The beginning of the day after the last one, so the last day counts in full and equal start
    // and end dates cover one whole day.
    const to = midnight(params.end_time, 1)
    // A malformed date is NaN, which makes the comparison false, so it is refused together with a
    // span that runs backwards.
    if (!(from < to))
      refuse(2001, '请选择正确的日期')
    const led = circles.filter(({ id }) => leads('room', id, user.user_id))
    // An id without a person is skipped rather than shown as a gap.
    const names = (ids: string[]) => ids.flatMap(id => personOf(id)?.name ?? []).join('、')
    return {
      list: pageOf(led, params).map((circle) => {
        // Income is taken out to be turned into yuan; the other figures pass through unchanged.
        // This runs after paging, so figures are worked out only for the circles on the page.
        const { income, ...figures } = figuresOf(circle, from, to)
        return { id: circle.id, name: circle.name, admin: names(circle.administrators), master: names(circle.members.slice(0, 1)), income: toYuan(income), ...figures }
      }),
    }
  },
}

/** Groups open the same pages from their settings. They neither publish nor earn. */
const inGroup = (id: string, { user_id }: Member) => roleOf('group', id, user_id) !== 'guest'

/** Who wants to lead circles; the app's staff look at them. */
const applications = table<Form<LeaderApplication> & { user_id: string, at: number }>(() => [])

/**
 * For both kinds of shares, chooseShares decides whether the values are acceptable, and a false
 * result becomes the refusal.
 */
function keepShares(circle: string, user_id: string, value: Form<ShareEntry>[] = []) {
  if (!chooseShares(circle, user_id, value))
    refuse(2001, '分成比例超出范围')
}

/** The beginning of a day, or of one after it; NaN for what is no day. */
function midnight(day: string, later = 0) {
  // Text of another shape gives an empty array, so year falls back to NaN and the whole result is
  // NaN.
  const [year = Number.NaN, month = 1, date = 1] = /^\d{4}-\d\d-\d\d$/.test(day) ? day.split('-').map(Number) : []
  // Date counts months from zero and carries surplus days over: January 31 with later = 1 is day
  // 32 of January, which becomes February 1. The time is midnight in the server's own time zone.
  return new Date(year, month - 1, date + later).getTime()
}
