/*
 * Carries call signals between people, tells what a call costs and charges for it. A signal is
 * checked, noted and then pushed to each receiver; charging later looks the call up by its
 * identification. The one piece of state kept here is the counter for speed dating, which starts
 * again whenever the tables are reset.
 */
import type { CallEndpoints, CallFrame } from '../../../contract'
import type { Handlers } from '../../handler'
import { deliver } from '../../delivery'
import { refuse } from '../../handler'
import { push } from '../../sockets'
import { callOf, charge, noteSignal } from '../../world/calls/calls'
import { partnerFor, play } from '../../world/calls/played'
import { priceOf, pricesOf } from '../../world/calls/prices'
import { signatureOf } from '../../world/calls/rooms'
import { membersOf } from '../../world/chat/chats'
import { groups } from '../../world/chat/groups'
import { demandVoice } from '../../world/chat/mutes'
import { balanceOf } from '../../world/money/ledger'
import { personOf } from '../../world/people/people'
import { onReset } from '../../world/table'

let matches = 0
onReset(() => matches = 0)

/**
 * Empty parts are dropped, so 'a,,b' gives two ids and an empty text gives none.
 */
const idsIn = (list: string) => list.split(',').filter(Boolean)

export const calls: Handlers<keyof CallEndpoints> = {
  'POST /live-chat/to-user': ({ user, params: { param, user_id } }) => {
    // The operator is part of what the client sends, so it must match the user who is logged in.
    if (param.operator !== user.user_id)
      refuse(2001, '不能以他人身份发送')
    const receivers = idsIn(user_id)
    // Whoever has blocked the caller is called with a group of both, not alone.
    if (param.chatType === 'call') {
      // The voice check is skipped for a receiver only if both the receiver and the caller belong
      // to the group with this room id. Everybody else is checked as in a chat between two.
      const crowd = membersOf('group', param.roomId, user.user_id)
      receivers.filter(id => !crowd.includes(id) || !crowd.includes(user.user_id)).forEach(id => demandVoice('friend', id, user))
    }
    // Comes after all checks, so a refused call is neither noted nor pushed to anybody.
    noteSignal(param, receivers)
    for (const id of receivers) {
      // The type stands last and replaces one that param may carry.
      push(id, { ...param, type: 'AudioVideo' } as CallFrame)
      play(id, param)
    }
    return ''
  },

  'GET /live-chat/get-video-money': ({ user, params: { user_id } }) => {
    // In a group nobody has a price until somebody is called.
    const people = groups.some(({ id }) => id === user_id) ? [] : idsIn(user_id).map(id => personOf(id) ?? refuse(2001, '用户不存在'))
    // One person without a confirmed name stops the whole request. For a group id the list is
    // empty, so nobody is checked.
    const unnamed = people.find(({ real_name }) => real_name !== '1')
    if (unnamed)
      refuse(2001, `${unnamed.name}还未实名认证，暂时不能接听通话，是否邀请对方认证？`, { code: 'no_real_name' })
    return { zv_money: balanceOf(user.user_id, 'coins'), ...pricesOf(people.map(({ user_id }) => user_id)) }
  },

  'POST /live-chat/cozy-tips-operation': ({ user, params: { data } }) => {
    const people = idsIn(data.user_id)
    // All checks run before the first delivery. With a single loop, a refusal at the second person
    // would come after the first had already got the message.
    people.forEach(id => demandVoice('friend', id, user))
    people.forEach(id => deliver('friend', user, id, { message: '想和你通话，完成实名认证后就可以接听啦' }))
    return ''
  },

  'POST /live-chat/call-charges': ({ user, params: { identification, answering_person } }) => {
    const call = callOf(identification) ?? refuse(2001, '通话不存在')
    if (!call.people.includes(user.user_id))
      refuse(2001, '您不在该通话中')
    return charge(call, idsIn(answering_person))
  },

  'GET /live-chat/user-signature': ({ user }) => ({ userSig: signatureOf(user.user_id) }),

  'GET /lug/speed-dating': ({ user, params: { code } }) => {
    // The counter is passed before it grows: the first request after a reset gives 0, the next one
    // 1.
    const { user_id, name, picture, sex, real_person } = partnerFor(user.user_id, matches++)
    const { audio_money, video_money } = priceOf(user_id)
    return { user_id, name, picture, sex, real_person, age: 26, money: code === 'video' ? video_money : audio_money }
  },
}
