import type { NetworkType } from './simulate'
import { phone, signals, simulated } from './simulate'

// Not every web view can tell how the phone is connected.
const connection = (navigator as { connection?: EventTarget & { type?: string } }).connection

export function networkType(): NetworkType {
  if (!navigator.onLine)
    return 'none'
  if (simulated)
    return phone.networkType
  const type = connection?.type
  return type === 'wifi' || type === 'cellular' || type === 'none' ? type : 'unknown'
}

let known = networkType()

/** Several sources report the same change. */
function check() {
  const type = networkType()
  if (type !== known)
    signals.emit('network')
  known = type
}
addEventListener('online', check)
addEventListener('offline', check)
connection?.addEventListener?.('change', check)

export const network = {
  type: async () => networkType(),

  /** Calls back on every change; the answer stops it. */
  onChange(fn: (status: { isConnected: boolean }) => void): () => void {
    const report = () => fn({ isConnected: networkType() !== 'none' })
    signals.on('network', report)
    return () => signals.off('network', report)
  },
}
