/*
 * Keeps the contact folders in refs that setContacts fills in one go. The lookups search through
 * all folders and hand out the row itself, not a copy, so the conversation code changes a remark
 * or a group's fields by writing into it. Removal works in place on the same folders.
 */
import type { ChatLists, ContactGroup, FriendRow, GroupRow, RoomRow, ServerRow, SystemRow } from '@contract'
import { ref } from 'vue'
import { listOf, sameId } from '@/common/tool'
import { storedPath } from './entries'

const foldersOf = <Row>(value: ContactGroup<Row>[] | undefined) => listOf(value).map(folder => ({ ...folder, list: listOf(folder.list) }))

/** The contact folders. */
export function useContacts() {
  const friendList = ref<ContactGroup<FriendRow>[]>([])
  /** First the groups that the user created, then those joined. */
  const groupList = ref<ContactGroup<GroupRow>[]>([])
  const systemList = ref<ContactGroup<SystemRow>[]>([])
  const roomList = ref<ContactGroup<RoomRow>[]>([])
  const serverList = ref<ServerRow[]>([])

  // Sets every list on each call: a call with only `server` also replaces the contact folders, by
  // what listOf makes of undefined.
  function setContacts({ contacts, server }: Partial<Pick<ChatLists, 'contacts' | 'server'>>) {
    friendList.value = foldersOf(contacts?.friend)
    groupList.value = foldersOf(contacts?.group)
    groupList.value.forEach(folder => folder.list.forEach(row => row.avatar = storedPath(row.avatar)))
    systemList.value = foldersOf(contacts?.system)
    roomList.value = foldersOf(contacts?.room)
    serverList.value = listOf(server)
  }

  const friendRow = (id: string) => friendList.value.flatMap(folder => folder.list).find(row => sameId(row.friend_id, id))
  const groupRow = (id: string) => groupList.value.flatMap(folder => folder.list).find(row => sameId(row.id, id))

  function removeContact(type: string, id: string) {
    // Takes the first match out of each folder, so a contact listed in two folders leaves both.
    const take = <Row>(folders: ContactGroup<Row>[], idOf: (row: Row) => string) => folders.forEach((folder) => {
      const at = folder.list.findIndex(row => sameId(idOf(row), id))
      // A folder without the contact gives -1, and splice(-1, 1) would remove its last row.
      if (at >= 0)
        folder.list.splice(at, 1)
    })
    if (type === 'friend')
      take(friendList.value, row => row.friend_id)
    else if (type === 'group')
      take(groupList.value, row => row.id)
    else if (type === 'system')
      take(systemList.value, row => row.system_id)
  }

  return { friendList, groupList, systemList, roomList, serverList, setContacts, friendRow, groupRow, removeContact }
}

export type Contacts = ReturnType<typeof useContacts>
