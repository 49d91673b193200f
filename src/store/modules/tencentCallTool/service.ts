/** What the real-time service tells of a room. Volumes run from 0 to 100. */
export interface CallServiceEvents {
  /** Below 0: nobody got in. */
  onEnterRoom: [result: number]
  onExitRoom: []
  onRemoteUserEnterRoom: [userId: string]
  onRemoteUserLeaveRoom: [userId: string]
  onUserVideoAvailable: [change: { userId: string, available: boolean }]
  onUserAudioAvailable: [change: { userId: string, available: boolean }]
  onUserVoiceVolume: [report: { userVolumes: { userId: string, volume: number }[] }]
  onWarning: [code: number, message: string]
  onError: [code: number, message: string]
}

interface Ticket { sdkAppId: number, userId: string, roomId: 0, strRoomId: string, userSig: string }

/** The client of the real-time service: brings sound and pictures from phone to phone. Pictures show in the view with the given id. */
export interface CallService {
  on: <E extends keyof CallServiceEvents>(event: E, handler: (...args: CallServiceEvents[E]) => void) => void
  enableAudioVolumeEvaluation: (interval: number) => void
  enterRoom: (ticket: Ticket, scene: 'TRTCAppSceneVideoCall') => void
  exitRoom: () => void
  startLocalAudio: (quality: 'TRTCAudioQualityDefault') => void
  stopLocalAudio: () => void
  startLocalPreview: (front: boolean, viewId: string) => void
  stopLocalPreview: () => void
  muteLocalVideo: (stream: 'TRTCVideoStreamTypeBig', muted: boolean) => void
  switchCamera: (front: boolean) => void
  startRemoteView: (userId: string, stream: 'TRTCVideoStreamTypeBig', viewId: string) => void
  stopRemoteView: (userId: string, stream: 'TRTCVideoStreamTypeBig') => void
  setAudioRoute: (route: 'TRTCAudioRouteSpeaker' | 'TRTCAudioRouteEarpiece') => void
}

/** Stands above the stores, and is handed in at the start of the app. */
export const callService: { createInstance?: () => CallService, destroyInstance?: () => void } = {}
