import type { Permission, PermissionState } from './simulate'
import { shallowRef } from 'vue'
import { phone, simulated } from './simulate'
import { dialog } from './ui'

/** `never`: refused for good, so the system does not even ask. */
export type PermissionAnswer = 'granted' | 'refused' | 'never'

/** On Android an app says itself why it asks; drawn above everything while the system's question is open. */
export const explanation = shallowRef<{ title: string, content: string }>()

export const permissions = {
  async state(permission: Permission): Promise<PermissionState> {
    if (simulated)
      return phone.permissions[permission]
    const state = await systemState(permission, false)
    return state === 'granted' ? 'granted' : state === 'denied' ? 'refused' : 'undetermined'
  },

  /** Asks the person, as far as the system lets an app ask. */
  async ask(permission: Permission): Promise<PermissionAnswer> {
    if (simulated)
      return answerOf(permission)
    const state = await systemState(permission, true)
    return state === 'granted' ? 'granted' : state === 'denied' ? 'never' : 'refused'
  },
}

const things: Record<Permission, string> = { location: '位置信息', camera: '相机', album: '相册', microphone: '麦克风' }

async function answerOf(permission: Permission): Promise<PermissionAnswer> {
  const state = phone.permissions[permission]
  if (state !== 'undetermined')
    return state === 'granted' ? 'granted' : 'never'
  let answer = phone.answers[permission]
  if (answer === 'ask') {
    const allowed = await dialog({ content: `是否允许此应用使用${things[permission]}？`, confirmText: '允许', cancelText: '拒绝' })
    answer = allowed ? 'granted' : 'refused'
  }
  phone.permissions[permission] = answer
  return answer
}

/** What the phone's own plugins say: 'granted', 'denied', or that they could ask. */
async function systemState(permission: Permission, ask: boolean): Promise<string> {
  if (permission === 'microphone')
    return microphoneState(ask)
  const read = permission === 'location' ? locationState : pictureState(permission === 'album' ? 'photos' : 'camera')
  const state = await read(false)
  // Android never answers a request for what nobody has to grant.
  return ask && state !== 'granted' ? read(true) : state
}

async function locationState(ask: boolean): Promise<string> {
  const { Geolocation } = await import('@capacitor/geolocation')
  const { location, coarseLocation } = await (ask ? Geolocation.requestPermissions() : Geolocation.checkPermissions())
  // Android lets people tell only roughly where they are.
  return coarseLocation === 'granted' ? coarseLocation : location
}

function pictureState(name: 'photos' | 'camera') {
  return async (ask: boolean): Promise<string> => {
    const { Camera } = await import('@capacitor/camera')
    const state = (await (ask ? Camera.requestPermissions({ permissions: [name] }) : Camera.checkPermissions()))[name]
    // iOS: the person has picked the photos that the app may see.
    return state === 'limited' ? 'granted' : state
  }
}

async function microphoneState(ask: boolean): Promise<string> {
  if (!ask)
    return (await navigator.permissions.query({ name: 'microphone' })).state
  try {
    const sound = await navigator.mediaDevices.getUserMedia({ audio: true })
    sound.getTracks().forEach(track => track.stop())
    return 'granted'
  }
  catch (error) {
    if ((error as Error).name === 'NotAllowedError')
      return 'denied'
    throw error
  }
}
