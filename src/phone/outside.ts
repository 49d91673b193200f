import { device } from './device'
import { phone, simulated } from './simulate'

/** Another app: iOS knows it by its scheme (weixin://), Android by its package. */
export interface OtherApp { scheme?: string, package?: string }

/** Opens an address outside the app; any but web, phone, mail and message addresses does nothing. */
export function openUrl(url: string) {
  if (!/^(?:https?|tel|mailto|sms):/i.test(url)) {
    console.warn(`Not opened: ${url}`)
    return
  }
  if (!simulated) {
    void import('@capacitor/app-launcher').then(({ AppLauncher }) => AppLauncher.openUrl({ url }))
    return
  }
  phone.opened.push(url)
  if (!phone.quiet)
    window.open(url, '_blank', 'noopener')
}

/** A scheme may go on with what the app is to show; `tel:` with a number to call. False when the app is not there. */
export async function openApp(app: OtherApp): Promise<boolean> {
  const url = app.scheme ?? app.package ?? ''
  if (!simulated) {
    const { AppLauncher } = await import('@capacitor/app-launcher')
    return (await AppLauncher.openUrl({ url })).completed
  }
  phone.opened.push(url)
  return hasApp(app)
}

export async function hasApp(app: OtherApp): Promise<boolean> {
  if (!simulated) {
    const { AppLauncher } = await import('@capacitor/app-launcher')
    return (await AppLauncher.canOpenUrl({ url: (device.info().osName === 'ios' ? app.scheme : app.package) ?? '' })).value
  }
  return phone.apps.some(name => app.scheme?.startsWith(name) || name === app.package)
}

/** This app's page in the phone's settings. */
export async function openAppSettings() {
  if (simulated) {
    phone.opened.push('settings')
    return
  }
  const { AndroidSettings, IOSSettings, NativeSettings } = await import('capacitor-native-settings')
  await NativeSettings.open({ optionAndroid: AndroidSettings.ApplicationDetails, optionIOS: IOSSettings.App })
}

interface Share { provider: 'weixin', scene: string, type: number, title: string, summary: string, imageUrl: string, href?: string }

/** Hands something to another app to pass on. No provider's kit is part of this build, so only the played phone takes it. */
export async function share(content: Share): Promise<void> {
  if (!simulated)
    throw new Error('share:fail no provider')
  phone.shared.push(content)
}

/** Asks another app who its user is; the played phone answers with what `window.phone.identity` holds. */
export async function signInThrough(provider: 'weixin'): Promise<unknown> {
  if (!simulated || !phone.identity)
    throw new Error(`oauth:fail no ${provider}`)
  return phone.identity
}
