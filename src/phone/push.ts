import { phone, signals } from './simulate'

export const push = {
  /** The person tapped a notification. */
  onClick: (fn: (payload: unknown) => void) => signals.on('notification', fn),
  /** Address of this phone at the push service; '' without one. */
  deviceId: () => phone.pushDeviceId,
}
