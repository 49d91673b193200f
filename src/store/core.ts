/*
 * Builds the state of phone, server and app with its setters, and spreads the front options in
 * among them. Device facts go two ways: into refs and into the shared `caller`. `GET_VERSION`
 * reads what `SET_DEVICE_SYSTEM` and `SET_SYSTEM_VERSION` have stored, so both have to run first
 * for its request to carry platform, brand and version.
 */
import type { Version } from '@contract'
import type { Socket } from '@/common/socket'
import type { SystemInfo } from '@/phone/device'
import { ref, shallowRef } from 'vue'
import { $http } from '@/common/api/api'
import { caller } from '@/common/api/caller'
import { orLater } from '@/common/api/offline'
import { device } from '@/phone/device'
import { useFrontOption } from './frontOption'

/** Patterns that forms test input against. */
const regular = {
  PHONE: /^1[3-9]\d{9}$/,
  EMAIL: /^(?:\w-*\.*)+@(?:\w-?)+(?:\.\w{2,})+$/,
  IDCARD: /^(?:\d{15}|\d{17}[\dX])$/i,
  HAN: /^[\u4E00-\u9FA5]+$/,
}

/** What the app knows of its phone, its server and itself. */
export function useCore() {
  const isLogin = ref(false)
  // Shallow, so that Vue does not wrap the inside of the socket in proxies; only replacing the
  // whole socket is noticed.
  const webSocket = shallowRef<Socket>()
  const loginPage = ref('')
  const device_system = ref<Partial<SystemInfo>>({})
  const systemSet = ref<{ locationEnabled?: boolean }>({})
  const version = ref<Version>({})
  const systemVersion = ref('')
  const isBackstage = ref(false)
  const isPreviewing = ref(false)

  /** Every request names the phone and the version. */
  function SET_DEVICE_SYSTEM() {
    device_system.value = device.info()
    const { osName, deviceId, oaid } = device_system.value as SystemInfo
    Object.assign(caller, { osName, deviceId, oaid })
  }

  function SET_SYSTEM_VERSION() {
    systemVersion.value = caller.version = device.info().appVersion
  }

  async function GET_VERSION(extra: object = {}): Promise<void> {
    // For `ios` the server gets `IOS`; before the device is known the platform is an empty string.
    const platform = device_system.value.osName ? { ios: 'IOS', android: 'Android' }[device_system.value.osName] : ''
    try {
      // The three fields stand after `extra`, so `extra` cannot override them.
      const { data } = await orLater($http.get('/home/get-version', { ...extra, platform, platform_code: device_system.value.brand ?? '', version: systemVersion.value }), GET_VERSION)
      // Nothing at all: no switch is set.
      version.value = data ?? {}
    }
    catch {
      // The switches stay as they were.
    }
  }

  return {
    isLogin,
    webSocket,
    loginPage,
    device_system,
    systemSet,
    version,
    systemVersion,
    isBackstage,
    isPreviewing,
    regular,
    ...useFrontOption(),
    SET_IS_LOGIN: (value: boolean) => { isLogin.value = value },
    SET_LOGIN_PAGE: (route: string) => { loginPage.value = route },
    SET_DEVICE_SYSTEM,
    // Until the phone has answered, readers see the former settings, at first an empty object.
    SET_GET_SYSTEM_SET: async () => { systemSet.value = await device.settings() },
    SET_SYSTEM_VERSION,
    SET_VERSION: (value: Version) => { version.value = value },
    SET_BACKSTAGE_STATUS: (value: boolean) => { isBackstage.value = value },
    IS_PREVIEWING_SET: (value: boolean) => { isPreviewing.value = value },
    GET_VERSION,
  }
}
