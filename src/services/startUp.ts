import { ref } from 'vue'
import { log } from '@/common/log'
import { readAddress } from '@/phone/address'
import { clipboard } from '@/phone/clipboard'
import { events } from '@/phone/events'
import { network } from '@/phone/network'
import { pages } from '@/phone/pages'
import { privacy } from '@/phone/privacy'
import { push } from '@/phone/push'
import { $config } from '@/settings'
import { calls } from '@/store/calls'
import { useSoftwareUpdatesStore } from '@/store/modules/softwareUpdates'
import { useSystemPermissionsStore } from '@/store/modules/systemPermissions'
import { useSessionStore } from '@/store/session'
import { useRootStore } from '@/store/store'
import { leadBack } from './wayBack'

calls.setUp(() => import('./calls/realTime'))

let started = false
let stopNetwork: (() => void) | undefined

/** Everything that has to wait for the user's consent. */
function init() {
  const session = useSessionStore()
  const prompt = () => void session.openNotification()
  void useSoftwareUpdatesStore().checkUpdate({ type: 'appInit', success: prompt, noUpdate: prompt })
  void push.setChannel({ id: 'zv31454959', name: $config.about.appName, description: '消息通知' })
  session.initApp(true)
  started = true
}

async function readClipboard() {
  try {
    await useSessionStore().parserShareUlr(await clipboard.get())
  }
  catch {
    // The phone keeps its clipboard to itself.
  }
}

/** Asks for consent above the start page; refusing quits the app there. */
async function agreements() {
  const consent = new Promise(resolve => events.once('consentAgreement', resolve))
  await pages.open('/pages/util/agreements-modal')
  await consent
  privacy.agree()
  init()
  // The first show came before there was anything to connect or to open.
  useSessionStore().resetApp()
  void readClipboard()
}

/** The page that was asked for at the start is there, or was refused. */
export const hasLaunched = ref(false)

export const lifecycle = {
  /** `address`: the page that a reload or a shared link asks for. */
  async launch(start: string, address: string) {
    log.info('App Launch')
    if (privacy.agreed())
      init()
    // Not awaited: the asked page comes next, and what the server's first answers ask comes above it.
    void pages.switchTab(start)
    if (!started)
      await agreements()
    // The start page is there already: only a relaunch hands it what a link says.
    if (address)
      await pages[readAddress(address).route === readAddress(start).route ? 'relaunch' : 'open'](address)
    else
      await leadBack()
    hasLaunched.value = true
  },

  /** Each time the app comes to the foreground, the first start included. */
  show() {
    log.info('App Show')
    const root = useRootStore()
    root.SET_BACKSTAGE_STATUS(false)
    stopNetwork ??= network.onChange(({ isConnected }) => isConnected && useSessionStore().resetApp())
    // The picture preview was only the phone's own screen over ours.
    if (root.isPreviewing)
      return root.IS_PREVIEWING_SET(false)
    useSessionStore().resetApp()
    void root.SET_GET_SYSTEM_SET()
    void useSystemPermissionsStore().getAppAuthorize()
    if (started)
      void readClipboard()
  },

  hide() {
    log.info('App Hide')
    const root = useRootStore()
    if (root.isPreviewing)
      return
    useSessionStore().hideApp()
    stopNetwork?.()
    stopNetwork = undefined
  },

  error: (error: unknown) => log.error('App Err', error),
}
