/*
 * Plays the system's side of Capacitor's bridge, so that the phone modules run against answers the
 * tests choose. A test fills `phone.answers`, calls a module, then compares its result and what
 * `phone.calls` recorded, in order. Both are emptied before each test, and a method without an
 * answer rejects, which is how a refusal is played. The microphone test replaces `navigator`
 * instead.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { clipboard } from './clipboard'
import { device } from './device'
import { hasApp, openApp, openUrl } from './outside'
import { capture, permissions } from './permissions'
import { push } from './push'
import { secrets } from './secrets'

// The system's side of the bridge, where the plugins look for it.
const phone = vi.hoisted(() => {
  // Answers are found by method name alone: `checkPermissions` is one answer for both Geolocation
  // and LocalNotifications.
  const phone = { calls: [] as unknown[][], answers: {} as Record<string, unknown> }
  const methods = {
    App: ['addListener'],
    AppLauncher: ['canOpenUrl', 'openUrl'],
    Clipboard: ['read', 'write'],
    Geolocation: ['checkPermissions'],
    SecureStorage: ['internalGetItem', 'internalRemoveItem', 'internalSetItem'],
    LocalNotifications: ['checkPermissions', 'createChannel', 'schedule'],
  }
  async function nativePromise(_: string, method: string, options: unknown) {
    phone.calls.push([method, options])
    return phone.answers[method] ?? Promise.reject(new Error('refused'))
  }
  // Capacitor sends a method through `nativePromise` if the plugin's header lists it with this
  // `rtype`, so a newly used method has to be added to `methods`.
  const PluginHeaders = Object.entries(methods).map(([name, names]) => ({ name, methods: names.map(name => ({ name, rtype: 'promise' })) }))
  // Has to run before the imports, because Capacitor looks at these globals as it loads;
  // `androidBridge` makes it report Android.
  Object.assign(globalThis, { androidBridge: {}, Capacitor: { PluginHeaders, nativePromise } })
  return phone
})

beforeEach(() => {
  phone.calls = []
  phone.answers = {}
})

it('copies and reads through the system', async () => {
  phone.answers = { write: {}, read: { value: 'abc' } }
  await clipboard.set('abc')
  expect([await clipboard.get(), phone.calls[0]]).toEqual(['abc', ['write', { string: 'abc' }]])
  phone.answers = {}
  expect(await clipboard.get()).toBe('')
})

it('keeps secrets in the system\'s protected storage, and nowhere else', async () => {
  // Values are stored as JSON, hence the quotes inside `data`. The sample looks like a date, yet
  // must come back as a string and not as a `Date`.
  phone.answers = { internalSetItem: {}, internalGetItem: { data: '"2024-01-01T00:00:00.000Z"' }, internalRemoveItem: { success: true } }
  await secrets.set('pwd', '2024-01-01T00:00:00.000Z')
  expect(await secrets.get('pwd')).toBe('2024-01-01T00:00:00.000Z')
  await secrets.remove('pwd')
  const name = { prefixedKey: 'capacitor-storage_pwd', sync: false }
  expect(phone.calls).toEqual([
    ['internalSetItem', { ...name, data: '"2024-01-01T00:00:00.000Z"', access: 1 }],
    ['internalGetItem', name],
    ['internalRemoveItem', name],
  ])
})

it('opens addresses, and other apps at what they are to show', async () => {
  phone.answers = { canOpenUrl: { value: true }, openUrl: { completed: true } }
  const alipay = { scheme: 'alipays://platformapi/startapp?appId=1', package: 'com.eg.android.AlipayGphone' }
  expect([await hasApp(alipay), await openApp(alipay)]).toEqual([true, true])
  openUrl('https://a.example')
  // `openUrl` gives back no promise, hence the wait. On Android `hasApp` asks by package, while
  // `openApp` goes by scheme.
  await vi.waitFor(() => expect(phone.calls).toEqual([
    ['canOpenUrl', { url: alipay.package }],
    ['openUrl', { url: alipay.scheme }],
    ['openUrl', { url: 'https://a.example' }],
  ]))
})

it('notifies in the app\'s own channel, and knows when it may not', async () => {
  phone.answers = { createChannel: {}, schedule: {}, checkPermissions: { display: 'denied' } }
  await push.setChannel({ id: 'news', name: 'Zolvan', description: '消息通知' })
  await push.notify('你好')
  expect(phone.calls[1]).toEqual(['schedule', { notifications: [expect.objectContaining({ body: '你好', channelId: 'news' })] }])
  expect(await push.enabled()).toBe(false)
})

it('asks for one thing at a time, and remembers that it may listen', async () => {
  const answers: ((stream: MediaStream) => void)[] = []
  vi.stubGlobal('navigator', { mediaDevices: { getUserMedia: () => new Promise(resolve => answers.push(resolve)) } })
  const stream = { getTracks: () => [] } as unknown as MediaStream
  const listening = permissions.ask('microphone')
  const looking = capture({ video: true })
  // The camera has to wait its turn: until the microphone's resolver is called, `answers` holds
  // one entry and not two.
  await vi.waitFor(() => expect(answers).toHaveLength(1))
  expect(await permissions.state('microphone')).toBe('undetermined')
  answers[0]!(stream)
  expect([await listening, await permissions.state('microphone')]).toEqual(['granted', 'granted'])
  await vi.waitFor(() => expect(answers).toHaveLength(2))
  answers[1]!(stream)
  expect(await looking).toBe(stream)
  vi.unstubAllGlobals()
})

it('sees the location switch', async () => {
  // With no answer the permission check rejects, which counts as location switched off; `prompt`
  // only means that nobody was asked yet, so the switch is on.
  expect(await device.settings()).toEqual({ locationEnabled: false })
  phone.answers = { checkPermissions: { location: 'prompt' } }
  expect(await device.settings()).toEqual({ locationEnabled: true })
})
