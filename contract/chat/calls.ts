import type { Person } from '../account'

export interface CallMember extends Person {
  isAnswer: '0' | '1'
  isSpeak: '0' | '1'
}

/** What the phones of a call know about it. */
export interface CallRecord {
  chatMethods: 'voice' | 'video'
  roomType: 'friend' | 'group'
  roomId: string
  roomName: string
  picture: string
  initiator: Person
  participant: CallMember[]
  groupUserIds?: string[]
  identification?: string
}

/** What one phone of a call tells another. `operator` is who sent it; `noResponse`: nobody answered in time. */
export type CallSignal = { operator: string, roomId?: string } & (
  | { chatType: 'call' | 'joinInfo' } & CallRecord
  | { chatType: 'answer' | 'joinUserAnswer' | 'exitJoin' | 'convertVideo' | 'receivedReminder' }
  | { chatType: 'userRejoin', joinUserInfo: CallMember }
  | { chatType: 'hangUp' | 'busy', noResponse?: boolean | 'true' | 'false' }
  | { chatType: 'sendEndMsg', message: string, bz: string }
)

export type CallFrame
  = | { type: 'AudioVideo' } & CallSignal
    | { type: 'DroppedCall', message: string }
