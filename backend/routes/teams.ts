/*
 * Keeps coaches in teams under brokers, seen from both sides. Adding a coach pushes a row with
 * invited set into the shared teams list; the coach's answer then either deletes that flag, which
 * completes the membership, or removes the row. The lists show a pending row as state '0' and a
 * joined one as ''. Brokers also search for coaches, drop them and read what their orders bring
 * in. An invitation and its answer are each told to the other side.
 */
import type { TeamEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import { toYuan } from '../../contract/money'
import { serviceSays } from '../delivery'
import { refuse, reply } from '../handler'
import { stamp, yearsSince } from '../world/clock'
import { countedPage } from '../world/pages'
import { numberOf } from '../world/people/life'
import { people, personOf } from '../world/people/people'
import { profileOf } from '../world/people/profiles'
import { applicationOf, coaches, coachOptions } from '../world/providers/applications'
import { specialitiesOf } from '../world/providers/courses'
import { teamTip } from '../world/providers/tips'
import { numberOf as orderNumberOf } from '../world/reservations/details'
import { bookedWith } from '../world/reservations/provided'
import { shareOf } from '../world/reservations/steps'
import { brokerOf, teams } from '../world/reservations/teams'
import { nextId } from '../world/table'

/** Of each order, for the broker. */
const PERCENT = 10

export const teamWork: Handlers<keyof TeamEndpoints> = {
  'GET /agent-home/my-team': ({ user, params }) => {
    const { search = '', type, sex, time = '' } = params
    // Each coach in a team needs a passed application here, or reading told throws. An empty
    // search or time matches everybody, since includes and startsWith accept '', and a missing
    // type or sex skips its test.
    const rows = teams.filter(({ broker }) => broker === user.user_id).map(team => ({ team, told: applicationOf(coaches, team.coach)!.passed! })).filter(({ told }) => told.name!.includes(search) && (!type || told.type === type) && (!sex || told.sex === sex) && told.teaching_years!.startsWith(time))
    return {
      ...countedPage(rows, params, ({ team: { id, coach, invited }, told }) => ({
        id,
        coach_id: coach,
        name: told.name!,
        tel: told.tel!,
        address_str: told.address_str!,
        sex: told.sex!,
        age: yearsSince(told.age!),
        height: told.height!,
        teaching_years: told.teaching_years!,
        type: coachOptions.type_list.find(({ id }) => String(id) === told.type),
        label: specialitiesOf(coach),
        state: invited ? '0' : '',
      })),
      type_list: coachOptions.type_list,
    }
  },
  'GET /agent-home/coach-search': ({ user, params }) => {
    const { search } = params
    // Id, phone and number must match in full, a name only in part. The person searching is left
    // out.
    const found = people.filter(({ user_id, phone, name }) => user_id !== user.user_id && isCoach(user_id) && ([user_id, phone, numberOf(user_id)].includes(search) || name.includes(search)))
    return countedPage(found, params, ({ user_id, name, picture }) => ({ user_id, name, picture, is_team: brokerOf(user_id) ? '1' : '0' }))
  },
  'POST /agent-home/team-add-coach': ({ user, params }) => {
    if (user.audit_status_agent.audit_status !== '1')
      refuse(2001, '请先完成教练经纪人认证')
    const asked = params.coach_id.split(',')
    // The whole list is checked before the first push, so one unknown or taken coach means that
    // nobody in the request is invited.
    if (!asked.every(isCoach))
      refuse(2001, '该教练不存在')
    // No broker gives undefined and one's own team gives the user's id, so only somebody else's id
    // counts as taken.
    const taken = asked.find(coach => ![undefined, user.user_id].includes(brokerOf(coach)?.user_id))
    if (taken)
      refuse(2001, `${personOf(taken)!.name}已被其他账号绑定`)
    // A coach who already has a row with this broker, pending or joined, is skipped: asking again
    // adds no row and sends no notice.
    for (const coach of asked.filter(coach => !teams.some(team => team.coach === coach && team.broker === user.user_id))) {
      // The percentage is stored in the row, so a changed PERCENT reaches later invitations only.
      teams.push({ id: nextId(teams), broker: user.user_id, coach, percent: PERCENT, invited: true })
      serviceSays(coach, { message: `${user.name}邀请您加入教练团队`, ...teamTip('coach') })
    }
    return reply(200, '', '邀请已发送，等待教练同意')
  },
  'POST /agent-home/team-del-coach': ({ user, params }) => {
    // A pending invitation is found too, so this route also withdraws one.
    const at = teams.findIndex(({ broker, coach }) => broker === user.user_id && coach === params.coach_id)
    // Without this guard a result of -1 would make splice remove the last team in the list.
    if (at < 0)
      refuse(2001, '该教练不在您的团队中')
    teams.splice(at, 1)
    return ''
  },
  'GET /agent-home/team-coach-order-list': ({ user, params }) =>
    countedPage(bookedWith(params.user_id, 'coach').filter(({ broker }) => broker?.user_id === user.user_id), params, (reservation) => {
      // A completed order shows the share as both estimate and actual money, a missed or refunded
      // one shows 0 for both, and in other states the estimate is the share while the actual money
      // is 0.
      const isPaid = reservation.state === 'completed'
      const isLost = ['missed', 'refunded'].includes(reservation.state)
      return {
        order_num: orderNumberOf(reservation),
        payment: toYuan(reservation.cents),
        agent_ratio: `${reservation.broker!.percent}%`,
        estimate_money: toYuan(isLost ? 0 : shareOf(reservation)),
        actual_money: toYuan(isPaid ? shareOf(reservation) : 0),
        state: isPaid ? '1' : '0',
        creation_time: stamp(reservation.at),
      }
    }),

  'GET /coach-home/my-team': ({ user }) => teams.filter(({ coach }) => coach === user.user_id).map(({ id, broker, percent, invited }) => {
    const { name, phone } = personOf(broker)!
    return { id, name, tel: phone, address: profileOf(broker).address, broker_ratio: `${percent}%`, state: invited ? '0' : '' }
  }),
  'POST /coach-home/team-invite-operate': ({ user, params }) => {
    // Only a pending invitation to this very coach is found, so one that was answered cannot be
    // answered again.
    const team = teams.find(({ id, coach, invited }) => id === params.invite_id && coach === user.user_id && invited) ?? refuse(2001, '该邀请已失效')
    const joins = params.type === '1'
    // Having a broker bars joining only; the invitation can still be declined.
    if (joins && brokerOf(user.user_id))
      refuse(2001, '您已加入其他团队')
    if (joins)
      delete team.invited
    else
      teams.splice(teams.indexOf(team), 1)
    // The variable still holds the row after splice, so the broker hears of a refusal as well.
    serviceSays(team.broker, { message: `${user.name}${joins ? '已加入' : '拒绝加入'}您的团队`, ...teamTip('broker') })
    return ''
  },
}

const isCoach = (user_id: string) => !!applicationOf(coaches, user_id)?.passed
