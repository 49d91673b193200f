import { device } from './device'
import { phone, signals, simulated } from './simulate'

const plugin = () => import('@capacitor/local-notifications')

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
    // Who has switched notifications off gets none.
    await (await plugin()).LocalNotifications.schedule({ notifications: [{ id, title: '', body: text, channelId }] }).catch(() => {})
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
    if (!simulated)
      await import('@capawesome/capacitor-badge').then(({ Badge }) => Badge.set({ count })).catch(() => {})
  },
}
