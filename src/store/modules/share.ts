/*
 * Hands a page or a picture to WeChat through the phone's share function, after a toast; a failure
 * is swallowed.
 */
import { defineStore } from 'pinia'
import { share } from '@/phone/outside'
import { toast } from '@/phone/ui'
import { $config } from '@/settings'

export interface WeChatShare {
  /** A page address of the app. */
  wxHref?: string
  wxText?: string
  wxImageUrl?: string
  /** 0 a web page, 2 a picture alone. */
  type?: 0 | 2
  scene?: 'WXSceneSession' | 'WXSceneTimeline'
}

export const useShareStore = defineStore('share', () => ({
  SHARWX({ wxHref = '', wxText = '', wxImageUrl = '', type = 0, scene = 'WXSceneSession' }: WeChatShare) {
    toast('正在加载中，请稍等')
    // '/pages/a' becomes the base address followed by '/#/pages/a'. A picture gets no address.
    const href = type === 0 ? `${$config.baseUrl}/#${wxHref}` : undefined
    share({ provider: 'weixin', scene, type, title: '分享', summary: wxText, imageUrl: wxImageUrl, href }).catch(() => {})
  },
}))
