/*
 * Puts together the conversation that a chat page works with: place, history, price, sending and
 * wishes are made here, and their refs and functions are merged into one reactive object. With
 * `given` the page is a read-only history with a filter; without it the page follows the store's
 * open conversation, listens for news and asks the price. Loading the page runs begin, and
 * switchTo runs it again for the next conversation.
 */
import type { ChatType, RecordFilter } from '@contract'
import type { ConversationContext } from '../conversation'
import type { ChatMessage } from '@/common/chat/message'
import type { Conversation } from '@/store/modules/chat/current'
import { reactive, watch } from 'vue'
import { newMessage } from '@/common/chat/message'
import { onLoad, usePage } from '@/phone/page'
import { dialog } from '@/phone/ui'
import { openChatFile } from '@/services/chatFiles'
import { useUserStore } from '@/store/modules/user'
import { useArrival } from './arrival'
import { useHistory } from './history'
import { useNews } from './news'
import { usePlace } from './place'
import { usePrice } from './price'
import { useRefusals } from './refusals'
import { useSending } from './sending'
import { createWishes } from './wishes'

export function openConversation(given?: { type: ChatType, id: string, filter: RecordFilter }): ConversationContext {
  const wishes = createWishes()
  // price and history are declared further down, so usePlace may keep this callback but must not
  // call it during setup.
  const place = usePlace(given, () => {
    void price.askPrice()
    void history.reload()
  })
  const page = usePage()
  const history = useHistory(place, given?.filter, {
    begun: info => arrived?.(info),
    refused: useRefusals(wishes.ask, () => history.messages.value.length || page.close()),
  })
  const arrived = given ? undefined : useArrival(place, history, wishes.ask)
  const price = usePrice(place, wishes.ask)
  const { quote, send, forward, sendMedia, resend } = useSending(place, history, price.mustPay)
  if (!given)
    useNews(place, history)
  // Speaks up for a change from 'yes' to 'no' alone; a first answer of 'no' has no 'yes' before
  // it.
  watch(() => history.info.value.is_member, (now, before) => {
    if (before === 'yes' && now === 'no')
      void dialog({ title: '提示', content: '您已不在当前圈子！', showCancel: false })
  })

  function begin() {
    // After a reload nobody has opened a conversation; the page closes itself.
    if (!place.id.value)
      return
    void history.start()
    if (!given)
      void price.askPrice()
  }
  onLoad(begin)
  wishes.on('openFile', ({ link, name }) => void openChatFile(link, name))

  const { type, id, record, group, server } = place
  const { messages, info, loading, complete, failed, refusal, ready, more, reload, enter, goBackTo, patch, remove } = history
  // reactive unwraps the refs: parts read id without .value, and setting quote goes through its
  // computed setter into the store.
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
    refusal,
    emoji: 'v2',
    quote,
    mustPay: price.mustPay,
    askPrice: price.askPrice,
    send,
    forward,
    sendMedia,
    resend,
    patch,
    remove,
    more,
    reload,
    enter,
    goBackTo,
    append(message: Partial<ChatMessage>) {
      history.add(Object.assign(newMessage({}, { type: type.value, me: useUserStore().userInfo }), message))
    },
    switchTo(next: Conversation) {
      // Has to come first, because begin reads the id from place.
      place.open(next)
      begin()
    },
    ...wishes,
  }) as ConversationContext
}
