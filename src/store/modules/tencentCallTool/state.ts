import type { CallMember, CallRecord } from '@contract'
import type { Outside } from './outside'
import { computed, ref } from 'vue'
import { sameId } from '@/common/tool/data'

/** What this phone did last: it calls, it has answered, it goes back into a call that went on without it. */
export type OperateMode = '' | 'call' | 'answer' | 'userRejoin'

export type CallInfo = Partial<CallRecord> & { chatType?: 'call' | 'joinInfo' }

export const isCallPage = (route = '') => /pages\/subPack\/(?:util\/callReminder|chat\/phoneCall)$/.test(route)

/** The one call that this phone knows of. Without one, `chatMember` and `chatInfo` are empty. */
export function useCallState({ me }: Outside) {
  const chatInfo = ref<CallInfo>({})
  /** The others; never the user. */
  const chatMember = ref<CallMember[]>([])
  const operateMode = ref<OperateMode>('')
  const inTheRoom = ref(false)
  /** The group talks without this phone: it was not called, or has left. */
  const isUninvited = ref(false)
  /** How the last call ended, for whoever started it. */
  const noResponse = ref(false)
  const isRefuse = ref(false)

  /** Everybody who has to do with the call: nobody else can change it. */
  const knows = (user_id: string): boolean => {
    const { participant = [], groupUserIds = [], initiator } = chatInfo.value
    return [...chatMember.value, ...participant, initiator].some(person => sameId(person?.user_id, user_id))
      || groupUserIds.some(id => sameId(id, user_id))
  }

  /** Who is left when somebody goes. Nobody, when the caller gives up before anybody has answered. */
  function END_CALL_UPDATE_INFO(operator: string): CallMember[] {
    const others = chatMember.value.filter(member => !sameId(member.user_id, operator))
    const givenUp = sameId(chatInfo.value.initiator?.user_id, operator) && !others.some(isIn)
    return chatMember.value.length < 2 || givenUp ? [] : others
  }

  return {
    chatInfo,
    chatMember,
    operateMode,
    inTheRoom,
    isUninvited,
    noResponse,
    isRefuse,
    /** Calling, ringing or talking. */
    isBusy: computed(() => chatMember.value.length > 0 && !isUninvited.value),
    isInitiator: (): boolean => sameId(chatInfo.value.initiator?.user_id, me().user_id),
    knows,
    END_CALL_UPDATE_INFO,
    /** People of the group who are not in the call, as far as this phone knows; nothing between two. */
    outsiders: (): string[] | undefined => chatInfo.value.roomType === 'group'
      ? (chatInfo.value.groupUserIds ?? []).filter(id => !chatMember.value.some(member => sameId(member.user_id, id)))
      : undefined,
    SET_USER_CHAT_INFO({ user_id, keyCode, value }: { user_id: string, keyCode: 'isAnswer' | 'isSpeak', value: '0' | '1' }) {
      chatMember.value.filter(member => sameId(member.user_id, user_id)).forEach(member => member[keyCode] = value)
    },
    SET_IS_REFUSE: (value: boolean) => { isRefuse.value = value },
    SET_NO_RESPONSE: (value: boolean) => { noResponse.value = value },
  }
}

export const isIn = ({ isAnswer }: CallMember) => isAnswer === '1'
export const idsOf = (members: { user_id: string }[]) => members.map(({ user_id }) => user_id)

export type CallState = ReturnType<typeof useCallState>
