import type { NetworkType } from './simulate'
import { phone, signals, simulated } from './simulate'

// Not every web view can tell how the phone is connected.
const connection = (navigator as { connection?: EventTarget & { type?: string } }).connection

export function networkType(): NetworkType {
  if (simulated)
    return phone.networkType
  if (!navigator.onLine)
    return 'none'
  const type = connection?.type
  return type === 'wifi' || type === 'cellular' || type === 'none' ? type : 'unknown'
}

export const network = {
  type: async () => networkType(),

  /** Calls back on every change; the answer stops it. */
  onChange(fn: (status: { isConnected: boolean }) => void): () => void {
    const report = () => fn({ isConnected: networkType() !== 'none' })
    if (simulated) {
      signals.on('network', report)
      return () => signals.off('network', report)
    }
    const sources: [EventTarget | undefined, string][] = [[window, 'online'], [window, 'offline'], [connection, 'change']]
    for (const [source, name] of sources)
      source?.addEventListener(name, report)
    return () => {
      for (const [source, name] of sources)
        source?.removeEventListener(name, report)
    }
  },
}
