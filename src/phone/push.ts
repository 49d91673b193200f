import { openAppSettings } from './outside'
import { phone, signals, simulated } from './simulate'

export const push = {
  /** The person tapped a notification. */
  onClick: (fn: (payload: unknown) => void) => signals.on('notification', fn),
  /** Address of this phone at the push service; '' without one. */
  deviceId: () => phone.pushDeviceId,
  enabled: async () => phone.notificationsEnabled,
  /** The phone's notification settings for this app. */
  openSettings: () => openAppSettings(),

  /** A notification by the app itself. */
  async notify(text: string) {
    if (simulated)
      return void phone.notifications.push(text)
    const { LocalNotifications } = await import('@capacitor/local-notifications')
    const id = Date.now() % 2 ** 31
    // Who has switched notifications off gets none.
    await LocalNotifications.schedule({ notifications: [{ id, title: '', body: text }] }).catch(() => {})
  },

  /** The number on the app's icon; 0 takes it away. */
  async setBadge(count: number) {
    phone.badge = count
    if (!simulated)
      await import('@capawesome/capacitor-badge').then(({ Badge }) => Badge.set({ count })).catch(() => {})
  },
}
