import { device } from './device'
import { phone, signals, simulated } from './simulate'

const plugin = () => import('@capacitor/local-notifications')

/** iPhones ask once for everything that notifies, and the badge's plugin would ask for the badge alone. */
async function isAllowed(ask = true): Promise<boolean> {
  if (device.info().osName !== 'ios')
    return true
  const { LocalNotifications } = await plugin()
  return (await (ask ? LocalNotifications.requestPermissions() : LocalNotifications.checkPermissions())).display === 'granted'
}

let channelId: string | undefined

export const push = {
  /** The person tapped a notification. */
  onClick: (fn: (payload: unknown) => void) => signals.on('notification', fn),
  /** Address of this phone at the push service; '' without one. */
  deviceId: () => phone.pushDeviceId,

  async enabled(): Promise<boolean> {
    return simulated ? phone.notificationsEnabled : (await (await plugin()).LocalNotifications.checkPermissions()).display === 'granted'
  },

  /** The phone's notification settings for this app. */
  async openSettings() {
    if (simulated)
      return void phone.opened.push('settings')
    const { AndroidSettings, IOSSettings, NativeSettings } = await import('capacitor-native-settings')
    await NativeSettings.open({ optionAndroid: AndroidSettings.AppNotification, optionIOS: IOSSettings.AppNotification })
  },

  /** The name under which Android lists the app's notifications. */
  async setChannel(channel: { id: string, name: string, description: string }) {
    if (simulated || device.info().osName !== 'android')
      return
    channelId = channel.id
    await (await plugin()).LocalNotifications.createChannel({ ...channel, importance: 3 })
  },

  /** A notification by the app itself. */
  async notify(text: string) {
    if (simulated)
      return void phone.notifications.push(text)
    const id = Date.now() % 2 ** 31
    try {
      if (await isAllowed())
        await (await plugin()).LocalNotifications.schedule({ notifications: [{ id, title: '', body: text, channelId }] })
    }
    catch {
      // Who has switched notifications off gets none.
    }
  },

  /** Takes away what the app has notified of and nobody has tapped. */
  async clear() {
    if (simulated)
      return void (phone.notifications = [])
    await plugin().then(({ LocalNotifications }) => LocalNotifications.removeAllDeliveredNotifications()).catch(() => {})
  },

  /** The number on the app's icon; 0 takes it away. */
  async setBadge(count: number) {
    phone.badge = count
    if (simulated)
      return
    try {
      // Nobody is asked for the sake of no number.
      if (await isAllowed(count > 0))
        await import('@capawesome/capacitor-badge').then(({ Badge }) => Badge.set({ count: phone.badge }))
    }
    catch {}
  },
}
