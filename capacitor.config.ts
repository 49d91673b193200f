import type { CapacitorConfig } from '@capacitor/cli'

export default {
  appId: 'com.zolvan.app',
  appName: 'Zolvan',
  webDir: 'dist',
  plugins: {
    StatusBar: { overlaysWebView: false, backgroundColor: '#F6F7F9', style: 'LIGHT' },
  },
} satisfies CapacitorConfig
