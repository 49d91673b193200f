import type { Person } from '../account'

export type CallKind = 'voice' | 'video'

/** `isAnswer` '1': is or has been in the room; `isSpeak` '1': can be heard now. */
export interface CallMember extends Person {
  isAnswer: '0' | '1'
  isSpeak?: '0' | '1'
}

/** What the phones of a call know about it. */
export interface CallRecord {
  chatMethods: CallKind
  /** Who calls. */
  operator: string
  initiator: CallMember
  participant: CallMember[]
  roomType: 'friend' | 'group'
  /** The conversation as the caller names it: the called person, or the group. */
  roomId: string
  roomName: string
  picture: string
  /** Everybody else in the group, called or not. */
  groupUserIds?: string[]
  /** The price is known already. */
  noTipsCallMoney?: boolean | 'true' | 'false'
  /** What the call is billed under. */
  identification?: string
}

/** What one phone of a call tells another. `operator` is who sent it; `noResponse`: nobody answered in time. */
export type CallSignal = { operator: string, roomId?: string } & (
  | { chatType: 'call' | 'joinInfo' } & CallRecord
  | { chatType: 'answer' | 'convertVideo' | 'receivedReminder' }
  // With the call's `identification` it goes to the sender's own other phones, which ring no longer.
  | { chatType: 'joinUserAnswer', identification?: string }
  | { chatType: 'userRejoin', joinUserInfo: CallMember }
  | { chatType: 'hangUp' | 'exitJoin' | 'busy', noResponse?: boolean | 'true' | 'false' }
  | { chatType: 'sendEndMsg', message: string, bz: string }
)

export type CallFrame
  = | { type: 'AudioVideo' } & CallSignal
    | { type: 'DroppedCall', message: string }

/** What calls cost, in coins per minute, and what the user has. */
export interface CallPrices {
  zv_money: string | number
  audio_money: string | number
  video_money: string | number
  /** Which kinds of call the person takes. */
  audio: boolean | string | number
  video: boolean | string | number
}

/** Somebody who is ready for a call with a stranger. */
export interface DatingPartner extends Person {
  sex?: string
  age?: string | number
  real_person?: string
  /** Coins per minute. */
  money: string | number
}

export interface CallEndpoints {
  /** Hands a signal to the people whose ids stand in `user_id`, joined by commas. */
  'POST /live-chat/to-user': { params: { param: CallSignal, user_id: string }, data: '' }
  /** `user_id` may name several people. `type` '1' voice, '2' video. Refuses with `code` 'no_real_name'. */
  'GET /live-chat/get-video-money': { params: { user_id: string, type?: '1' | '2' }, data: CallPrices }
  /** Asks people to do what they have left undone. */
  'POST /live-chat/cozy-tips-operation': { params: { data: { user_id: string, code: 'no_real_name' } }, data: '' }
  /** `code` '1' during the call, '2' at its end. Answers '2' when the coins will not last, '3' when they are used up. */
  'POST /live-chat/call-charges': {
    params: { identification: string, user_id: string, answering_person: string, type: '1' | '2', code: '1' | '2', current_duration: number }
    data: { code: string, count_down?: number | string }
  }
  /** Lets this person into the rooms of the real-time service. */
  'GET /live-chat/user-signature': { params: { user_id: string }, data: { userSig: string } }
  'GET /lug/speed-dating': { params: { code: 'audio' | 'video' }, data: DatingPartner | '' }
}
