import type { CapacitorConfig } from '@capacitor/cli'
import { oldest } from './package.json'

export default {
  appId: 'com.zolvan.app',
  appName: 'Zolvan',
  webDir: 'dist',
  android: { minWebViewVersion: Number(oldest.chrome) },
  // Not on iPhones: there it takes the place of every page whose loading is broken off.
  server: process.argv.includes('android') ? { errorPath: 'outdated.html' } : {},
  plugins: {
    // Packages come from our own back end only, and nobody else hears of them.
    CapacitorUpdater: { autoUpdate: false, updateUrl: '', channelUrl: '', statsUrl: '' },
    LocalNotifications: { smallIcon: 'ic_notification' },
    // The page lies under the phone's bars; only web views that can't tell how much of it they cover stay between them.
    SystemBars: { insetsHandling: 'native', initialViewportFitValueHint: 'cover', style: 'LIGHT' },
  },
} satisfies CapacitorConfig
