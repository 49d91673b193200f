import { Capacitor } from '@capacitor/core'
import { reactive, watch } from 'vue'
import { createEvents } from './events'

export type Permission = 'location' | 'camera' | 'album' | 'microphone'
export type PermissionState = 'undetermined' | 'granted' | 'refused'
export type NetworkType = 'none' | 'wifi' | 'cellular' | 'unknown'
export type PaymentProvider = 'alipay' | 'weixin' | 'apple'
export type PaymentAnswer = 'paid' | 'cancelled' | 'failed'

/** A purchase as Apple's queue holds it; the fields have the names that its kits give them. */
export interface Transaction {
  id: string
  productid: string
  username: string
  /** 0 purchasing, 1 purchased, 2 failed, 3 restored, 4 deferred. */
  transactionState: '0' | '1' | '2' | '3' | '4'
  transactionReceipt: string
}

/** In a browser the phone is played: what a person or the system does comes from `window.phone`. */
export const simulated = !Capacitor.isNativePlatform()

/** What the system tells; all but `network` come from the played one. */
export const signals = createEvents<{ network: [], background: [], foreground: [], backKey: [], notification: [payload: unknown] }>()

/** The played phone. The other modules read it, tests and the console write it. */
export const phone = reactive({
  permissions: { location: 'undetermined', camera: 'undetermined', album: 'undetermined', microphone: 'undetermined' } as Record<Permission, PermissionState>,
  /** What the person answers when asked; 'ask' puts the question to whoever sits there. */
  answers: { location: 'granted', camera: 'granted', album: 'granted', microphone: 'granted' } as Record<Permission, 'granted' | 'refused' | 'ask'>,
  location: { enabled: true, latitude: 30.2468, longitude: 120.1498 },
  networkType: 'wifi' as NetworkType,
  /** The height of a keyboard that comes onto the screen with every field; 0 for a computer, which has keys of its own. */
  keyboard: 0,
  clipboard: '',
  /** Addresses and apps that were asked for, the oldest first. */
  opened: [] as string[],
  /** Other apps on the phone, by scheme or package. */
  apps: ['alipay://', 'com.eg.android.AlipayGphone', 'weixin://', 'com.tencent.mm', 'tel:'],
  /** Notes what would open without opening it. */
  quiet: false,
  pushDeviceId: '',
  notificationsEnabled: true,
  /** What the app itself notified the person of, the oldest first. */
  notifications: [] as string[],
  /** The number on the app's icon. */
  badge: 0,
  /** Pictures that the app has saved. */
  album: [] as string[],
  /** Packages that were installed over the app's own files, the oldest first. */
  installed: [] as string[],
  /** What the app handed to other apps to share. */
  shared: [] as unknown[],
  /** Who the person is in another app that signs people in. */
  identity: undefined as unknown,
  payment: {
    /** What a payment app answers: 'ask' puts the question to whoever sits there, 'silent' never answers. */
    answer: 'ask' as PaymentAnswer | 'ask' | 'silent',
    /** What the app wanted to have paid, the oldest first. */
    orders: [] as { provider: PaymentProvider, order: string }[],
    /** Products that Apple does not know. */
    unsold: [] as string[],
    /** Purchases that the app has not finished. */
    transactions: [] as Transaction[],
  },

  network(type: NetworkType) {
    phone.networkType = type
    signals.emit('network')
  },
  background: () => signals.emit('background'),
  foreground: () => signals.emit('foreground'),
  backKey: () => signals.emit('backKey'),
  /** The person taps a notification. */
  notification: (payload: unknown) => signals.emit('notification', payload),
})

declare global {
  interface Window { phone: typeof phone }
}

// A reload of the page is not a new phone: what a person has allowed and bought stays for the tab.
const KEPT = 'phone.simulation'
const kept = () => ({ permissions: phone.permissions, answers: phone.answers, location: phone.location, payment: phone.payment })

if (simulated) {
  try {
    Object.assign(phone, JSON.parse(sessionStorage.getItem(KEPT) ?? '{}'))
    watch(kept, state => sessionStorage.setItem(KEPT, JSON.stringify(state)), { deep: true, flush: 'sync' })
  }
  catch {}
  window.phone = phone
}
