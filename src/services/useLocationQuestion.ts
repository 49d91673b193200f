/*
 * Turns each showing of the page into one delayed check that may end in a dialog. Hiding the page
 * or disposing the scope clears the timer, so `ask` starts only where the page stayed in view. A
 * yes leads through `locate` to the location store, a no to `locationDeclined`, which holds back
 * later questions.
 */
import { onScopeDispose } from 'vue'
import { device } from '@/phone/device'
import { onHide, onShow } from '@/phone/page'
import { dialog } from '@/phone/ui'
import { locate, locationDeclined } from '@/services/locate'
import { useLocationStore } from '@/store/modules/location'
import { useSystemPermissionsStore } from '@/store/modules/systemPermissions'
import { useRootStore } from '@/store/store'

const WAIT = 3000

/** Asks for the user's place some seconds after each showing of the page, while `isReady`; of iPhones only where `iphones` says so. */
export function useLocationQuestion(isReady: () => boolean, { iphones = false } = {}) {
  const root = useRootStore()
  const store = useSystemPermissionsStore()
  let timer: ReturnType<typeof setTimeout> | undefined
  // Hiding the page stops a timer but not a dialog that is already open; this keeps the next
  // showing from adding a second one.
  let asking = false
  const stop = () => clearTimeout(timer)

  onShow(() => {
    stop()
    timer = setTimeout(ask, WAIT)
  })
  onHide(stop)
  onScopeDispose(stop)

  async function ask() {
    // Until the settings have been read the field is undefined, which counts as switched on.
    const serviceOn = root.systemSet.locationEnabled !== false
    const known = store.permissions.location === 1 && serviceOn
    if (asking || !isReady() || known || store.permissions.promptGetLocation === 1 || (!iphones && device.info().osName === 'ios') || locationDeclined.lately())
      return
    asking = true
    const answer = await dialog(serviceOn
      ? { title: '提示', content: '开启定位服务，可以随时知道附近有哪些搭子或活动', cancelText: '以后再说', confirmText: '开启' }
      : { title: '提示', content: '当前设备未开启定位服务，请在系统设置中开启！', showCancel: false })
    asking = false
    if (!serviceOn)
      return
    if (answer === false)
      return locationDeclined.now()
    const place = answer && await locate()
    if (place)
      useLocationStore().SET_POSITION(place)
  }
}
