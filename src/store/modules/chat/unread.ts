import { nextTick, ref } from 'vue'
import { push } from '@/phone/push'
import { count } from './entries'

/** The running totals beside the entries' own counts, and the number on the app's icon. */
export function useUnread() {
  const unreadMessageCount = ref(0)
  /** Friend and group requests. */
  const unreadAuthCount = ref(0)
  let badgeDue = false

  /** Once for all the frames of a burst. */
  function refreshBadge() {
    if (badgeDue)
      return
    badgeDue = true
    void nextTick(() => {
      badgeDue = false
      void push.setBadge(unreadMessageCount.value + unreadAuthCount.value)
    })
  }

  function setUnreadMessageCount(value: number) {
    unreadMessageCount.value = count(value)
    refreshBadge()
  }

  function setUnreadAuthCount(value: number) {
    unreadAuthCount.value = count(value)
    refreshBadge()
  }

  function cleanUnreadAuthCount() {
    setUnreadMessageCount(0)
    setUnreadAuthCount(0)
  }

  return { unreadMessageCount, unreadAuthCount, setUnreadMessageCount, setUnreadAuthCount, cleanUnreadAuthCount }
}

export type Unread = ReturnType<typeof useUnread>
