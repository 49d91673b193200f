import { openAppSettings } from './outside'
import { phone, signals } from './simulate'

export const push = {
  /** The person tapped a notification. */
  onClick: (fn: (payload: unknown) => void) => signals.on('notification', fn),
  /** Address of this phone at the push service; '' without one. */
  deviceId: () => phone.pushDeviceId,
  enabled: async () => phone.notificationsEnabled,
  /** The phone's notification settings for this app. */
  openSettings: () => openAppSettings(),
}
