import type { Pinia } from 'pinia'
import { useChatStore } from './modules/chat'
import { useChatOptimizeStore } from './modules/chatOptimize'
import { useCoinStore } from './modules/coin'
import { useCropperStore } from './modules/cropper'
import { useDynamicStore } from './modules/dynamic'
import { useGiftStore } from './modules/gift'
import { useGlobalPopupStore } from './modules/globalPopup'
import { useIndexStore } from './modules/index'
import { useLocationStore } from './modules/location'
import { useMediaStore } from './modules/media'
import { useOrderStore } from './modules/order'
import { useRecruitStore } from './modules/recruit'
import { useRedEnvelopeStore } from './modules/redEnvelope'
import { useReportStore } from './modules/report'
import { useSelectStore } from './modules/select'
import { useShareStore } from './modules/share'
import { useSoftwareUpdatesStore } from './modules/softwareUpdates'
import { useSystemPermissionsStore } from './modules/systemPermissions'
import { useCallStore } from './modules/tencentCallTool'
import { useUserStore } from './modules/user'
import { useRootStore } from './store'

/** Registers the root store and its modules, each under the name of its file. */
export function registerStores(pinia: Pinia) {
  return {
    root: useRootStore(pinia),
    chat: useChatStore(pinia),
    chatOptimize: useChatOptimizeStore(pinia),
    coin: useCoinStore(pinia),
    cropper: useCropperStore(pinia),
    dynamic: useDynamicStore(pinia),
    gift: useGiftStore(pinia),
    globalPopup: useGlobalPopupStore(pinia),
    index: useIndexStore(pinia),
    location: useLocationStore(pinia),
    media: useMediaStore(pinia),
    order: useOrderStore(pinia),
    recruit: useRecruitStore(pinia),
    redEnvelope: useRedEnvelopeStore(pinia),
    report: useReportStore(pinia),
    select: useSelectStore(pinia),
    share: useShareStore(pinia),
    softwareUpdates: useSoftwareUpdatesStore(pinia),
    systemPermissions: useSystemPermissionsStore(pinia),
    tencentCallTool: useCallStore(pinia),
    user: useUserStore(pinia),
  }
}

export type Stores = ReturnType<typeof registerStores>
