/*
 * Serves the prompts that nudge a member towards others, a paid greeting to several people at
 * once, and the type lists for forms. The prompt with code '2' supplies strangers and ready
 * phrases; the greeting call takes receiver ids and a message, charges coins and delivers.
 */
import type { HomeEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import { contentKinds } from '../../contract/content'
import { deliver } from '../delivery'
import { refuse, reply } from '../handler'
import { demandVoice } from '../world/chat/mutes'
import { circleKinds, kindId } from '../world/circles/circles'
import { balanceOf, book } from '../world/money/ledger'
import { strangersTo } from '../world/partners/cards'
import { friendship } from '../world/people/friends'

/**
 * The tuple type promises at least one phrase, so phrases[0] can stand in for an empty message.
 */
const phrases: [string, ...string[]] = ['你好呀，周末一起运动吗？', '看到你也在附近，打个招呼', '最近在找搭子，方便认识一下吗？']

export const home: Handlers<keyof HomeEndpoints> = {
  'GET /guidance-prompts/index': ({ user, params }) => {
    if (params.code === '1')
      return { code: 'guide_activity', txt: '附近的人都在等一个召集人', link: '/pages/subPack/release/editActivity' }
    const strangers = strangersTo(user).filter(({ user_id }) => !friendship(user.user_id, user_id)).slice(0, 5)
    // Distances are made up from the position in the list, not measured: the first stranger gets
    // '0.4', the second '1.1', the fifth '3.2'.
    const list = strangers.map(({ user_id, name, picture }, index) => ({ user_id, name, picture, distance: (0.4 + index * 0.7).toFixed(1) }))
    return params.code === '2' ? { code: 'say_hello', txt: '跟附近的人打个招呼', list, message: phrases } : []
  },

  'POST /live-chat/one-click-greeting': ({ user, params: { receiver_id = [], message } }) => {
    // Every receiver is checked before any coin is booked, so one refusal stops the whole batch
    // uncharged.
    receiver_id.forEach(id => demandVoice('friend', id, user))
    if (balanceOf(user.user_id, 'coins') < receiver_id.length)
      refuse(2001, '金币不足，请先充值', { code: 'no_balance' })
    // One coin per receiver: five ids book -5 in a single entry.
    book({ user_id: user.user_id, account: 'coins', amount: -receiver_id.length, title: '一键招呼' })
    receiver_id.forEach(id => deliver('friend', user, id, { message: message || phrases[0] }))
    return reply(200, '', '')
  },

  'GET /public/get-type': () => ({
    list: circleKinds.map(({ type, one, two }) => ({ type, chile: { one: choices(one), two: choices(two) } })),
    label: Object.entries(contentKinds).map(([id, { title }]) => ({ id, title })),
  }),
}

/**
 * Defined below its user, which works because it is called only when a request arrives, after the
 * module has loaded.
 */
const choices = (names: string[]) => names.map(type => ({ id: kindId(type), type }))
