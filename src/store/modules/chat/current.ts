import type { ChatMember, EntryType, GroupData, Role, ServerData } from '@contract'
import type { Named } from './entries'
import type { CircleNews } from '@/store/modules/circleNews'
import { roleIn } from '@contract'
import { computed, ref } from 'vue'
import { $http } from '@/common/api/api'
import { ofThisLogin } from '@/common/api/ofThisLogin'
import { deepCopy, listOf, sameId } from '@/common/tool'
import { useIndexStore } from '@/store/modules/index'
import { useUserStore } from '@/store/modules/user'

/** A conversation to open. What the store does not know travels on to the conversation page. */
export interface Conversation extends Named {
  name?: string
  friend_remark?: string
  picture?: string
  picture_arr?: string[]
  message?: string
  message_count?: number
  master_id?: string
  send_id?: string
  summary_id?: string
  transit?: string
  /** Where it was opened from; some places are left for good. */
  from?: string

  // What the page, its list and its composer find in it besides.
  /** '1': the page opened on a conversation with somebody whom the app found; `match` says how. */
  matching?: string
  match?: string
  /** '1': a visitor wants in. */
  tourists_visible?: string
  /** 1: the circle that everybody reads. */
  world_channel?: number | string
  /** '1': no hint at the circle's home. */
  guide?: string
  blurred_avatar?: string
  circle_type?: string
  /** 'active': every message says what it is about. */
  ajax?: string
  active_source_room_id?: string
  active_source_title?: string
  sendActiveCard?: { item: { id: string, user_id?: string, love?: string, bz: object, content: string, status: string } }
  /** '1': the page only publishes into the circle. */
  roomOpen?: string
  roomLength?: number | string
  roomActiveId?: string
  labelCode?: string
  isType?: string
  clubs?: string
  bzObj?: object
  bz?: { master_id?: string }
  params?: Record<string, string>
}

export type ServerMembers = Omit<ServerData, 'sql'> & ServerData['sql']

const noServer = (): ServerMembers => ({ camp: '', jurisdiction: '', master_id: '', server_number: '', y: [], s: [] })

/** The owner first, then the administrators, then everybody else. */
export function orderMembers(members: ChatMember[], administrators: { user_id: string }[]): ChatMember[] {
  const chosen = new Set(listOf(administrators).map(({ user_id }) => String(user_id)))
  const rank = ({ code, user_id }: ChatMember) => code === 'master' ? 0 : chosen.has(String(user_id)) ? 1 : 2
  return [...listOf(members)].sort((a, b) => rank(a) - rank(b))
}

/** What the user is in a group or circle. Until its members have come, the record that opened it has a word for the owner. */
export function ownRole(members: Partial<GroupData>, opened: Partial<Conversation> = {}): Role {
  return roleIn({ master_id: opened.master_id, ...members }, useUserStore().userInfo.user_id)
}

/** The open conversation with its members. */
export function useCurrent() {
  /** Both are '' while no conversation is open. */
  const chatRoomId = ref('')
  const chatRoomType = ref<EntryType | ''>('')
  const currentData = ref<Partial<Conversation>>({})
  const currentGroupData = ref<Partial<GroupData>>({})
  const currentServerData = ref(noServer())
  let members: Promise<void> = Promise.resolve()

  const isOpen = (type: string, id: unknown): boolean => chatRoomType.value === type && sameId(chatRoomId.value, id)

  /** What comes for it is read at once. Whoever only publishes into a circle has nothing of it before their eyes. */
  const isRead = (type: string, id: unknown): boolean => isOpen(type, id) && currentData.value.roomOpen !== '1'

  /** For news that may come without an id: then the type has to do. */
  const concernsOpen = (type: string, id?: string): boolean => chatRoomType.value === type && (!id || sameId(chatRoomId.value, id))

  /** Passes what happened in a circle room on to the circle cards. */
  function updateCircle(news: Omit<CircleNews, 'SelfUsr' | 'chat'>) {
    useIndexStore().UPDATE_CIRCLE_DATA({ ...news, SelfUsr: useUserStore().userInfo, chat: { chatRoomId: isRead('room', news.room_id) ? chatRoomId.value : '' } })
  }

  /** What a request brings, unless another conversation was opened meanwhile. */
  async function ofThisConversation<T>(request: Promise<{ data: T }>): Promise<T | undefined> {
    const open = () => `${chatRoomType.value}_${chatRoomId.value}`
    const askedFor = open()
    const data = await ofThisLogin(request)
    return open() === askedFor ? data : undefined
  }

  function loadMembers<T>(request: Promise<{ data: T }>, keep: (data: T) => void): Promise<void> {
    members = ofThisConversation(request).then((data) => {
      if (data)
        keep(data)
    })
    return members
  }

  const keepGroup = (data: GroupData) => {
    currentGroupData.value = { ...data, sql: orderMembers(listOf(data.sql), listOf(data.administrators)) }
  }

  const getGroupMembers = (group_id: string): Promise<void> => loadMembers($http.get('/live-chat/group-members', { group_id }), keepGroup)
  const getRoomMembers = (room_id: string): Promise<void> => loadMembers($http.get('/live-chat/room-members', { room_id }), keepGroup)
  const getServerMembers = (server_id: string): Promise<void> =>
    loadMembers($http.get('/live-chat/feedback-group-members', { server_id }), ({ camp, jurisdiction, master_id, server_number, sql }) => {
      currentServerData.value = { camp, jurisdiction, master_id, server_number, y: listOf(sql?.y), s: listOf(sql?.s) }
    })

  return {
    chatRoomId,
    chatRoomType,
    currentData,
    currentGroupData,
    currentServerData,
    isGroupMaster: computed(() => ownRole(currentGroupData.value, currentData.value) === 'owner'),
    isOpen,
    isRead,
    concernsOpen,
    updateCircle,
    ofThisConversation,
    /** Opening does not wait for the members; who needs them waits here. */
    membersLoaded: (): Promise<void> => members,
    getGroupMembers,
    getRoomMembers,
    getServerMembers,
    setCurrentData: (record: Partial<Conversation>) => { currentData.value = deepCopy(record) },
    setCurrentGroupData: (record: Partial<GroupData>) => { currentGroupData.value = deepCopy(record) },
    setChatRoomId: (id: string) => { chatRoomId.value = id },
    setChatRoomType: (type: EntryType | '') => { chatRoomType.value = type },
    EDIT_GROUP_DATA: <K extends keyof GroupData>({ keyCode, value }: { keyCode: K, value: GroupData[K] }) => { currentGroupData.value[keyCode] = value },
    resetMembers() {
      currentGroupData.value = {}
      currentServerData.value = noServer()
    },
  }
}

export type Current = ReturnType<typeof useCurrent>
