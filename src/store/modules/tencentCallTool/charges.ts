/*
 * Decides whether a call may start, then times and bills it while it runs. CHECK_BALANCE comes
 * first, before anything rings. Once this phone is in the room and somebody has answered,
 * startClock sets a one-second tick going and, on the caller's phone, the charges. DEDUCTION_FEE
 * reports the minutes, and its answer may bring up the low-balance banner or end the call through
 * HANG_UP. startDurationTime has to be set before the clock starts, since the shown time, the
 * minutes and the length limit are all counted from it.
 */
import type { CallKind } from '@contract'
import type { Outside } from './outside'
import type { CallState } from './state'
import { ref } from 'vue'
import { customModal } from '@/common/customModal'
import { failToast } from '@/common/feedback'
import { timeDifference } from '@/common/tool/dates'
import { loading, toast } from '@/phone/ui'
import { callName, offerCoins, tellNoPrice } from './price'
import { idsOf, isCallPage, isIn } from './state'

const LONGEST = 2 * 3600_000
const FREE = 10_000
const MINUTE = 60_000

const typeOf = (kind?: CallKind) => kind === 'video' ? '2' : '1'

/** Time and money of a call. Both run on when the user leaves the call page. */
export function useCharges({ me, http, clock, pages }: Outside, { chatInfo, chatMember, inTheRoom, isInitiator }: CallState, HANG_UP: () => unknown) {
  /** When this phone entered the room. */
  const startDurationTime = ref(0)
  /** As it is shown; '' until somebody has answered. */
  const callDuration = ref('')
  /** The low-balance banner, and its seconds. */
  const rechargeReminder = ref({ show: false, count_down: 0 })
  let timers: (() => void)[] = []

  // Must be read before the call is ended, because ending it sets startDurationTime back to 0.
  const current_duration = () => timeDifference(startDurationTime.value, clock.now()).totalMinutes
  const charge = () => void DEDUCTION_FEE({ code: '1', current_duration: current_duration() })

  function stopClock() {
    timers.forEach(stop => stop())
    timers = []
  }

  /** Begins with the first who has answered. Only who called pays, each newcomer's first seconds are free. */
  function startClock() {
    // Entering the room and somebody's answer can come in either order; both call this, and the
    // clock waits until both are true.
    if (!inTheRoom.value || !chatMember.value.some(isIn))
      return
    // A newcomer restarts the charging rhythm but not the shown time. Started at 0 s, charges are
    // due at 10 s and 60 s; if somebody joins at 25 s, the next ones come at 35 s and 85 s.
    // Without the stop, both rhythms would charge side by side.
    stopClock()
    tick()
    timers = [clock.every(1000, tick), ...isInitiator() ? [clock.after(FREE, charge), clock.every(MINUTE, charge)] : []]
  }

  function tick() {
    const now = clock.now()
    callDuration.value = timeDifference(startDurationTime.value, now).showTime
    const { show, count_down } = rechargeReminder.value
    if (show)
      rechargeReminder.value.count_down = Math.max(0, count_down - 1)
    if (now - startDurationTime.value > LONGEST)
      HANG_UP()
  }

  /** Whether the call may start. */
  async function CHECK_BALANCE({ user_id, chatMethods, noTipsCallMoney = false }: { user_id: string, chatMethods: CallKind, noTipsCallMoney?: boolean }): Promise<boolean> {
    const video = chatMethods === 'video'
    // Nobody is called by somebody who has gone elsewhere meanwhile.
    loading.show('', { mask: true })
    try {
      const { data: { zv_money, video_money, audio_money } } = await http.get('/live-chat/get-video-money', { user_id, type: typeOf(chatMethods) }).finally(loading.hide)
      const price = Number(video ? video_money : audio_money)
      const notice = price > 0 ? `对方已设置付费${callName(chatMethods)}，每分钟${price}金币。` : ''
      // The coins have to cover one minute: at a price of 5, 3 coins lead to the wallet, while 5
      // go on to the question below. A price of 0 asks nothing.
      if (Number(zv_money) < price) {
        offerCoins(notice, '/pages/subPack/user/wallet/index?code=recharge')
        return false
      }
      return !notice || noTipsCallMoney || await customModal.showModal({ content: notice, confirmText: '立即拨打' }).then(() => true, () => false)
    }
    catch (reason) {
      tellNoPrice(reason, user_id, '操作失败')
      return false
    }
  }

  async function DEDUCTION_FEE({ code, current_duration }: { code: '1' | '2', current_duration: number }): Promise<void> {
    // Read before the request leaves: HANG_UP empties chatInfo right after calling this.
    const { identification = '', initiator, chatMethods } = chatInfo.value
    const answering_person = isInitiator() ? idsOf(chatMember.value.filter(isIn)).join(',') : me().user_id
    // Also false for the last charge of a call, sent while hanging up, so its answer can't hang up
    // again.
    const isCurrent = () => chatInfo.value.identification === identification && inTheRoom.value
    try {
      const { data } = await http.post('/live-chat/call-charges', { identification, user_id: initiator?.user_id ?? '', answering_person, type: typeOf(chatMethods), code, current_duration })
      // The answer to a call that is over must not touch the next one.
      if (!isCurrent())
        return
      // These codes are the server's answer, not the '1' (running) or '2' (hanging up) that was
      // sent.
      if (String(data.code) === '2')
        RECHARGE_REMINDER(data)
      if (String(data.code) === '3') {
        HANG_UP()
        toast('余额不足，通话已自动中断！')
      }
    }
    catch (reason) {
      if (isCurrent())
        failToast(reason, '操作失败')
    }
  }

  function RECHARGE_REMINDER({ count_down = 0 }: { count_down?: number | string }) {
    if (isCallPage(pages.stack.at(-1)?.route))
      rechargeReminder.value = { show: true, count_down: Number(count_down) }
  }

  return { startDurationTime, callDuration, rechargeReminder, current_duration, startClock, stopClock, CHECK_BALANCE, DEDUCTION_FEE }
}

export type Charges = ReturnType<typeof useCharges>
