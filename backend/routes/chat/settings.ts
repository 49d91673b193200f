/*
 * Lists the chat expressions and keeps two personal settings: the price of a chat and who is
 * blocked. Both settings are rows in shared lists, found by their owner and changed in place, so
 * whoever else uses those lists sees the change at once.
 */
import type { ChatSettingsEndpoints } from '../../../contract'
import type { Handlers } from '../../handler'
import { refuse, reply } from '../../handler'
import { expressions, expressionsV2 } from '../../pictures/expressions'
import { giftForChat } from '../../world/chat/gifts'
import { personOf } from '../../world/people/people'
import { blocks, chatPrices } from '../../world/people/settings'

/**
 * Icons are named after their position in the list, not after the entry: with v as 'v2' the first
 * is static/expression/v2/0.png. Reordering pictures or dropping one shifts the numbers.
 */
export const settings: Handlers<keyof ChatSettingsEndpoints> = {
  'GET /live-chat/get-expression': ({ params: { v } }) => ({
    expression: (v === 'v2' ? expressionsV2 : expressions).map((_, number) => ({ icon: `static/expression/${v && `${v}/`}${number}.png` })),
  }),

  'GET /live-chat/get-chat-money': ({ user, params: { user_id } }) => {
    const { id = '0', title = '' } = giftForChat(user_id, user.user_id) ?? {}
    return {
      chat_money: chatPrices.find(({ owner }) => owner === user_id)?.money ?? '0',
      chat_money_gift_id: id,
      chat_money_gift_title: title,
    }
  },

  'POST /live-chat/set-chat-money': ({ user, params: { chat_money: money } }) => {
    // Passes '12' and '12.50', but not '12.345', '.5' or '-1'. The amount is stored as the string
    // that was sent.
    if (!/^\d+(?:\.\d{1,2})?$/.test(money))
      refuse(2001, '请输入正确的金额')
    const price = chatPrices.find(({ owner }) => owner === user.user_id)
    if (price)
      price.money = money
    else
      chatPrices.push({ owner: user.user_id, money })
    return reply(200, '', '设置成功')
  },

  'POST /home/block': ({ user: { user_id: owner }, params: { uid: other } }) => {
    if (owner === other || !personOf(other))
      refuse(2001, '无法拉黑该用户')
    // Blocking is a switch: the same call adds the pair or removes it. The position is taken
    // before the change and also picks the message at the end.
    const at = blocks.findIndex(block => block.owner === owner && block.other === other)
    if (at < 0)
      blocks.push({ owner, other })
    else
      blocks.splice(at, 1)
    return reply(200, '', at < 0 ? '已加入黑名单' : '已移出黑名单')
  },

  'POST /live-chat/group-notification-confirmation': () => '',
}
