import { log } from '@/common/log'
import { clipboard } from '@/phone/clipboard'
import { hasApp } from '@/phone/outside'
import { toast } from '@/phone/ui'

/** Call its answer on every event. Leading: the first call of a burst runs; otherwise the last one does, after the wait. */
export function newDebounce() {
  let pending: ReturnType<typeof setTimeout> | undefined
  return (action: () => void, wait = 100, leading = true): void => {
    if (leading && !pending)
      action()
    clearTimeout(pending)
    pending = setTimeout(() => {
      pending = undefined
      if (!leading)
        action()
    }, wait)
  }
}

/** One timer for the whole app: a call from one place cancels what another has left waiting. Take `newDebounce` for one of your own. */
export const debounce = newDebounce()

export async function copyString(text: string) {
  try {
    await clipboard.set(text)
    toast('复制成功！', { icon: 'success' })
  }
  catch {}
}

/** A new random text on every call. Not `randomUUID`, which pages served without TLS do not have. */
export function generateUUID(): string {
  return Array.from(crypto.getRandomValues(new Uint8Array(16)), byte => byte.toString(16).padStart(2, '0')).join('')
}

const payApps: Record<string, { scheme: string, package: string }> = {
  zfb: { scheme: 'alipay://', package: 'com.eg.android.AlipayGphone' },
  wx: { scheme: 'weixin://', package: 'com.tencent.mm' },
}

/** Whether Alipay (`zfb`) or WeChat (`wx`) is installed. */
export async function isHaveApp(kind: string): Promise<boolean> {
  const app = payApps[kind]
  if (!app) {
    log.info(kind ? `当前验证的type不包含：${kind}` : '验证的type不能为空')
    return false
  }
  return hasApp(app)
}
