import type { GiftClaim } from '@contract'
import type { ChatMessage } from '@/common/chat/message'
import { messageKind } from '@contract'
import { sameId } from '@/common/tool/data'

/** A call that ended before it began says nothing to a group. */
const NOTHING = '-'

/** What stands in one line between the messages; '' when nothing does. */
export function tipText(message: ChatMessage, me: string | undefined): string {
  const { kind, content, sender, own, type } = message
  switch (kind) {
    case messageKind.revoked: return own ? '你撤回了一条消息' : `${sender.name} 撤回了一条消息`
    case messageKind.call: return type === 'friend' || content === NOTHING ? '' : content
    case messageKind.giftClaimed: return claimText(message.bz, me)
    case messageKind.tip:
    case messageKind.memberTip:
    case messageKind.buttonTip: return content
    default: return ''
  }
}

function claimText({ record_user_id, user_id, name1 = '', name2 = '' }: Partial<GiftClaim>, me: string | undefined) {
  if (sameId(record_user_id, me))
    return `${name1} 领取了您的礼物`
  return sameId(user_id, me) ? `您领取了 ${name2} 的礼物` : `${name1} 领取了 ${name2} 的礼物`
}
