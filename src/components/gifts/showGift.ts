import type { ChatMessage } from '@/common/chat/message'
import { sameId } from '@/common/tool/data'
import { useGiftStore } from '@/store/modules/gift'
import { useUserStore } from '@/store/modules/user'

/** A gift message once more as it arrived, with who gave it to whom. */
export function showGift({ own, type, bz: { gift_url: giftUrl = '', title = '', name1, name2 } }: ChatMessage<'8'>) {
  const toOther = type !== 'friend' && name2 && !sameId(name2.user_id, useUserStore().userInfo.user_id)
  const lead = own ? '送出' : toOther ? `${name1?.name ?? ''}赠送${name2.name}` : '收到'
  useGiftStore().OPEN_SHOW_GIFT({ giftUrl, giftName: title, giftTitle: `${lead}${title}` })
}
