/*
 * Assembles the chat store from composables that share their refs. The basic parts come first,
 * since the conversations, lists and hand-offs are built on them. The frame handlers then work on
 * the combined `chat` object, so what the server pushes changes the same refs that pages read.
 */
import { defineStore } from 'pinia'
import { useContacts } from './contacts'
import { useConversations } from './conversations'
import { useCurrent } from './current'
import { useDelivery } from './delivery'
import { useFrames } from './frames'
import { useHandOffs } from './handOffs'
import { useLists } from './lists'
import { useOpening } from './opening'
import { useOutbox } from './outbox'
import { useQuotes } from './quotes'
import { useSelection } from './selection'
import { useUnread } from './unread'
import { useUpkeep } from './upkeep'

/** Everything about chatting that more than one page needs. */
export const useChatStore = defineStore('chat', () => {
  const unread = useUnread()
  const contacts = useContacts()
  const current = useCurrent()
  const conversations = useConversations(unread, contacts, current)
  const lists = useLists(conversations, contacts, unread, current)
  const handOffs = useHandOffs(current)
  // Spreading copies the references, not the state. Inside this plain object refs still need
  // `.value`; on the finished store Pinia unwraps them.
  const chat = { ...unread, ...contacts, ...current, ...conversations, ...lists, ...handOffs, outbox: useOutbox() }
  const selection = useSelection()
  const frames = useFrames(chat)

  /** Part of a sign-out. */
  function CLEAR_CHAT_OPTION() {
    current.setChatRoomId('')
    current.setChatRoomType('')
    current.setCurrentGroupData({})
    lists.forgetLists()
    frames.forgetFrames()
    // This also forgets which conversations had their stored texts restored, so those are read
    // again when next asked for.
    chat.outbox.clear()
  }

  return {
    ...chat,
    ...useUpkeep(conversations, current),
    ...useOpening(current, conversations, contacts, handOffs, selection),
    ...selection,
    ...useQuotes(),
    ...useDelivery(),
    ...frames,
    CLEAR_CHAT_OPTION,
  }
})
