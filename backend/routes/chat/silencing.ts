/*
 * Shows and changes who may not speak in a gathering, be it everyone or one member for some
 * minutes. Both routes demand the 'mute' right before anything else. A change first drops the old
 * record and then adds the new one, so repeated calls do not pile up.
 */
import type { LeadingEndpoints } from '../../../contract'
import type { Handlers } from '../../handler'
import { refuse } from '../../handler'
import { isSilent, mutes, mutesIn, silent } from '../../world/chat/mutes'
import { demand, demandRank, gatheringOf } from '../../world/chat/roles'
import { dateTime } from '../../world/clock'

export const silencing = {
  'GET /live-chat/forbidden-speech': ({ user, params: { sid, type } }) => {
    const kind = gatheringOf(type)
    demand('mute', kind, sid, user)
    return {
      mute_switch: isSilent(kind, sid) ? '1' : '0',
      list: mutesIn(kind, sid).map(({ user_id, until }) => ({ user_id, release_time: dateTime(until) })),
    }
  },

  'POST /live-chat/forbidden-speech': ({ user, params: { sid, type, code, mute_switch, user_id = '', forbidden_speech = '' } }) => {
    const kind = gatheringOf(type)
    demand('mute', kind, sid, user)
    if (code === '1') {
      // Refills the same array instead of replacing it, because other modules hold on to it.
      // Switching off ends here, with the place simply gone from the list.
      silent.splice(0, silent.length, ...silent.filter(place => place.type !== kind || place.to !== sid))
      if (mute_switch === '1')
        silent.push({ type: kind, to: sid })
      return ''
    }
    // Silencing one person takes more than the general right: rank is checked against that member
    // too.
    demandRank(kind, sid, user, user_id)
    // Takes whole minutes of up to six digits. A bad value is refused before the old mute is
    // touched.
    const minutes = /^\d{1,6}$/.test(forbidden_speech) ? Number(forbidden_speech) : refuse(2001, '请输入正确的禁言时长')
    mutes.splice(0, mutes.length, ...mutes.filter(mute => mute.type !== kind || mute.to !== sid || mute.user_id !== user_id))
    // Zero minutes lifts the mute, as the old one is already gone. '30' sets an end 1,800,000 ms
    // from now.
    if (minutes)
      mutes.push({ type: kind, to: sid, user_id, until: Date.now() + minutes * 60_000 })
    return ''
  },
} satisfies Partial<Handlers<keyof LeadingEndpoints>>
