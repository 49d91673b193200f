/*
 * Runs the permission gate and the store behind it on a simulated phone, as Android and as iOS.
 * `start` sets three things together: the phone's settings, the answer the person will give, and
 * what the app has recorded. The tests then compare the gate's result, the new record and the
 * dialogs shown.
 */
import type { PermissionState } from '@/phone/simulate'
import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { systemPermissions } from '@/common/storage'
import { device } from '@/phone/device'
import { explanation, permissions } from '@/phone/permissions'
import { phone } from '@/phone/simulate'
import { ui } from '@/phone/ui'
import { useSystemPermissionsStore } from '@/store/modules/systemPermissions'
import { mayTakeVideo, mayUse } from './permissionGate'

const ids = ['location', 'camera', 'album', 'microphone'] as const
/**
 * The numbers under which the app records each state; 0 means that nobody has decided yet.
 */
const numbers = { undetermined: 0, granted: 1, refused: 2 }

/** The app on a phone whose settings say `state` and whose person answers `answer`; the app knows the settings. */
function start(osName: 'ios' | 'android', state: PermissionState, answer: 'granted' | 'refused' | 'ask' = 'granted') {
  // `device.info()` is evaluated before the new return value is set, so everything but `osName`
  // stays as it was. That also holds when a test calls `start` twice.
  vi.spyOn(device, 'info').mockReturnValue({ ...device.info(), osName })
  for (const id of ids) {
    phone.permissions[id] = state
    phone.answers[id] = answer
  }
  const number = numbers[state]
  const store = useSystemPermissionsStore()
  store.SET_INIT({ location: number, camera: number, album: number, microphone: number, promptGetLocation: 0 })
  return store
}

beforeEach(() => {
  setActivePinia(createPinia())
  // Dialogs and opened pages live outside Pinia, so a new Pinia doesn't empty them.
  ui.dialogs.length = 0
  phone.opened.length = 0
})
afterEach(() => {
  vi.restoreAllMocks()
  // Done here so that a test failing under the fake clock still gives the real one back.
  vi.useRealTimers()
})

describe('the gate before using the place', () => {
  // Columns: system, setting, the person's answer, the gate's result, the recorded number, the
  // dialog's text ('' for none). Rows that pair `granted` with the answer `refused` show that a
  // permission already given isn't asked for again.
  it.each([
    ['android', 'granted', 'refused', true, 1, ''],
    ['android', 'undetermined', 'granted', true, 1, ''],
    ['android', 'undetermined', 'refused', false, 2, '您当前未授权定位权限，请前往设置打开'],
    ['android', 'refused', 'granted', false, 2, '您当前未授权定位权限，请前往设置打开'],
    // iOS asks later, when the place is really read.
    ['ios', 'granted', 'refused', true, 1, ''],
    ['ios', 'undetermined', 'refused', true, 0, ''],
    ['ios', 'refused', 'granted', false, 2, '您当前未授权该权限，请前往设置打开'],
  ] as const)('on %s, %s, the person says %s', async (os, state, answer, allowed, recorded, told) => {
    const store = start(os, state, answer)
    expect(await mayUse(['location'])).toBe(allowed)
    expect(store.permissions.location).toBe(recorded)
    expect(ui.dialogs[0]?.content ?? '').toBe(told)
  })

  it('leads to the settings', async () => {
    start('ios', 'refused')
    await mayUse(['location'])
    // On iOS `mayUse` doesn't wait for its dialog, so it has already returned false when the
    // dialog is answered here.
    ui.dialogs[0]!.answer(true)
    await vi.waitFor(() => expect(phone.opened).toEqual(['settings']))
  })
})

it('does not ask for the album once the camera is refused', async () => {
  const store = start('android', 'undetermined')
  // The album would still be granted, so its record staying 0 proves that the loop stopped at the
  // camera.
  phone.answers.camera = 'refused'
  expect(await mayUse(['camera', 'album'])).toBe(false)
  expect(store.permissions).toMatchObject({ camera: 2, album: 0 })
})

it('takes videos on iOS from either of camera and album', async () => {
  const store = start('ios', 'refused')
  expect(await mayTakeVideo()).toBe(false)
  // With the camera at 2 the choice falls on the album. At 2 that is refused as well; at 0 it is
  // no known refusal, so the gate opens.
  store.EDIT_INIT({ keyCode: 'album', value: 0 })
  expect(await mayTakeVideo()).toBe(true)
})

describe.each(['camera', 'microphone'] as const)('%s of a call', (id) => {
  const need = (store: ReturnType<typeof start>) => id === 'camera' ? store.cameraPermissions() : store.microphonePermission()

  it.each(['ios', 'android'] as const)('follows the answer on %s', async (os) => {
    const store = start(os, 'undetermined')
    await need(store)
    expect(store.permissions[id]).toBe(1)

    // Pinia is still the same, so this resets the records of the `store` above to 0, now with a
    // refusal to come.
    start(os, 'undetermined', 'refused')
    await expect(need(store)).rejects.toBeUndefined()
    expect(store.permissions[id]).toBe(2)
    expect(ui.dialogs).toHaveLength(1)
  })

  it('is refused, not left waiting, when iOS has asked and got no answer', async () => {
    const store = start('ios', 'undetermined')
    // Only the answer is replaced; the phone's setting stays undetermined, and so the record must
    // stay 0.
    vi.spyOn(permissions, 'ask').mockResolvedValue('refused')
    await expect(need(store)).rejects.toBeUndefined()
    expect(store.permissions[id]).toBe(0)
  })

  it('is there when iOS has given it and does not say so', async () => {
    const store = start('ios', 'undetermined')
    vi.spyOn(permissions, 'ask').mockResolvedValue('granted')
    await need(store)
    expect(store.permissions[id]).toBe(1)
  })
})

it('explains a question that stays open, and only such a one', async () => {
  vi.useFakeTimers()
  // The answer `ask` leaves the question standing as a dialog until the test answers it.
  const store = start('android', 'undetermined', 'ask')
  const asked = store.requestPermissions({ permissionID: 'location' })
  await vi.advanceTimersByTimeAsync(199)
  expect(explanation.value).toBeUndefined()
  // 199 + 1 ms: the explanation appears once the question has stood for 200 ms.
  await vi.advanceTimersByTimeAsync(1)
  expect(explanation.value?.title).toBe('位置权限使用说明')
  ui.dialogs[0]!.answer(true)
  expect(await asked).toBe(1)
  expect(explanation.value).toBeUndefined()

  // Location is granted by now, so no question stands and the 200 ms pass without an explanation.
  await store.requestPermissions({ permissionID: 'location' })
  await vi.advanceTimersByTimeAsync(300)
  expect(explanation.value).toBeUndefined()
})

it('reads the settings again, on Android without the album', async () => {
  const store = start('android', 'granted')
  store.EDIT_INIT({ keyCode: 'promptGetLocation', value: 1 })
  // Both are now refused on the phone, but only location goes from 1 to 2; the album keeps its 1.
  phone.permissions.location = phone.permissions.album = 'refused'
  await store.getAppAuthorize()
  expect(systemPermissions.get()).toEqual({ location: 2, camera: 1, album: 1, microphone: 1, promptGetLocation: 1 })
})
