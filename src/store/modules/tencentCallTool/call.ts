import type { CallMember, CallRecord, CallSignal } from '@contract'
import type { Outside } from './outside'
import type { CallInfo } from './state'
import { refusalOf } from '@/common/feedback'
import { log } from '@/common/log'
import { deepCopy, sameId } from '@/common/tool/data'
import { generateUUID } from '@/common/tool/device'
import { keepScreenOn, vibrate } from '@/phone/device'
import { toast } from '@/phone/ui'
import { useCharges } from './charges'
import { useRecord } from './record'
import { useRoom } from './room'
import { useSignals } from './signals'
import { idsOf, isCallPage, isIn, useCallState } from './state'

/** So long the caller waits for an answer, in seconds. */
const ANSWER_TIME = 30
/** A phone whose caller has vanished rings a little longer. */
const LONGEST_RING = 33_000
const callPage = '/pages/subPack/chat/phoneCall'

/**
 * One phone's side of calls. From nothing a call goes on to calling or ringing, into the room, and back to nothing; every
 * end runs through `end`. A group may go on talking without this phone, which then knows of the call and can join it.
 */
export function createCall(outside: Outside) {
  const { me, clock, pages } = outside
  const state = useCallState(outside)
  const { chatInfo, chatMember, operateMode, inTheRoom, isUninvited, noResponse, isRefuse, isBusy, isInitiator } = state
  const room = useRoom(outside, state, { entered, refused, joined })
  const charges = useCharges(outside, state, () => HANG_UP())
  const { SEND_END_CALL, ending } = useRecord(outside, state, charges)

  /** Invited people whose phones have not said that they ring. */
  let noReminderReceivedUser: string[] = []
  /** This phone was away: a call of others may have ended unheard. It can still be joined, but stops no other. */
  let isDoubtful = false
  let stopTapTimer: (() => void) | undefined
  let stopCountdown = () => {}
  let stopVibration = () => {}
  let stopRing = () => {}
  /** Word of the last call's end that is still to leave: the next call must not overtake it. */
  let sayGoodbye = () => {}

  /** Without a list, nobody has to know; an empty one goes out like any other. */
  async function NOTICE_USERS(param: CallSignal, users?: string[]): Promise<void> {
    // Nobody hears of a signal that got lost; repeats and time limits make up for it.
    if (users)
      await outside.post(param, users.join(',')).catch(reason => unwanted(param, refusalOf(reason)))
  }

  /** Whoever has blocked the caller is never called: there is nothing to wait for. */
  function unwanted(param: CallSignal, words?: string) {
    if (words && param.chatType === 'call' && param.roomType === 'friend' && param.identification === chatInfo.value.identification)
      refused(words)
  }

  const hasCall = () => chatMember.value.length > 0 && !isDoubtful

  /** Starts a call, unless there is one. */
  async function INITIATE_CALL(info: CallRecord): Promise<void> {
    if (hasCall())
      return toast('当前正在通话中，请勿重复发起通话！')
    if (stopTapTimer)
      return
    stopTapTimer = clock.after(1300, () => stopTapTimer = undefined)
    sayGoodbye()
    const invited = idsOf(info.participant)
    if (!await charges.CHECK_BALANCE({ user_id: invited.join(','), chatMethods: info.chatMethods, noTipsCallMoney: String(info.noTipsCallMoney) === 'true' }))
      return
    // Somebody may have called while the price was being read.
    if (hasCall())
      return toast('当前正在通话中，请勿重复发起通话！')

    const signal = { ...deepCopy(info), chatType: 'call' as const, isSpeak: '0', identification: `${me().user_id}-${generateUUID()}-${clock.now()}` }
    let told = false
    try {
      chatInfo.value = signal
      chatMember.value = deepCopy(info.participant)
      begin()
      operateMode.value = 'call'
      if (info.chatMethods === 'video')
        room.OPEN_LOCAL_PREVIEW()
      ADD_SESSION_TO_HISTORY(signal)
      told = true
      invite(signal, invited)
      void NOTICE_USERS({ ...signal, chatType: 'joinInfo' }, state.outsiders())
      await pages.open(callPage)
    }
    catch (error) {
      log.error('发起通话', error)
      if (told)
        HANG_UP()
      else
        end()
    }
  }

  /** From now on this phone takes part. */
  function begin() {
    isDoubtful = false
    room.INIT_CALL()
    isUninvited.value = noResponse.value = isRefuse.value = false
    charges.rechargeReminder.value = { show: false, count_down: 0 }
    room.resetSwitches()
    keepScreenOn(true)
  }

  /** Asks again where no phone has rung yet. Who has not answered in the end does not take part. */
  function invite(signal: CallSignal, invited: string[]) {
    noReminderReceivedUser = invited
    void NOTICE_USERS(signal, invited)
    let answerTime = ANSWER_TIME
    stopCountdown = clock.every(1000, () => {
      if (--answerTime > 0)
        return void NOTICE_USERS(signal, noReminderReceivedUser)
      CLEAR_ANSWER_COUNTDOWN()
      noResponse.value = !chatMember.value.some(isIn)
      forgetSilent()
    })
  }

  /** In a group the others are talking already when somebody's time is up. */
  function forgetSilent() {
    const left = chatMember.value.filter(isIn)
    if (left.length)
      chatMember.value = left
    else
      void HANG_UP()
  }

  function CLEAR_ANSWER_COUNTDOWN() {
    stopCountdown()
    noReminderReceivedUser = []
  }

  /** An invitation: the phone rings until somebody ends it, or nobody has for too long. */
  function ring(signal: CallInfo) {
    ANSWER_SET_CALL_INFO(signal)
    begin()
    stopVibration = clock.every(1500, () => vibrate('long'))
    giveTime()
    void pages.open('/pages/subPack/util/callReminder')
  }

  /** Nobody rings for ever: who has not answered by then is out of the call, and without two who talk there is none. */
  function giveTime() {
    stopRing()
    stopRing = clock.after(LONGEST_RING, () => {
      if (inTheRoom.value)
        forgetSilent()
      else if (!isUninvited.value || chatMember.value.filter(isIn).length < 2)
        end()
    })
  }

  /** Others of the group are called. */
  function hearOf(signal: CallInfo) {
    ANSWER_SET_CALL_INFO(signal)
    isUninvited.value = true
    giveTime()
  }

  /** A call as its caller tells it, seen from here. */
  function ANSWER_SET_CALL_INFO(signal: CallInfo) {
    const notMe = (user_id: string) => !sameId(user_id, me().user_id)
    const { initiator, participant = [], groupUserIds = [], roomType } = signal
    const others = [initiator!, ...participant.filter(({ user_id }) => notMe(user_id))]
    isDoubtful = false
    const ids = roomType === 'group' ? { groupUserIds: [initiator!.user_id, ...groupUserIds.filter(notMe)] } : {}
    chatInfo.value = { ...signal, ...ids, participant: others }
    chatMember.value = deepCopy(others)
  }

  /** Only from the ringing page: nobody answers for the user. While they were asked for the microphone, somebody else may have called. */
  function ANSWER_CALL({ identification }: CallInfo) {
    if (!isBusy.value || operateMode.value || identification !== chatInfo.value.identification)
      return
    operateMode.value = 'answer'
    stopVibration()
    void room.ENTER_ROOM()
  }

  /** Into a call of the group that goes on without this phone. */
  function REJOIN_CALL() {
    if (!isUninvited.value || !chatMember.value.length)
      return
    sayGoodbye()
    begin()
    operateMode.value = 'userRejoin'
    giveTime()
    void room.ENTER_ROOM()
  }

  function refused(words = '通话连接失败，请稍后再试！') {
    if (!isBusy.value)
      return
    toast(words)
    void HANG_UP()
  }

  function entered() {
    if (!isBusy.value || inTheRoom.value)
      return
    inTheRoom.value = true
    charges.startDurationTime.value = clock.now()
    charges.startClock()
    if (operateMode.value === 'call')
      return
    void showCall()
    if (chatInfo.value.chatMethods === 'video')
      room.OPEN_LOCAL_PREVIEW()
    const there = idsOf(chatMember.value.filter(isIn))
    if (operateMode.value === 'userRejoin') {
      there.forEach(introduce)
      // Some may have gone unheard: the room tells who is in it.
      chatMember.value.forEach(member => member.isAnswer = '0')
      return
    }
    void NOTICE_USERS(about('joinUserAnswer'), state.outsiders())
    void NOTICE_USERS(decided(chatInfo.value), [me().user_id])
    noReminderReceivedUser = there
    const answer = () => noReminderReceivedUser.length ? void NOTICE_USERS(about('answer'), noReminderReceivedUser) : stopCountdown()
    // A phone in the background hears it when it comes back.
    stopCountdown = clock.every(1000, answer)
    answer()
  }

  /** In place of the page on which the user answered or joined. Who has left it meanwhile finds the call above the new one. */
  async function showCall() {
    const ringing = pages.stack.find(({ route }) => isCallPage(route))
    const from = operateMode.value === 'answer' ? /util\/callReminder$/ : /subPack\/chat\/chat$/
    if (from.test(pages.stack.at(-1)?.route ?? ''))
      return pages.redirect(callPage)
    await pages.open(callPage)
    if (ringing)
      void pages.close(ringing)
  }

  const about = <T extends CallSignal['chatType']>(chatType: T) => ({ chatType, operator: me().user_id, roomId: chatInfo.value.roomId })

  /** The user has answered or refused here, or is busy: their other phones need not ring any more, nor can they end the call. */
  const decided = ({ roomId, identification }: CallInfo) => ({ ...about('joinUserAnswer'), roomId, identification })

  /** Nobody expects who comes into a running call. */
  function introduce(user_id: string) {
    if (operateMode.value === 'userRejoin')
      void NOTICE_USERS({ ...about('userRejoin'), joinUserInfo: { ...me(), isAnswer: '1', isSpeak: '0' } }, [user_id])
  }

  function joined(user_id: string) {
    state.SET_USER_CHAT_INFO({ user_id, keyCode: 'isAnswer', value: '1' })
    introduce(user_id)
    charges.startClock()
  }

  /** Ends the call on this side. The signals leave once the record is there, to those who are in the call now. */
  function HANG_UP({ wait = 800 } = {}): Promise<unknown> {
    if (!isBusy.value)
      return Promise.resolve()
    const refusal = operateMode.value ? undefined : decided(chatInfo.value)
    if (inTheRoom.value)
      void charges.DEDUCTION_FEE({ code: '2', current_duration: charges.current_duration() })
    const members = idsOf(chatMember.value)
    const outsiders = state.outsiders()
    const signal = { ...about('hangUp'), noResponse: noResponse.value }
    const tell = () => Promise.all([NOTICE_USERS(signal, members), NOTICE_USERS({ ...signal, chatType: 'exitJoin' }, outsiders)])
    const recorded = HANDLE_END_CALL()
    const told = wait ? new Promise(resolve => later(wait, () => resolve(tell()))) : recorded.then(tell)
    const left = state.END_CALL_UPDATE_INFO(me().user_id)
    end(left.some(isIn) ? left : [])
    return Promise.all([told, refusal && NOTICE_USERS(refusal, [me().user_id])])
  }

  /** Whoever is out of a group is out of its call, and cannot come back into it. Says whether this phone took part. */
  function LEAVE_GROUP(group_id: string): boolean {
    if (chatInfo.value.roomType !== 'group' || !sameId(chatInfo.value.roomId, group_id))
      return false
    const tookPart = isBusy.value
    void HANG_UP()
    end()
    return tookPart
  }

  function later(ms: number, tell: () => void) {
    sayGoodbye()
    const stop = clock.after(ms, () => sayGoodbye())
    sayGoodbye = () => {
      stop()
      sayGoodbye = () => {}
      tell()
    }
  }

  /** The last but one to leave leaves the record; between two it is always the caller who writes it. */
  async function HANDLE_END_CALL() {
    if (chatMember.value.length > 1)
      return
    const { message, msgType } = ending()
    if (chatInfo.value.roomType === 'group' || isInitiator())
      return SEND_END_CALL({ message, msgType })
    const bz = JSON.stringify({ msgType, callType: chatInfo.value.chatMethods, initiatorUserId: chatInfo.value.initiator?.user_id, operator: me().user_id })
    await NOTICE_USERS({ ...about('sendEndMsg'), message, bz }, idsOf(chatMember.value.filter(isIn)))
  }

  /** Every end of a call on this phone. `left`: people of the group who go on talking. */
  function end(left: CallMember[] = []) {
    CLEAR_ANSWER_COUNTDOWN()
    stopVibration()
    stopRing()
    charges.stopClock()
    charges.callDuration.value = ''
    charges.startDurationTime.value = 0
    charges.rechargeReminder.value.show = false
    room.EXIT_ROOM()
    keepScreenOn(false)
    chatMember.value = left
    if (!left.length)
      chatInfo.value = {}
    isUninvited.value = left.length > 0
    operateMode.value = ''
    inTheRoom.value = false
    END_PAGE()
  }

  /** Closes the pages of the call, also below others. */
  const END_PAGE = () => pages.stack.filter(({ route }) => isCallPage(route)).forEach(page => void pages.close(page))

  /** Makes sure that the conversation of a call stands in the list. */
  function ADD_SESSION_TO_HISTORY({ roomType: type, roomId = '', roomName = '', picture = '', initiator }: CallInfo) {
    const isCalled = type === 'friend' && initiator && !sameId(initiator.user_id, me().user_id)
    const place = isCalled ? { friend_id: initiator.user_id, name: initiator.name, picture: initiator.picture } : { [`${type}_id`]: roomId, name: roomName, picture }
    if (type)
      outside.list({ type, message: '-', message_count: 0, ...place })
  }

  const signals = useSignals(outside, state, {
    NOTICE_USERS,
    ADD_SESSION_TO_HISTORY,
    CLEAR_ANSWER_COUNTDOWN,
    HANG_UP,
    SEND_END_CALL,
    ending,
    end,
    ring,
    hearOf,
    introduce,
    decided,
    room,
    stopClock: charges.stopClock,
    DELETE_REMINDER_USER: (user_id: string) => { noReminderReceivedUser = noReminderReceivedUser.filter(id => !sameId(id, user_id)) },
  })

  const { isFrontCamera, audioRoute, microphone, camera, INIT_CALL, OPEN_LOCAL_PREVIEW, START_REMOTE_VIEW, SWITCH_AUDIO_ROUTE, SWITCH_CAMERA, SWITCH_FRONT_CAMERA, SWITCH_MICROPHONE } = room
  const { startDurationTime, callDuration, rechargeReminder } = charges
  const { SET_IS_REFUSE, SET_NO_RESPONSE } = state
  return {
    chatInfo,
    chatMember,
    operateMode,
    inTheRoom,
    isUninvited,
    isBusy,
    noResponse,
    isRefuse,
    isFrontCamera,
    audioRoute,
    microphone,
    camera,
    startDurationTime,
    callDuration,
    rechargeReminder,
    SET_IS_REFUSE,
    SET_NO_RESPONSE,
    INIT_CALL,
    INITIATE_CALL,
    ANSWER_CALL,
    REJOIN_CALL,
    HANG_UP,
    LEAVE_GROUP,
    OPEN_LOCAL_PREVIEW,
    START_REMOTE_VIEW,
    SWITCH_AUDIO_ROUTE,
    SWITCH_CAMERA,
    SWITCH_FRONT_CAMERA,
    SWITCH_MICROPHONE,
    /** The phone was in the background, or without a network. */
    CAME_BACK: () => { isDoubtful = isUninvited.value },
    /** Part of a sign-out: nothing can be told to the others any more. */
    DESTROY_CALL() {
      end()
      room.DESTROY_CALL()
    },
    ...signals,
  }
}
