import type { CapacitorConfig } from '@capacitor/cli'
import { oldest } from './package.json'

export default {
  appId: 'com.zolvan.app',
  appName: 'Zolvan',
  webDir: 'dist',
  android: { minWebViewVersion: Number(oldest.chrome) },
  server: { errorPath: 'outdated.html' },
  plugins: {
    // Packages come from our own back end only, and nobody else hears of them.
    CapacitorUpdater: { autoUpdate: false, updateUrl: '', channelUrl: '', statsUrl: '' },
    StatusBar: { overlaysWebView: false, backgroundColor: '#F6F7F9', style: 'LIGHT' },
  },
} satisfies CapacitorConfig
