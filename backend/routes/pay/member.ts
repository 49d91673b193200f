import type { MemberEndpoints } from '../../../contract'
import type { Handlers } from '../../handler'
import { badge } from '../../pictures/address'
import { memberUntil, plans } from '../../world/membership'

export const rights = [
  { icon: badge('purple', 'eyes'), title: '谁看过我', info: '查看全部访客' },
  { icon: badge('teal', 'magnifying-glass-tilted-left'), title: '高级筛选', info: '按条件找搭子' },
  { icon: badge('pink', 'love-letter'), title: '无限匹配', info: '每天不限次数' },
  { icon: badge('orange', 'crown'), title: '尊贵标识', info: '头像专属皇冠' },
  { icon: badge('blue', 'speech-balloon'), title: '优先聊天', info: '消息排在前面' },
  { icon: badge('green', 'ticket'), title: '活动折扣', info: '报名享九五折' },
]

export const member: Handlers<keyof MemberEndpoints> = {
  'GET /member/get-info': ({ user }) => {
    const until = memberUntil(user.user_id)
    return {
      state: until ? '1' : '0',
      title: '该功能为会员专享，请先开通会员',
      expiration_date: until ? new Date(until).toLocaleDateString('sv') : '',
      list: rights,
      money: plans[0].money,
      moneyIosId: plans[0].id,
      sid: user.user_id,
      purpose: '10',
      car_money: plans,
      state_button: until ? '2' : '1',
    }
  },
}
