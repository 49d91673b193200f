/*
 * Finds partners for a member: first cards, quick matches, and a list call that serves several
 * screens. It also sends activity invitations and gives the text for business cooperation. The
 * list call chooses its source by which parameters are present, so the order of its checks decides
 * the answer.
 */
import type { MatchingEndpoints, Partner } from '../../contract'
import type { Handlers } from '../handler'
import { refuse, reply } from '../handler'
import { cover } from '../pictures/address'
import { services } from '../world/chat/groups'
import { pageOf } from '../world/pages'
import { firstCards } from '../world/partners/cards'
import { invite } from '../world/partners/inviting'
import { matchesFor, matchesIn, partnerChoices, partnersFor, partnersOfType, wishes } from '../world/partners/lists'
import { placesFor, suiting } from '../world/plates/tacit'

/**
 * Takes the first service account once, when the module loads; an empty services list would make
 * this line throw at startup.
 */
const [{ id: user_id, name, picture }] = services

export const matching: Handlers<keyof MatchingEndpoints> = {
  'GET /zv/lug-matching-init': ({ user, params }) => ({ list: firstCards(user, params.room_id) }),
  'GET /lug/matching': ({ user, params }) => ({
    list: pageOf(matchesFor(user, params.quick_filtering, params), params),
    quick_filtering: wishes[params.id] ?? [],
  }),
  'GET /lug/list': ({ user, params }) => {
    // Guests read who offers a sport, no more.
    if (!('inv_active_id' in params || 'matching' in params))
      return { list: pageOf(partnersOfType(params.type, user, params), params), ...partnerChoices }
    // From here on the request carries inv_active_id or matching. The check is for the key and not
    // its value, so an empty matching still counts and still needs a login.
    const reader = user ?? refuse(530, '请先登录')
    // Must come before the matching check, because a room request can carry matching too and would
    // otherwise be answered by suiting.
    if ('room_id' in params)
      return { list: pageOf(matchesIn(params.room_id, reader, { matching: params.matching, wish: params.matching_value }), params) }
    if ('matching' in params)
      return { list: pageOf(suiting(params, reader), params) as Partner[], ...placesFor(params.matching_value, reader.user_id) }
    // Reached only with inv_active_id and with neither room_id nor matching.
    return { list: pageOf(partnersFor(reader, params), params), ...partnerChoices }
  },
  'POST /lug-activity/invite': ({ user, params }) => {
    invite(user, params.activity_id, params.value)
    return reply(200, '', '邀请已发出')
  },
  'POST /home/business-cooperation': () => ({
    img: cover('two-runners-meet'),
    content: '场馆、赛事、品牌，都欢迎来聊。\n\n我们能一起做的：\n· 为场馆带来固定的球友和跑团\n· 为赛事招募选手、志愿者和观众\n· 让好的装备被真正用它的人看见\n\n工作日 9:30 – 18:30，一般当天回复。',
    tel: '400-820-1688',
    text: '您好，我是Zolvan小助手。请告诉我您的城市和想合作的方向，我们会尽快联系您。',
    system: { user_id, name, picture },
  }),
}
