/*
 * Holds the picking mode, its purpose and the ids picked so far. Opening the mode keeps earlier
 * picks, and closing it normally drops them.
 */
import { ref } from 'vue'
import { IsInArray, sameId } from '@/common/tool'
import { toast } from '@/phone/ui'

/** Messages that the user picks to do something with all of them. */
export function useSelection() {
  const isCheckChatList = ref(false)
  /** What they are picked for. */
  const checkChatListType = ref('')
  const checkChatList = ref<string[]>([])

  function SET_IS_CHECK_CHAT_LIST({ show = false, type = '', IsCode = '' }: { show?: boolean, type?: string, IsCode?: string } = {}) {
    isCheckChatList.value = show
    checkChatListType.value = type
    // 'trigger_open' closes the mode but keeps the picks and the purpose just set, for whoever
    // uses them next.
    if (show || IsCode === 'trigger_open')
      return
    checkChatList.value = []
    checkChatListType.value = ''
  }

  function SET_CHECK_CHAT_LIST({ id, maxCount = 10 }: { id: string, maxCount?: number }) {
    // Tapping a picked message drops it, and this is checked before the limit: with 10 of 10
    // picked, one can still be taken back, while an eleventh only brings the toast.
    if (IsInArray(checkChatList.value, id))
      checkChatList.value = checkChatList.value.filter(picked => !sameId(picked, id))
    else if (checkChatList.value.length < maxCount)
      checkChatList.value = [...checkChatList.value, id]
    else
      toast(`一次最多只能勾选${maxCount}条`)
  }

  return {
    isCheckChatList,
    checkChatListType,
    checkChatList,
    SET_IS_CHECK_CHAT_LIST,
    SET_CHECK_CHAT_LIST,
    // Empties the picks while the mode stays as it is.
    SET_CHECK_CHAT_LIST_CLEAR: () => { checkChatList.value = [] },
  }
}

export type Selection = ReturnType<typeof useSelection>
