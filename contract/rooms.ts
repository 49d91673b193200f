// What the phones of a call and the local real-time service say to each other, as JSON over a websocket of its own.

export interface RoomPerson {
  user_id: string
  /** What can be heard and seen of this person. */
  audio: boolean
  video: boolean
  /** Somebody whom the local back end plays: there is no phone to connect with. */
  played?: boolean
}

interface Agreement { description?: RTCSessionDescriptionInit, candidate?: RTCIceCandidateInit }

export type RoomMessage
  = | { type: 'media', audio: boolean, video: boolean }
    | { type: 'signal', to: string } & Agreement

export type RoomAnswer
  = | { type: 'welcome', people: RoomPerson[], iceServers: RTCIceServer[] }
    | { type: 'entered', person: RoomPerson, iceServers: RTCIceServer[] }
    | { type: 'left', user_id: string }
    | { type: 'media', person: RoomPerson }
    | { type: 'signal', from: string } & Agreement
