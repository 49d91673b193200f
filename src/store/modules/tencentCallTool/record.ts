import type { CallNote } from '@contract'
import type { Charges } from './charges'
import type { Outside } from './outside'
import type { CallState } from './state'
import { timeDifference } from '@/common/tool/dates'

/** How a call ended, as a message in its conversation. Every call leaves one at most. */
export function useRecord({ me, clock, write }: Outside, { chatInfo, inTheRoom, noResponse, isInitiator }: CallState, { startDurationTime }: Charges) {
  /** The call that has its record. */
  let recorded: string | undefined

  function SEND_END_CALL({ message, msgType }: { message: string, msgType: CallNote['msgType'] }) {
    const { identification, roomType, roomId = '', initiator, chatMethods } = chatInfo.value
    if (!roomType || recorded === identification)
      return
    recorded = identification
    const note = { msgType, initiatorUserId: initiator?.user_id ?? '', operator: me().user_id }
    void write({ roomType, roomId }, message, msgType === '4' ? note : { ...note, callType: chatMethods })
  }

  /** What there is to say when this phone ends the call, or when the called one does. */
  function ending(endedByMe = true): { message: string, msgType: CallNote['msgType'] } {
    const kind = chatInfo.value.chatMethods === 'video' ? '视频' : '语音'
    if (chatInfo.value.roomType === 'group')
      return { message: `${kind}通话已结束`, msgType: '0' }
    if (inTheRoom.value)
      return { message: `${kind}聊天：${timeDifference(startDurationTime.value, clock.now()).showTime}`, msgType: '0' }
    const msgType = noResponse.value ? '1' : endedByMe === isInitiator() ? '3' : '2'
    return { message: `[${kind}通话]`, msgType }
  }

  return { SEND_END_CALL, ending }
}
