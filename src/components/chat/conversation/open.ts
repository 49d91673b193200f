import type { ChatType, RecordFilter } from '@contract'
import type { ConversationContext } from '../conversation'
import type { ChatMessage } from '@/common/chat/message'
import type { Conversation } from '@/store/modules/chat/current'
import { reactive } from 'vue'
import { toMessage } from '@/common/chat/message'
import { onLoad } from '@/phone/page'
import { useUserStore } from '@/store/modules/user'
import { useHistory } from './history'
import { useNews } from './news'
import { usePlace } from './place'
import { usePrice } from './price'
import { useRefusals } from './refusals'
import { useSending } from './sending'
import { createWishes } from './wishes'

export function openConversation(given?: { type: ChatType, id: string, filter: RecordFilter }): ConversationContext {
  const wishes = createWishes()
  const place = usePlace(given, () => void history.reload())
  const history = useHistory(place, given?.filter, { begun: () => {}, refused: useRefusals(wishes.ask) })
  const { askPrice, mustPay, forget } = usePrice(place, wishes.ask)
  const { quote, send, sendMedia, resend } = useSending(place, history, mustPay)
  if (!given)
    useNews(place, history)

  onLoad(() => {
    void history.start()
    if (!given)
      void askPrice()
  })

  const { type, id, record, group, server } = place
  const { messages, info, loading, complete, failed, ready, more, reload, enter, goBackTo, patch, remove } = history
  return reactive({
    type,
    id,
    record,
    group,
    server,
    info,
    messages,
    readonly: !!given,
    ready,
    loading,
    complete,
    failed,
    emoji: 'v2',
    quote,
    mustPay,
    askPrice,
    send,
    sendMedia,
    resend,
    patch,
    remove,
    more,
    reload,
    enter,
    goBackTo,
    append(message: Partial<ChatMessage>) {
      const { kind, ...fields } = message
      history.add(reactive({ ...toMessage({ status: kind }, { type: type.value, me: useUserStore().userInfo.user_id }), ...fields }) as ChatMessage)
    },
    switchTo(next: Conversation) {
      place.open(next)
      forget()
      quote.value = {}
      void history.start()
      void askPrice()
    },
    ...wishes,
  }) as ConversationContext
}
