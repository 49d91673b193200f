import type { WeChatEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import { money, toCents } from '../../contract/money'
import { refuse } from '../handler'
import { posts } from '../world/posts'
import { detailsOf } from '../world/releases'

export const weChat: Handlers<keyof WeChatEndpoints> = {
  'POST /circle-love/send-we-chat': ({ user, params }) => {
    if (!(toCents(params.money) > 0))
      refuse(2001, '金额需为大于0的数字')
    const cards = posts.filter(({ label_id, user_id }) => label_id === '8' && user_id === user.user_id)
    const card = cards.find(({ id }) => id === params.id) ?? cards[0]
    const wechat = card && detailsOf(card).wechat
    return { pay_status: '0', money: money(params.money), wechat: wechat ? String(wechat) : refuse(2001, '请先在自己的恋爱卡片中填写微信号') }
  },
}
