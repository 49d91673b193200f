/*
 * Keeps the user's place, starting from a fixed default until a fix comes. A successful
 * `getLocation` stores the place and restarts the interval, whose refreshes store a new one and
 * report it to the server. A report waits five seconds and goes out only if the location
 * permission is 1 by then.
 */
import type { LocalState } from '@/common/preferences'
import { defineStore } from 'pinia'
import { ref } from 'vue'
import { $http } from '@/common/api/api'
import { useSystemPermissionsStore } from '@/store/modules/systemPermissions'
import { takePlace } from '@/store/position'
import { useRootStore } from '@/store/store'

/**
 * Five minutes, in milliseconds.
 */
const refreshEvery = 300_000

export const useLocationStore = defineStore('location', () => {
  const localState = ref<LocalState>({
    latitude: '30.657000',
    longitude: '104.066002',
    country: '中国',
    province: '四川省',
    city: '成都市',
    area: '武侯区',
    address: '四川省成都市',
  })
  const localTimer = ref<ReturnType<typeof setInterval>>()
  const localIsLoading = ref(false)

  function SET_LOCAL_STATE(record: LocalState): void {
    // A district takes the place of `area`, so readers of the state find it in one field.
    localState.value = record.district ? { ...record, area: record.district } : record
    useRootStore().SET_FRONT_OPTION({ type: 'update_front_key', keyCode: 'location', value: localState.value })
  }

  /** Calls one of the two and then resolves; a fix also starts the refresh anew. */
  async function getLocation({ success, fail }: { success?: (record: LocalState) => void, fail?: (error: unknown) => void } = {}): Promise<void> {
    let record: LocalState
    try {
      record = await takePlace()
    }
    catch (error) {
      // A failed fix leaves the stored place and a running interval untouched.
      return fail?.(error)
    }
    // The old interval has to go before `updateLocal` overwrites its handle; otherwise it would
    // run on with nothing left to stop it.
    clearLocalTimer()
    updateLocal()
    SET_LOCAL_STATE(record)
    success?.(record)
  }

  function updateLocal(): void {
    localTimer.value = setInterval(refresh, refreshEvery)
  }

  async function refresh(): Promise<void> {
    try {
      const record = await takePlace()
      SET_LOCAL_STATE(record)
      SET_POSITION(record)
    }
    catch {
      // The next refresh tries again.
    }
  }

  /** Reports where the user is, a moment after a fix or a start. */
  function SET_POSITION(record?: LocalState): void {
    // The permission is read after the delay, so one withdrawn in the meantime counts. Without a
    // record, a fresh fix is taken first, which also restarts the interval.
    setTimeout(() => {
      if (useSystemPermissionsStore().permissions.location !== 1)
        return
      if (record)
        report(record)
      else
        void getLocation({ success: report })
    }, 5000)
  }

  function report({ province, city, district, address, latitude, longitude }: LocalState) {
    // A failed report is dropped without a word: nobody waits for it.
    $http.post('/home/ip-territory', { province, city, area: district, ip_address: address, lat: latitude, lng: longitude }).catch(() => {})
  }

  function clearLocalTimer(): void {
    clearInterval(localTimer.value)
    localTimer.value = undefined
  }

  return { localState, localTimer, localIsLoading, SET_LOCAL_STATE, getLocation, updateLocal, clearLocalTimer, SET_POSITION }
})
