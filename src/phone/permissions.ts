import type { Permission, PermissionState } from './simulate'
import { shallowRef } from 'vue'
import { phone, simulated } from './simulate'
import { storage } from './storage'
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

let lastQuestion: Promise<unknown> = Promise.resolve()

/** Android puts one question at a time: what else is asked meanwhile counts as refused, or is never answered. */
function inTurn<T>(question: () => Promise<T>): Promise<T> {
  const answer = lastQuestion.then(question)
  lastQuestion = answer.catch(() => {})
  return answer
}

const MICROPHONE = 'phone.microphone'
/** No web view tells whether it may use the microphone: what came of the last try counts. */
let microphone = storage.get<string>(MICROPHONE) || 'prompt'

/** Opens microphone or camera; the system asks the person where it still has to. */
export function capture(constraints: MediaStreamConstraints): Promise<MediaStream> {
  const note = (state: string) => {
    if (constraints.audio) {
      microphone = state
      // Whoever grants it later may do so while the app is closed.
      storage.set(MICROPHONE, state === 'granted' ? state : '')
    }
  }
  return inTurn(async () => {
    try {
      const stream = await navigator.mediaDevices.getUserMedia(constraints)
      note('granted')
      return stream
    }
    catch (error) {
      if ((error as Error).name === 'NotAllowedError')
        note('denied')
      throw error
    }
  })
}

/** What the phone's own plugins say: 'granted', 'denied', or that they could ask. */
async function systemState(permission: Permission, ask: boolean): Promise<string> {
  if (permission === 'microphone')
    return microphoneState(ask)
  const read = permission === 'location' ? locationState : pictureState(permission === 'album' ? 'photos' : 'camera')
  const state = await read(false)
  // Android never answers a request for what nobody has to grant.
  return ask && state !== 'granted' ? inTurn(() => read(true)) : state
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
    return microphone
  try {
    const sound = await capture({ audio: true })
    sound.getTracks().forEach(track => track.stop())
    return 'granted'
  }
  catch (error) {
    if ((error as Error).name === 'NotAllowedError')
      return 'denied'
    throw error
  }
}
