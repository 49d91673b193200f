import type { CallFrame, CallMember, CallSignal } from '@contract'
import type { Outside } from './outside'
import type { useRecord } from './record'
import type { Room } from './room'
import type { CallInfo, CallState } from './state'
import { sameId } from '@/common/tool/data'
import { dialog, toast } from '@/phone/ui'
import { isIn } from './state'

interface Moves extends ReturnType<typeof useRecord> {
  NOTICE_USERS: (param: CallSignal, users: string[]) => unknown
  ADD_SESSION_TO_HISTORY: (info: CallInfo) => void
  CLEAR_ANSWER_COUNTDOWN: () => void
  DELETE_REMINDER_USER: (user_id: string) => void
  HANG_UP: () => unknown
  ring: (info: CallInfo) => void
  hearOf: (info: CallInfo) => void
  introduce: (user_id: string) => void
  decided: (call: CallInfo) => CallSignal
  end: (left?: CallMember[]) => void
  stopClock: () => void
  room: Room
}

type Of<T extends CallSignal['chatType']> = CallSignal & { chatType: T }
type Rules = { [T in CallSignal['chatType']]: (signal: Of<T>) => void }

/** What the other phones of a call tell this one. */
export function useSignals({ me, clock }: Outside, state: CallState, moves: Moves) {
  const { chatInfo, chatMember, operateMode, inTheRoom, isUninvited, noResponse, isRefuse, isBusy, knows } = state
  const { NOTICE_USERS, ADD_SESSION_TO_HISTORY, room } = moves

  const received = (operator: string) => NOTICE_USERS({ chatType: 'receivedReminder', operator: me().user_id }, [operator])

  /** Who calls calls in their own name, and so pays. */
  const isSound = ({ initiator, operator, roomType, roomId }: Of<'call' | 'joinInfo'>) =>
    !!roomId && (roomType === 'friend' || roomType === 'group') && sameId(initiator?.user_id, operator) && !sameId(operator, me().user_id)

  /** Only who has called, or is in the room, goes there at somebody else's word: it opens the microphone. */
  function follow(operator: string) {
    state.SET_USER_CHAT_INFO({ user_id: operator, keyCode: 'isAnswer', value: '1' })
    if (operateMode.value === 'call' && !inTheRoom.value)
      void room.ENTER_ROOM()
    if (chatInfo.value.roomType === 'friend')
      moves.CLEAR_ANSWER_COUNTDOWN()
    moves.DELETE_REMINDER_USER(operator)
    received(operator)
  }

  /** Somebody has gone, or never came. The call is over when nobody is left. */
  function leave({ operator, noResponse: unanswered }: Of<'hangUp' | 'busy' | 'exitJoin'>) {
    // Who refuses too late, or only belongs to the group, ends nobody's talk.
    if (!chatMember.value.some(member => sameId(member.user_id, operator)))
      return
    const left = state.END_CALL_UPDATE_INFO(operator)
    moves.DELETE_REMINDER_USER(operator)
    // A call of others goes on between two who talk; the user's own as long as anybody may come.
    if (isUninvited.value ? left.filter(isIn).length > 1 : left.length) {
      chatMember.value = left
      return
    }
    noResponse.value = state.isInitiator() && String(unanswered) === 'true'
    moves.end()
  }

  /** Invitations that have come; several people may call at the same time. */
  const known = new Set<string>()

  const rules: Rules = {
    call(signal) {
      if (!isSound(signal))
        return
      // The caller asks until it hears that this phone rings, and may ask once more after the user has refused.
      if (!known.has(signal.identification ?? '')) {
        if (signal.identification)
          known.add(signal.identification)
        ADD_SESSION_TO_HISTORY(signal)
        if (isBusy.value) {
          NOTICE_USERS({ chatType: 'busy', operator: me().user_id, noResponse: false }, [signal.operator])
          NOTICE_USERS(moves.decided(signal), [me().user_id])
        }
        else {
          moves.ring(signal)
        }
      }
      received(signal.operator)
    },
    joinInfo(signal) {
      if (!isSound(signal) || signal.roomType !== 'group')
        return
      ADD_SESSION_TO_HISTORY(signal)
      if (!isBusy.value)
        moves.hearOf(signal)
    },
    answer: ({ operator }) => follow(operator),
    userRejoin({ operator, joinUserInfo: { name, picture } }) {
      if (!chatMember.value.some(member => sameId(member.user_id, operator))) {
        chatMember.value = [...chatMember.value, { user_id: operator, name, picture, isAnswer: '1', isSpeak: '0' }]
        moves.introduce(operator)
      }
      follow(operator)
    },
    joinUserAnswer: ({ operator }) => state.SET_USER_CHAT_INFO({ user_id: operator, keyCode: 'isAnswer', value: '1' }),
    hangUp(signal) {
      received(signal.operator)
      const refused = operateMode.value === 'call' && !inTheRoom.value
      leave(signal)
      if (!chatMember.value.length)
        isRefuse.value = refused
    },
    busy(signal) {
      if (inTheRoom.value && chatInfo.value.roomType === 'friend')
        return
      if (chatInfo.value.roomType === 'friend')
        moves.SEND_END_CALL({ message: '-', msgType: '4' })
      else
        void dialog({ title: '提示', content: '对方忙', showCancel: false })
      leave(signal)
    },
    exitJoin: leave,
    async convertVideo() {
      if (!inTheRoom.value || chatInfo.value.chatMethods === 'video')
        return
      const { identification } = chatInfo.value
      if (!await dialog({ title: '提示', content: '对方想切换为视频通话，是否打开摄像头？', confirmText: '打开' }) || chatInfo.value.identification !== identification)
        return
      room.camera.value = true
      room.OPEN_LOCAL_PREVIEW()
    },
    sendEndMsg() {
      if (chatInfo.value.roomType !== 'friend' || !state.isInitiator())
        return
      // The other one has hung up: no further minute begins.
      moves.stopClock()
      // In this phone's own words: it is its user who says them.
      moves.SEND_END_CALL(moves.ending(false))
    },
    receivedReminder: ({ operator }) => moves.DELETE_REMINDER_USER(operator),
  }

  /** Another phone of the user's has answered, refused or said that they are busy; its word may overtake the invitation. */
  function stopRinging({ identification }: Of<'joinUserAnswer'>) {
    if (identification)
      known.add(identification)
    if (isBusy.value && !operateMode.value && identification === chatInfo.value.identification)
      moves.end()
  }

  /** After the invitation a signal counts only from people of the call, and for this call. */
  function AudioVideo(frame: Extract<CallFrame, { type: 'AudioVideo' }>) {
    if (frame.chatType === 'joinUserAnswer' && sameId(frame.operator, me().user_id))
      return stopRinging(frame)
    const isNew = frame.chatType === 'call' || frame.chatType === 'joinInfo'
    const isOurs = chatMember.value.length > 0 && knows(frame.operator) && (!frame.roomId || sameId(frame.roomId, chatInfo.value.roomId))
    if ((isNew || isOurs) && Object.hasOwn(rules, frame.chatType))
      (rules[frame.chatType] as (signal: CallSignal) => void)(frame)
  }

  return {
    AudioVideo,
    DroppedCall({ message }: { message: string }) {
      moves.HANG_UP()
      clock.after(500, () => toast(message))
    },
  }
}
