/*
 * Signs in through another app: WeChat answers through the callbacks, Alipay is opened on an
 * authorisation page.
 */
import { device } from '@/phone/device'
import { openApp, signInThrough } from '@/phone/outside'
import { dialog, loading } from '@/phone/ui'
import { $config } from '@/settings'

interface OutsideLogin { type: 'weixin' | 'alipay', success?: (result: unknown) => void, fail?: (error: unknown) => void }

export function useOutsideLogin() {
  /** Asks another app on the phone who its user is. */
  async function tripartiteLogin({ type, success, fail }: OutsideLogin): Promise<void> {
    if (type === 'weixin') {
      loading.show()
      // `hide` comes after both handlers, so it runs after success and failure alike; without a
      // `fail` the rejection goes on to the caller.
      await signInThrough('weixin').then(success, fail).finally(loading.hide)
    }
    else if (type === 'alipay') {
      const page = `${$config.alipayAuthUrl}?app_id=${$config.alipayAppId}&scope=auth_userinfo&redirect_uri=`
      const scheme = device.info().osName === 'ios' ? 'alipay' : 'alipays'
      // The page is encoded whole, or its `&` would end the outer `url` parameter: `&scope=`
      // becomes `%26scope%3D`.
      const opened = await openApp({ scheme: `${scheme}://platformapi/startapp?appId=20000067&url=${encodeURIComponent(page)}`, package: 'com.eg.android.AlipayGphone' })
      if (!opened)
        await dialog({ content: '本机未检测到对应客户端，是否打开浏览器访问页面？' })
    }
  }

  return { tripartiteLogin }
}
