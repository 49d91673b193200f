/*
 * Sets up a signed-in chat store against the fake server for tests. `entry` builds list items, and
 * `signIn` loads them through the real refresh and returns helpers to push frames and read the
 * order of the list.
 */
import type { HistoryItem } from '@contract'
import type { Socket } from '@/common/socket'
import { createPinia, setActivePinia } from 'pinia'
import { server } from '@/common/api/testing'
import { token } from '@/common/storage'
import { useUserStore } from '@/store/modules/user'
import { useRootStore } from '@/store/store'
import { useChatStore } from '.'

/** A conversation in the list; '!' pins it. */
export function entry(name: string, fields: Partial<HistoryItem> = {}): HistoryItem {
  // '!A' gives id 'A' with `top` 1, and 'A' gives `top` 0; `fields` come last and override both.
  const id = name.replace('!', '')
  return { type: 'friend', friend_id: id, name: id, picture: '', message: '', message_count: 0, top: id === name ? 0 : 1, ...fields } as HistoryItem
}

/** The store of the signed-in user 'me', with what the server has of their conversations. */
export async function signIn(history: HistoryItem[] = []) {
  server.reset()
  token.set('login')
  // A fresh Pinia must be active before the first store is used, or state from an earlier test
  // would carry over.
  setActivePinia(createPinia())
  useUserStore().SET_USER_INFO({ user_id: 'me', name: '小林' })
  useRootStore().SET_IS_LOGIN(true)
  // A bare socket without a `client_id`, so requests that send one fall back to ''.
  useRootStore().webSocket = { socket: {} } as Socket
  const chat = useChatStore()
  server.answers['/live-chat/chat'] = {
    history,
    contacts: {
      friend: [{ id: '-1', name: '我的好友', list: [{ friend_id: 'A', friend_remark: '', name: 'A', picture: '', status: '0' }] }],
      group: [{ id: '1', name: '我创建的', list: [] }, { id: '2', name: '我加入的', list: [{ id: 'g', name: '夜跑', avatar: '' }] }],
      system: [{ id: '1', name: '客服', list: [{ system_id: 's1', name: '小助手', picture: '' }, { system_id: 's2', name: '客服', picture: '' }] }],
    },
  }
  await chat.refreshChatData()
  // Drops the record of the loading itself, so that a test sees just the requests it causes.
  server.sent = []
  return {
    chat,
    // Frames go in as JSON text, so parsing is tested as well.
    push: (frame: object) => chat.receiveMessage(JSON.stringify(frame)),
    names: () => chat.historyList.map(item => item.name).join(' '),
  }
}
