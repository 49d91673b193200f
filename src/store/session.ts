import type { Envelope, Params, SignAnswer } from '@contract'
import { defineStore } from 'pinia'
import { $http } from '@/common/api/api'
import { caller } from '@/common/api/caller'
import { orLater } from '@/common/api/offline'
import { bringBack, putAway } from '@/common/chat/unsent'
import { persist } from '@/common/feedback'
import { log } from '@/common/log'
import { Socket } from '@/common/socket'
import { frontOption, systemPermissions, token, userInfo } from '@/common/storage'
import { device } from '@/phone/device'
import { events } from '@/phone/events'
import { pages } from '@/phone/pages'
import { push } from '@/phone/push'
import { $config } from '@/settings'
import { useChatStore } from '@/store/modules/chat'
import { useCoinStore } from '@/store/modules/coin'
import { useIndexStore } from '@/store/modules/index'
import { useLocationStore } from '@/store/modules/location'
import { useOrderStore } from '@/store/modules/order'
import { useSystemPermissionsStore } from '@/store/modules/systemPermissions'
import { useUserStore } from '@/store/modules/user'
import { calls } from './calls'
import { useNotificationPrompt } from './notificationPrompt'
import { useOutsideLogin } from './outsideLogin'
import { useShareLink } from './shareLink'
import { useRootStore } from './store'

interface Callbacks<T> { success?: (reply: T) => void, fail?: (reason: unknown) => void }

/** The app's life: start, foreground, background, sign-in and sign-out. It stands above the other stores. */
export const useSessionStore = defineStore('session', () => {
  const core = useRootStore()
  caller.loginEnded = () => void loginOut(false)

  function newSocket() {
    core.webSocket = new Socket({
      url: $config.webSocketUrl,
      owner: {
        receive: text => useChatStore().receiveMessage(text),
        refresh: () => useChatStore().refreshChatData(),
        isAway: () => core.isBackstage,
      },
    })
  }

  /** Every start, sign-in and sign-out ends here; only a start from launch waits for the foreground to connect. */
  function initApp(fromLaunch = false): void {
    void core.webSocket?.stop()
    newSocket()
    core.SET_LOGIN_PAGE($config.router.loginPage)
    core.SET_DEVICE_SYSTEM()
    void core.SET_GET_SYSTEM_SET()
    core.SET_SYSTEM_VERSION()
    core.SET_FRONT_OPTION({ type: 'setFront', value: frontOption.get() || {} })
    core.FRONT_SYSTEM_SET()
    useCoinStore().SET_CONVERSION()
    void core.GET_VERSION()
    const permissions = systemPermissions.get()
    if (permissions)
      useSystemPermissionsStore().SET_INIT(permissions)
    const { location } = core.frontOption
    if (location)
      useLocationStore().SET_LOCAL_STATE(location)
    // At launch the server hears of the phone in any case.
    if (fromLaunch || token.get())
      bindPush()
    if (token.get())
      signedIn(fromLaunch)
    else
      signedOut()
  }

  function signedIn(fromLaunch: boolean) {
    const user = useUserStore()
    calls.get().then(call => call.INIT_CALL()).catch(reason => log.warn('通话未能就绪', reason))
    core.SET_IS_LOGIN(true)
    user.SET_USER_INFO(userInfo.get() || {})
    const login = token.get()
    if (!fromLaunch)
      void bringBack(user.userInfo.user_id ?? '', () => token.get() === login)
    // A sign-in leads to an incomplete profile by itself.
    void user.refreshUserAuthority(fromLaunch)
    void user.API_USR_INFO()
    useLocationStore().SET_POSITION()
    void useOrderStore().finishPaid()
    if (fromLaunch)
      core.SET_FRONT_OPTION({ type: 'update_front_key', keyCode: 'homePageFollow', value: {} })
    else
      void core.webSocket?.connectSocket()
  }

  function signedOut() {
    const user = useUserStore()
    const chat = useChatStore()
    user.SET_USER_INFO({})
    chat.cleanUnreadAuthCount()
    chat.CLEAR_CHAT_OPTION()
    core.SET_IS_LOGIN(false)
    user.resetState()
    events.emit('signedOut')
  }

  /** Tells the server to which phone the notifications go. */
  function bindPush() {
    const reg_id = push.deviceId()
    if (reg_id)
      orLater($http.post('/live-chat/bin-user-push', { phone_model: device.info().osName, reg_id, ali: '1' }), bindPush).catch(() => {})
  }

  /** Every return to the foreground and of the network: a fresh connection. */
  function resetApp(): void {
    if (!token.get())
      return
    void core.webSocket?.stop()
    void core.webSocket?.connectSocket()
    calls.now()?.CAME_BACK()
    const chat = useChatStore()
    // Its messages are loaded again with the lists, once the new connection stands and none can be missed.
    if (chat.chatRoomType && chat.isRead(chat.chatRoomType, chat.chatRoomId))
      chat.removeBarBadge({ type: chat.chatRoomType, [`${chat.chatRoomType}_id`]: chat.chatRoomId })
    const route = pages.top?.route ?? ''
    if (route.includes('pages/chat') || route.includes('subPack/chat'))
      void chat.imPushColse()
  }

  function hideApp(): void {
    void core.webSocket?.stop()
    useLocationStore().clearLocalTimer()
    void useChatStore().imPushOpen()
    // A phone in the background may not come to a later signal.
    if (calls.now()?.inTheRoom)
      void calls.now()?.HANG_UP({ wait: 0 })
    core.SET_BACKSTAGE_STATUS(true)
  }

  function loginIn({ params, success, fail }: { params: Omit<Params<'POST', '/logreg/sign'>, 'app'> } & Callbacks<Envelope<SignAnswer>>): Promise<void> {
    return $http.post('/logreg/sign', { ...params, app: '1' }).then(success, fail)
  }

  /** `withServer` false: the server has ended the login already. Rejects, and stays signed in, when the server refuses. */
  async function loginOut(withServer = true): Promise<void> {
    useUserStore().resetState()
    const index = useIndexStore()
    index.SET_INDEX_CIRCLE_DATA({ IsCode: 'Inits', IsList: [] })
    index.SET_CIRCLE_USER_PAGE_DATA({ IsCode: 'Inits', IsList: [] })
    if (withServer) {
      await calls.now()?.HANG_UP({ wait: 0 })
      await persist(() => $http.post('/logreg/logout', { app: 1 }))
    }
    calls.now()?.DESTROY_CALL()
    putAway((userInfo.get() || {}).user_id)
    token.clear()
    userInfo.clear()
    void push.clear()
    pages.forgetTabs()
    initApp()
    log.info('退出登录')
  }

  /** Toggles whether the user follows a person. */
  function handledCollect({ params, postType = 'collection', success, fail }: { params: { user_id: string }, postType?: string } & Callbacks<Envelope>): void {
    if (postType === 'collection')
      $http.post('/coach/collection', params).then(success, fail)
  }

  return {
    initApp,
    newSocket,
    bindPush,
    resetApp,
    hideApp,
    loginIn,
    loginOut,
    handledCollect,
    ...useNotificationPrompt(),
    ...useShareLink(),
    ...useOutsideLogin(),
  }
})
