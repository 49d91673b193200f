/*
 * Checks the way to a place and the request for the user's own place against a simulated phone.
 * Each test starts with an Android phone that has the navigation app, a granted permission and a
 * fixed position, and changes only what its case needs. The address service is a mock, so its
 * calls can be counted, and the fake clock lets minutes pass at once.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { defineComponent } from 'vue'
import { device } from '@/phone/device'
import { request } from '@/phone/http'
import { overlays } from '@/phone/overlay'
import { phone } from '@/phone/simulate'
import { dismissTopmost, ui } from '@/phone/ui'
import { useLocationStore } from '@/store/modules/location'
import { useSystemPermissionsStore } from '@/store/modules/systemPermissions'
import { useRootStore } from '@/store/store'
import { $map, setUpMap } from './map'
import { updateLocation } from './places'

vi.mock('@/phone/http')
vi.mock('@/common/api/api')
const service = vi.mocked(request)

const address = { regeocode: { formatted_address: '浙江省杭州市西湖区', addressComponent: { city: '杭州市', district: '西湖区' } } }

beforeEach(async () => {
  // Empty components are enough here, as the tests look at the overlay's props and not at what it
  // draws.
  setUpMap({ place: async () => ({ default: defineComponent({}) }), picker: async () => ({ default: defineComponent({}) }) })
  setActivePinia(createPinia())
  vi.useFakeTimers()
  // The spread still reads the real values, because a new spy passes calls through until its
  // return value is set.
  vi.spyOn(device, 'info').mockReturnValue({ ...device.info(), osName: 'android' })
  service.mockReset().mockResolvedValue({ status: 200, text: JSON.stringify(address) })
  Object.assign(phone, { apps: ['com.autonavi.minimap'], opened: [], location: { enabled: true, latitude: 30.25, longitude: 120.15 } })
  phone.permissions.location = 'granted'
  // Has to follow the lines that set up the phone; the case that turns location off later calls it
  // again for the same reason.
  await useRootStore().SET_GET_SYSTEM_SET()
  // Vitest runs the returned function after each test. The refresh timer goes first, while the
  // fake clock that it was set on is still there.
  return () => {
    useLocationStore().clearLocalTimer()
    vi.useRealTimers()
    vi.restoreAllMocks()
  }
})

describe('the way to a place', () => {
  // Unencoded, this name would add a second dlat of 0, and its # would cut off the values that
  // follow.
  const to = { dlat: '30.2583', dlon: '120.1517', dname: '断桥 & 白堤&dlat=0#?' }

  it('keeps its destination whatever the place is called', async () => {
    await $map.openNavigation(to)
    const { searchParams } = new URL(phone.opened[0]!)
    expect(phone.opened[0]).toMatch(/^amapuri:\/\/route\/plan\?sourceApplication=zolvan&sid=A&slat=30.25&slon=120.15&/)
    expect([...searchParams.keys()].filter(key => key === 'dlat')).toHaveLength(1)
    expect(Object.fromEntries(searchParams)).toMatchObject({ ...to, sname: '当前位置', dev: '0', t: '0' })
  })

  // The last column is the location permission in the store afterwards. Without the app no
  // position is asked for, so it stays 0; a position that fails leaves 2.
  it.each([
    ['the navigation app is missing', () => { phone.apps = [] }, '未安装com.autonavi.minimap', 0],
    ['there is no position', () => { phone.location.enabled = false }, '操作失败，请稍后再试！', 2],
  ])('says so when %s', async (_, arrange, told, recorded) => {
    arrange()
    await $map.openNavigation(to)
    expect(ui.toast?.title).toBe(told)
    expect(ui.loading).toBeUndefined()
    expect(phone.opened).toEqual([])
    expect(useSystemPermissionsStore().permissions.location).toBe(recorded)
  })

  it('is the map itself on iOS', async () => {
    vi.useRealTimers()
    vi.mocked(device.info).mockReturnValue({ ...device.info(), osName: 'ios' })
    // Not awaited yet, since the test itself has to close the screen before this can end.
    const closed = $map.openNavigation(to)
    await vi.waitFor(() => expect(overlays).toHaveLength(1))
    expect(overlays[0]?.props).toEqual({ latitude: to.dlat, longitude: to.dlon, name: to.dname })
    expect(ui.loading).toBeUndefined()
    dismissTopmost()
    await closed
  })
})

describe('a request for the place', () => {
  // There are two ways not to start: the app has no permission, or the phone's location is off.
  it.each([
    ['place', () => {}],
    ['failure', () => service.mockRejectedValue({ errMsg: 'request:fail timeout' })],
    ['notStarted', () => { phone.permissions.location = 'refused' }],
    ['notStarted', async () => {
      phone.location.enabled = false
      await useRootStore().SET_GET_SYSTEM_SET()
    }],
  ] as const)('ends: %s', async (outcome, arrange) => {
    await arrange()
    const success = vi.fn()
    const fail = vi.fn()
    expect(await updateLocation(success, fail)).toBe(outcome)
    // Each callback belongs to one outcome, so notStarted expects [0, 0]: neither is called.
    expect([success, fail].map(callback => callback.mock.calls.length)).toEqual([Number(outcome === 'place'), Number(outcome === 'failure')])
  })

  it('refreshes five minutes after the last fix, until the app is left', async () => {
    const location = useLocationStore()
    await location.getLocation()
    expect(location.localState).toMatchObject({ latitude: 30.25, city: '杭州市', area: '西湖区' })
    await vi.advanceTimersByTimeAsync(120_000)
    await location.getLocation()
    expect(service).toHaveBeenCalledTimes(2)
    // The second fix came at 120 seconds and starts the five minutes again, so the refresh is due
    // at 420. A timer left from the first fix would fire at 300 and show up here as a third call.
    await vi.advanceTimersByTimeAsync(299_999)
    expect(service).toHaveBeenCalledTimes(2)
    await vi.advanceTimersByTimeAsync(1)
    expect(service).toHaveBeenCalledTimes(3)
    location.clearLocalTimer()
    await vi.advanceTimersByTimeAsync(600_000)
    expect(service).toHaveBeenCalledTimes(3)
  })
})
