import { defineStore } from 'pinia'
import { ref } from 'vue'
import { $map } from '@/common/map'
import { useRootStore } from '@/store/store'

/** Where the user is. */
export interface LocalState {
  latitude: string | number
  longitude: string | number
  country?: string
  province?: string
  city?: string
  area?: string
  district?: string
  township?: string
  address?: string
  name?: string
}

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
    localState.value = record.district ? { ...record, area: record.district } : record
    useRootStore().SET_FRONT_OPTION({ type: 'update_front_key', keyCode: 'location', value: localState.value })
  }

  /** Calls one of the two and then resolves; a fix also starts the refresh anew. */
  async function getLocation({ success, fail }: { success?: (record: LocalState) => void, fail?: (error: unknown) => void } = {}): Promise<void> {
    let record: LocalState
    try {
      record = await $map.getLocation()
    }
    catch (error) {
      return fail?.(error)
    }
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
      const record = await $map.getLocation()
      SET_LOCAL_STATE(record)
      useRootStore().SET_POSITION(record)
    }
    catch {
      // The next refresh tries again.
    }
  }

  function clearLocalTimer(): void {
    clearInterval(localTimer.value)
    localTimer.value = undefined
  }

  return { localState, localTimer, localIsLoading, SET_LOCAL_STATE, getLocation, updateLocal, clearLocalTimer }
})
