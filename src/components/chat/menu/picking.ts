import type { MessageKind } from '@contract'
import type { ChatMessage } from '@/common/chat/message'
import { messageKind as kind } from '@contract'
import { IsInArray } from '@/common/tool/data'
import { toast } from '@/phone/ui'
import { useChatStore } from '@/store/modules/chat'

/** What can be shared where, besides the message with which the picking began. */
const sharable: Record<string, MessageKind[]> = {
  shareDynamic: [kind.text, kind.video, kind.pictures, kind.content],
  shareCircle: [kind.text, kind.video, kind.pictures, kind.audio],
}

/** A tap on a message while messages are picked. */
export function pick({ id, own, kind }: ChatMessage): void {
  const chat = useChatStore()
  const picked = IsInArray(chat.checkChatList, id)
  if (!picked && !own)
    toast('不能分享其他人发送的消息')
  else if (!picked && !sharable[chat.checkChatListType]?.includes(kind as MessageKind))
    toast('该消息不能分享')
  else if (id)
    chat.SET_CHECK_CHAT_LIST({ id })
}

/** Why the feed does not take these together; '' when it does. */
export function feedObjection(messages: readonly ChatMessage[]): string {
  const count = (of: MessageKind) => messages.reduce((sum, { kind, bz }) => sum + (kind === of && 'url' in bz ? bz.url?.length ?? 0 : 0), 0)
  const [videos, pictures] = [count(kind.video), count(kind.pictures)]
  if (videos && pictures)
    return '不能同时分享音频、视频或图片到动态！'
  if (videos > 1)
    return '只能分享一条视频到动态'
  return pictures > 9 ? '最多只能分享9张图片到动态' : ''
}
