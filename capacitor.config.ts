import type { CapacitorConfig } from '@capacitor/cli'

export default {
  appId: 'com.zolvan.app',
  appName: 'Zolvan',
  webDir: 'dist',
} satisfies CapacitorConfig
