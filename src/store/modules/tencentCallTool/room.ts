import type { Outside } from './outside'
import type { CallService } from './service'
import type { CallState } from './state'
import { ref } from 'vue'
import { log } from '@/common/log'
import { sameId } from '@/common/tool/data'
import { toast } from '@/phone/ui'

const main = 'TRTCVideoStreamTypeBig'
/** From here on a voice can be heard. */
const LOUD = 40

interface Hooks {
  entered: () => void
  /** The room stays closed. */
  refused: () => void
  /** Somebody is in the room now. */
  joined: (user_id: string) => void
}

/** The room of the call: sound and pictures, and the switches for them. */
export function useRoom({ me, service, genTestUserSig }: Outside, { chatInfo, chatMember, SET_USER_CHAT_INFO }: CallState, hooks: Hooks) {
  let trtcCloud: CallService | undefined
  const isFrontCamera = ref(true)
  /** The loudspeaker; false: the earpiece. */
  const audioRoute = ref(true)
  const microphone = ref(true)
  const camera = ref(true)
  /** The first report of a sign-in says nothing new. */
  let heard = false
  /** From the way into the room to the way out; several people may answer meanwhile. */
  let stay: object | undefined

  function INIT_CALL() {
    if (trtcCloud)
      return
    trtcCloud = service.createInstance?.()
    heard = false
    trtcCloud?.on('onEnterRoom', result => result < 0 ? hooks.refused() : hooks.entered())
    trtcCloud?.on('onRemoteUserEnterRoom', hooks.joined)
    trtcCloud?.on('onUserVideoAvailable', ({ userId, available }) => {
      if (!userId)
        return
      if (available)
        return START_REMOTE_VIEW({ userId })
      SHOW_USER_TIPS({ user_id: userId, tips: '关闭了摄像头' })
      trtcCloud?.stopRemoteView(userId, main)
    })
    trtcCloud?.on('onUserAudioAvailable', ({ userId, available }) => {
      if (!userId)
        return
      if (heard)
        SHOW_USER_TIPS({ user_id: userId, tips: `${available ? '打开' : '关闭'}了麦克风` })
      heard = true
    })
    trtcCloud?.on('onUserVoiceVolume', ({ userVolumes }) => userVolumes.forEach(({ userId, volume }) =>
      SET_USER_CHAT_INFO({ user_id: userId, keyCode: 'isSpeak', value: volume > LOUD ? '1' : '0' })))
    trtcCloud?.on('onError', (code, message) => {
      log.warn('通话服务', code, message)
      toast('语音通话发起失败，请检查是否开启麦克风或相机权限！')
    })
  }

  function SHOW_USER_TIPS({ user_id, tips }: { user_id: string, tips: string }) {
    const member = chatMember.value.find(member => sameId(member.user_id, user_id))
    if (member)
      toast(`${member.name}：${tips}`)
  }

  async function ENTER_ROOM() {
    if (stay)
      return
    const own = stay = {}
    const userId = me().user_id
    const strRoomId = String(chatInfo.value.roomId)
    trtcCloud?.enableAudioVolumeEvaluation(300)
    if (microphone.value)
      trtcCloud?.startLocalAudio('TRTCAudioQualityDefault')
    try {
      const { sdkAppId, userSig } = await genTestUserSig(userId)
      if (own === stay)
        trtcCloud?.enterRoom({ sdkAppId, userId, roomId: 0, strRoomId, userSig }, 'TRTCAppSceneVideoCall')
    }
    catch (reason) {
      log.warn('通话签名', reason)
      if (own === stay)
        hooks.refused()
    }
  }

  function EXIT_ROOM() {
    stay = undefined
    trtcCloud?.stopLocalPreview()
    trtcCloud?.stopLocalAudio()
    trtcCloud?.exitRoom()
  }

  /** A camera that was switched off stays off. */
  function OPEN_LOCAL_PREVIEW() {
    chatInfo.value.chatMethods = 'video'
    if (camera.value)
      trtcCloud?.startLocalPreview(isFrontCamera.value, me().user_id)
  }

  const START_REMOTE_VIEW = ({ userId }: { userId: string }) => trtcCloud?.startRemoteView(userId, main, userId)

  function setAudioRoute(loud: boolean) {
    audioRoute.value = loud
    trtcCloud?.setAudioRoute(loud ? 'TRTCAudioRouteSpeaker' : 'TRTCAudioRouteEarpiece')
  }

  /** Every call begins the same, whatever was switched in the last one: at the ear, and with the camera only for a video call. */
  function resetSwitches() {
    setAudioRoute(false)
    isFrontCamera.value = true
    microphone.value = true
    camera.value = chatInfo.value.chatMethods === 'video'
  }

  return {
    isFrontCamera,
    audioRoute,
    microphone,
    camera,
    resetSwitches,
    INIT_CALL,
    DESTROY_CALL() {
      trtcCloud = undefined
      service.destroyInstance?.()
    },
    ENTER_ROOM,
    EXIT_ROOM,
    OPEN_LOCAL_PREVIEW,
    START_REMOTE_VIEW,
    SWITCH_AUDIO_ROUTE: () => setAudioRoute(!audioRoute.value),
    SWITCH_MICROPHONE() {
      microphone.value = !microphone.value
      if (microphone.value)
        trtcCloud?.startLocalAudio('TRTCAudioQualityDefault')
      else
        trtcCloud?.stopLocalAudio()
    },
    SWITCH_CAMERA() {
      camera.value = !camera.value
      if (camera.value)
        OPEN_LOCAL_PREVIEW()
      else
        trtcCloud?.stopLocalPreview()
      trtcCloud?.muteLocalVideo(main, !camera.value)
    },
    SWITCH_FRONT_CAMERA() {
      isFrontCamera.value = !isFrontCamera.value
      trtcCloud?.switchCamera(isFrontCamera.value)
    },
  }
}

export type Room = ReturnType<typeof useRoom>
