import { pageUrl } from '@/phone/address'
import { clipboard } from '@/phone/clipboard'
import { pages } from '@/phone/pages'
import { $config } from '@/settings'

/** The share token stands between quotes or full-width brackets, as Base64. */
const shared = /SHARE：['（]([^'）]*)['）]/i

function decode(base64: string): string | undefined {
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(Uint8Array.from(atob(base64), char => char.charCodeAt(0)))
  }
  catch {
    return undefined
  }
}

export function useShareLink() {
  /** Opens what a friend's copied message shares, once: the clipboard is emptied. */
  async function parserShareUlr(text: string): Promise<void> {
    if (!text.includes($config.about.appName) || !text.includes('查看该分享'))
      return
    const token = text.includes('分享来源：招募分享') && decode(shared.exec(text)?.[1] ?? '')
    if (token)
      void pages.redirect(pageUrl('/pages/subPack/index/details', { type: 'share', token }))
    await clipboard.set('')
  }

  return { parserShareUlr }
}
