/*
 * Answers a request to send one's own WeChat number for a price, taking the number from one of the
 * user's own love cards.
 */
import type { WeChatEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import { contentKind } from '../../contract'
import { money, toCents } from '../../contract/money'
import { refuse } from '../handler'
import { contents } from '../world/content/contents'

export const weChat: Handlers<keyof WeChatEndpoints> = {
  'POST /circle-love/send-we-chat': ({ user, params }) => {
    // Written as a negated > so that NaN is refused too; a plain <= 0 would let it through.
    if (!(toCents(params.money) > 0))
      refuse(2001, '金额需为大于0的数字')
    const cards = contents.filter(({ label_id, user_id }) => label_id === contentKind.love && user_id === user.user_id)
    // An id that is not among the user's own cards falls back to their first one.
    const card = cards.find(({ id }) => id === params.id) ?? cards[0]
    return { pay_status: '0', money: money(params.money), wechat: card?.wechat || refuse(2001, '请先在自己的恋爱卡片中填写微信号') }
  },
}
