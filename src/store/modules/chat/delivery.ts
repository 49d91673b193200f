import { ref } from 'vue'
import { $http } from '@/common/api/api'
import { ofThisLogin } from '@/common/api/ofThisLogin'
import { useRootStore } from '@/store/store'

/** Outside the chat pages the server tells of messages by notification; inside them it need not. */
export function useDelivery() {
  const imPushState = ref(true)
  /** The last wish; an answer may come after the user has moved on. */
  let wanted = true

  async function deliver(byPush: boolean): Promise<void> {
    wanted = byPush
    if (imPushState.value === byPush || !useRootStore().isLogin)
      return
    const told = $http.get(byPush ? '/live-chat/quit-chat-app' : '/live-chat/chatting-app', {})
    if (!await ofThisLogin(told.then(() => ({ data: true }))))
      return
    imPushState.value = byPush
    if (wanted !== byPush)
      await deliver(wanted)
  }

  return {
    imPushState,
    setImPushState: (value: unknown) => { imPushState.value = wanted = Boolean(value) },
    imPushColse: (): Promise<void> => deliver(false),
    imPushOpen: (): Promise<void> => deliver(true),
  }
}
