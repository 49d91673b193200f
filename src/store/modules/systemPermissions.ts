import type { PermissionID, Permissions } from '@/common/preferences'
import type { PermissionState } from '@/phone/simulate'
import { defineStore } from 'pinia'
import { ref } from 'vue'
import { log } from '@/common/log'
import { offerSettings } from '@/common/offerSettings'
import { systemPermissions as stored } from '@/common/storage'
import { device } from '@/phone/device'
import { explanation, permissions as phonePermissions } from '@/phone/permissions'

/** 1 granted, 0 refused this time, -1 refused for good, or why the phone could not ask. */
export type PermissionResult = 1 | 0 | -1 | { code: unknown, message: string }

const none: Permissions = { location: 0, camera: 0, album: 0, microphone: 0, promptGetLocation: 0 }
const numbers: Record<PermissionState, number> = { undetermined: 0, granted: 1, refused: 2 }
const results = { granted: 1, refused: 0, never: -1 } as const

const description: Record<PermissionID, { title: string, content: string, openTips: string }> = {
  location: { title: '位置权限使用说明', content: '用于向您推荐附近可能感兴趣的活动、搭子等或发布关于附近的活动或用于位置导航等', openTips: '定位' },
  camera: { title: '相机权限使用说明', content: '用于更换头像、发布招募时设置封面或上传一些图片时', openTips: '相机' },
  album: { title: '相机/相册权限使用说明', content: '用于更换头像、发布招募时设置封面或上传一些图片时', openTips: '相机/相册' },
  microphone: { title: '麦克风权限使用说明', content: '用于拍摄作品、动态录入视频或者音视频通话', openTips: '麦克风' },
}

/** What the phone lets the app use, as far as the app knows. */
export const useSystemPermissionsStore = defineStore('systemPermissions', () => {
  const isIos = device.info().osName === 'ios'
  const permissions = ref<Permissions>({ ...none })

  function SET_INIT(record: Permissions) {
    permissions.value = record
    stored.set(record)
  }

  function EDIT_INIT({ keyCode, value }: { keyCode: keyof Permissions, value: number }) {
    SET_INIT({ ...permissions.value, [keyCode]: value })
  }

  /** Reads the phone's settings: the user may have changed them while the app was away. */
  async function getAppAuthorize(): Promise<void> {
    // Android has no setting for the album that could be read.
    const readable: PermissionID[] = ['location', 'camera', 'microphone', ...isIos ? ['album' as const] : []]
    const states = await Promise.all(readable.map(async id =>
      [id, numbers[await phonePermissions.state(id).catch(() => 'undetermined' as const)]]))
    SET_INIT({ ...none, ...stored.get() || {}, ...Object.fromEntries(states) })
  }

  /** Says above the system's question why the app asks. */
  function nativeObjView(id: PermissionID) {
    const { title, content } = description[id]
    return {
      show: () => { explanation.value = { title, content } },
      close: () => { explanation.value = undefined },
    }
  }

  /** For Android; on iOS the system asks by itself. */
  async function requestPermissions({ permissionID, success }: { permissionID: PermissionID, success?: (result: PermissionResult) => void }): Promise<PermissionResult | undefined> {
    if (!Object.hasOwn(description, permissionID))
      return
    const banner = nativeObjView(permissionID)
    // A permission that is there already is answered at once: no banner flashes up.
    const timer = setTimeout(banner.show, 200)
    const result = await ask(permissionID)
    clearTimeout(timer)
    if (result !== 1)
      void offerSettings(description[permissionID].openTips)
    banner.close()
    EDIT_INIT({ keyCode: permissionID, value: result === 1 ? 1 : 2 })
    success?.(result)
    return result
  }

  async function ask(id: PermissionID): Promise<PermissionResult> {
    try {
      return results[await phonePermissions.ask(id)]
    }
    catch (error) {
      const { code, message } = error as { code?: unknown, message: string }
      log.error(`申请权限错误：${code} = ${message}`)
      return { code, message }
    }
  }

  /** Resolves when the feature may be used; rejects when not, and the user has been told. */
  async function need(id: 'microphone' | 'camera'): Promise<void> {
    if (!isIos)
      return await requestPermissions({ permissionID: id }) === 1 ? undefined : Promise.reject()
    const given = await phonePermissions.state(id) === 'undetermined' && await ask(id) === 1
    // A question that was not answered leaves the state open; a web view may do so even with what it was given.
    const state = given ? 'granted' : await phonePermissions.state(id)
    EDIT_INIT({ keyCode: id, value: numbers[state] })
    if (state === 'refused')
      void offerSettings(description[id].openTips)
    return state === 'granted' ? undefined : Promise.reject()
  }

  async function microphonePermission(): Promise<void> {
    if (permissions.value.microphone === 1)
      return
    permissions.value = { ...permissions.value, microphone: 0 }
    return need('microphone')
  }

  async function cameraPermissions(): Promise<void> {
    if (permissions.value.camera !== 1)
      return need('camera')
  }

  return {
    isIos,
    permissions,
    description,
    SET_INIT,
    EDIT_INIT,
    getAppAuthorize,
    requestPermissions,
    nativeObjView,
    microphonePermission,
    cameraPermissions,
  }
})
