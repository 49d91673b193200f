import type { ChatLists, HistoryItem } from '@contract'
import { defineStore } from 'pinia'
import { ref } from 'vue'
import { $http } from '@/common/api/api'
import { ofThisLogin } from '@/common/api/ofThisLogin'
import { zvSqlite } from '@/common/zvSqlite'
import { useUserStore } from './user'

type Contacts = ChatLists['contacts']

const columns = {
  type: 'CHAR(30)',
  name: 'CHAR(30)',
  picture: 'CHAR(250)',
  message: 'CHAR(800)',
  message_count: 'INT(3)',
  time: 'CHAR(20)',
}
const names = Object.keys(columns) as (keyof typeof columns)[]

/** A conversation list that the phone keeps. The one that the app shows is the chat store's. */
export const useChatOptimizeStore = defineStore('chatOptimize', () => {
  const chatList = ref<Pick<HistoryItem, keyof typeof columns>[]>([])
  const friendList = ref<Contacts['friend']>([])
  const groupList = ref<Contacts['group']>([])
  const systemList = ref<Contacts['system']>([])
  const roomList = ref<Contacts['room']>([])

  /** The database itself notes whose rows it holds: the next person on this phone must not see them. */
  const owner = () => Number(useUserStore().userInfo.user_id) || 0

  async function kept() {
    await zvSqlite.createTable('chatListData', names.map(name => `"${name}" ${columns[name]}`).join(', '))
    const [stamp] = await zvSqlite.selectTableData<{ user_version: number }>('PRAGMA user_version')
    return stamp?.user_version === owner() ? zvSqlite.selectTableData<typeof chatList.value[number]>('SELECT * FROM chatListData') : []
  }

  async function refreshChatData(): Promise<void> {
    chatList.value = await kept().catch(() => [])
    if (chatList.value.length)
      return
    const lists = await ofThisLogin($http.post('/live-chat/chat', {}))
    if (!lists)
      return
    const { history, contacts: { friend, group, system, room } } = lists
    chatList.value = history
    friendList.value = friend
    groupList.value = group
    systemList.value = system
    roomList.value = room
    await UPDATE_CLOUD_CHAT().catch(() => {})
  }

  /** Puts the list in the place of what the phone has kept. */
  async function UPDATE_CLOUD_CHAT(): Promise<void> {
    await zvSqlite.operationTable('DELETE FROM chatListData')
    await zvSqlite.operationTable(
      `INSERT INTO chatListData VALUES (${names.map(() => '?').join(', ')})`,
      chatList.value.map(entry => names.map(name => entry[name] ?? null)),
    )
    await zvSqlite.operationTable(`PRAGMA user_version = ${owner()}`)
  }

  return { chatList, friendList, groupList, systemList, roomList, refreshChatData, UPDATE_CLOUD_CHAT }
})
