/*
 * Gathers the Pinia stores in one object, `$store`, by their ids. Their modules are imported as
 * types only, so none of them is loaded from here; a store appears when its first use makes Pinia
 * create it and run the plugin `collectStores`.
 */
import type { PiniaPlugin } from 'pinia'
import type { useChatStore } from './modules/chat'
import type { useChatOptimizeStore } from './modules/chatOptimize'
import type { useCoinStore } from './modules/coin'
import type { useCropperStore } from './modules/cropper'
import type { useDynamicStore } from './modules/dynamic'
import type { useGiftStore } from './modules/gift'
import type { useGlobalPopupStore } from './modules/globalPopup'
import type { useIndexStore } from './modules/index'
import type { useLocationStore } from './modules/location'
import type { useMediaStore } from './modules/media'
import type { useOrderStore } from './modules/order'
import type { useRecruitStore } from './modules/recruit'
import type { useRedEnvelopeStore } from './modules/redEnvelope'
import type { useReportStore } from './modules/report'
import type { useSelectStore } from './modules/select'
import type { useShareStore } from './modules/share'
import type { useSoftwareUpdatesStore } from './modules/softwareUpdates'
import type { useSystemPermissionsStore } from './modules/systemPermissions'
import type { useCallStore } from './modules/tencentCallTool'
import type { useUserStore } from './modules/user'
import type { useSessionStore } from './session'
import type { useRootStore } from './store'

/**
 * Each key has to equal the id its store was defined with, because the plugin files the store
 * under `$id`. TypeScript does not compare the two: a wrong key would compile and read as
 * undefined.
 */
interface All {
  root: typeof useRootStore
  session: typeof useSessionStore
  chat: typeof useChatStore
  chatOptimize: typeof useChatOptimizeStore
  coin: typeof useCoinStore
  cropper: typeof useCropperStore
  dynamic: typeof useDynamicStore
  gift: typeof useGiftStore
  globalPopup: typeof useGlobalPopupStore
  index: typeof useIndexStore
  location: typeof useLocationStore
  media: typeof useMediaStore
  order: typeof useOrderStore
  recruit: typeof useRecruitStore
  redEnvelope: typeof useRedEnvelopeStore
  report: typeof useReportStore
  select: typeof useSelectStore
  share: typeof useShareStore
  softwareUpdates: typeof useSoftwareUpdatesStore
  systemPermissions: typeof useSystemPermissionsStore
  tencentCallTool: typeof useCallStore
  user: typeof useUserStore
}

/**
 * Optional, since a store that nobody has used yet is absent at run time; readers have to allow
 * for undefined.
 */
export type Stores = { [Name in keyof All]?: ReturnType<All[Name]> }

/** The stores that have been used so far: each loads with the first page that needs it. */
export const $store: Stores = {}

export const collectStores: PiniaPlugin = ({ store }) => {
  // Adds to the same object, so whoever imported `$store` earlier sees the new store too. A second
  // Pinia with the same ids replaces the entries.
  Object.assign($store, { [store.$id]: store })
}
