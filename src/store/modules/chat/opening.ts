import type { GroupData, GroupRow, HistoryItem } from '@contract'
import type { Contacts } from './contacts'
import type { Conversations } from './conversations'
import type { Conversation, Current } from './current'
import type { HandOffs } from './handOffs'
import type { Selection } from './selection'
import { computed } from 'vue'
import { $http } from '@/common/api/api'
import { ofThisLogin } from '@/common/api/ofThisLogin'
import { customModal } from '@/common/customModal'
import { failToast } from '@/common/feedback'
import { sameId } from '@/common/tool'
import { pages } from '@/phone/pages'
import { loading, toast } from '@/phone/ui'
import { $config } from '@/settings'
import { useGiftStore } from '@/store/modules/gift'
import { useRootStore } from '@/store/store'
import { conversationId } from './entries'

const page = '/pages/subPack/chat/chat'
/** Places that nobody returns to from the conversation. */
const leftForGood = ['chatActiveDetails', 'activeDetails', 'loveSystem', 'circleRelease']

/** All ways into a conversation; each ends in `openChatPage`. */
export function useOpening(
  current: Current,
  { findConversation, removeBarBadge, addUpdateHistoryList, sendMessageUpDateHistory }: Conversations,
  { systemList, groupRow }: Contacts,
  { forgetWishes }: HandOffs,
  { SET_IS_CHECK_CHAT_LIST }: Selection,
) {
  const { chatRoomId, setChatRoomId, setChatRoomType } = current

  /** Makes a conversation the open one: it is read, and its members come. `members`: those who are known already. */
  function enterConversation(conversation: Conversation, members: Partial<GroupData> = {}) {
    const { type } = conversation
    const id = conversationId(conversation)
    // What was picked belongs to the conversation that was open.
    if (!current.isOpen(type, id))
      SET_IS_CHECK_CHAT_LIST({ show: false })
    const isRead = conversation.roomOpen !== '1'
    if (isRead)
      removeBarBadge(conversation)
    current.setCurrentData(conversation)
    setChatRoomType(type)
    setChatRoomId(id)
    current.resetMembers()
    current.setCurrentGroupData(members)
    if (type === 'group')
      void current.getGroupMembers(id)
    if (type === 'server')
      void current.getServerMembers(id)
    if (type === 'room') {
      void current.getRoomMembers(id)
      if (isRead)
        current.updateCircle({ type: 'EmptyMessages', room_id: id })
    }
  }

  async function openChatPage(record: Conversation): Promise<void> {
    // A notification may outlive the login: the way there asks for it, and nothing is opened meanwhile.
    if (!useRootStore().isLogin) {
      await pages.open(page)
      return forgetWishes()
    }
    const { type } = record
    const id = String(conversationId(record) || record.send_id || '')
    const conversation: Conversation = { ...record, id, [`${type}_id`]: id, message_count: 0 }
    // What somebody wanted to give a gift for may not have led here.
    const gift = useGiftStore()
    if (!gift.isOpenGiftBox)
      gift.SET_GIFT_SOURCE({})
    enterConversation(conversation)
    const shown = await (leftForGood.includes(record.from ?? '') ? pages.relaunch(page) : pages.open(page))
    forgetWishes()
    // Refused: its messages are news again.
    if (!shown && current.isOpen(type, id)) {
      setChatRoomId('')
      setChatRoomType('')
    }
  }

  function openChatCircle({ room_id, name, params }: { room_id: string, name?: string, params?: object }): Promise<void> {
    return openChatPage({ ...params, ...(name ? { name } : {}), room_id, type: 'room' })
  }

  /** Whoever is signed out is asked to sign in. */
  function isSignedIn(): boolean {
    if (useRootStore().isLogin)
      return true
    forgetWishes()
    customModal.showModal({ content: '登录过期，您需要登录后才能操作', cancelText: '取消', confirmText: '去登录' })
      .then(() => pages.open($config.router.loginPage), () => {})
    return false
  }

  async function navFriend(user: string | { uid: string }): Promise<void> {
    const id = typeof user === 'object' ? user.uid : user
    if (!isSignedIn())
      return
    // Nobody taps twice, or walks away, while the answer is on its way.
    loading.show('', { mask: true })
    const request = $http.post('/chat/contactarr', { u_id: id })
    request.catch(reason => failToast(reason, '操作失败，请稍后再试！'))
    const people = await ofThisLogin(request)
    loading.hide()
    const person = people?.[0]
    if (!person) {
      if (people)
        toast('该用户不存在或已注销')
      return forgetWishes()
    }
    await openChatPage({ id, friend_id: id, type: 'friend', name: person.name, picture: person.picture, friend_remark: '', matching: '', match: '' })
  }

  async function navService(id?: string): Promise<void> {
    if (!isSignedIn())
      return
    const rows = systemList.value[0]?.list ?? []
    const row = rows.find(({ system_id }) => sameId(system_id, id)) ?? rows[0]
    if (!row)
      return forgetWishes()
    await openChatPage({ id: row.system_id, system_id: row.system_id, type: 'system', name: row.name, picture: row.picture, friend_remark: '' })
  }

  /**
   * Before a message to a person or to customer service is posted: the first one brings the conversation into the list.
   * Call what it resolves with once the post has succeeded.
   */
  async function dispatchSendMessageEvent({ message, conversation }: { message: string, conversation: Conversation }): Promise<() => void> {
    const { type } = conversation
    const id = conversationId(conversation)
    if (findConversation(type, id) < 0)
      addUpdateHistoryList({ ...conversation, message } as HistoryItem)
    return () => sendMessageUpDateHistory({ id, type, message })
  }

  /** Tells the server that the user enters ('1') or leaves ('2') a circle room. */
  function bindCircle({ circle_id, code }: { circle_id?: string, code: '1' | '2' }) {
    $http.get('/circle/circle-entry-exit', { code, circle_id: circle_id || chatRoomId.value, client_id: useRootStore().webSocket?.client_id ?? '' }).catch(() => {})
  }

  return {
    /** The open group as the contact folders know it. */
    currentGroupInfoData: computed((): Partial<GroupRow> => groupRow(current.currentData.value.id ?? '') ?? {}),
    enterConversation,
    openChatPage,
    openChatCircle,
    navFriend,
    navService,
    dispatchSendMessageEvent,
    bindCircle,
  }
}

export type Opening = ReturnType<typeof useOpening>
