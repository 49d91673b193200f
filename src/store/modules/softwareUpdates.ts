import type { VersionOffer } from '@contract'
import { defineStore } from 'pinia'
import { $http } from '@/common/api/api'
import { mayLeaveAll } from '@/common/askToDiscard'
import { log } from '@/common/log'
import { frontOption } from '@/common/storage'
import { app } from '@/phone/app'
import { appPackage } from '@/phone/appPackage'
import { device } from '@/phone/device'
import { openUrl } from '@/phone/outside'
import { dialog, loading, toast } from '@/phone/ui'
import { $config } from '@/settings'
import { useRootStore } from '@/store/store'

interface Options { type?: 'appInit', success?: () => void, noUpdate?: () => void, error?: (reason: unknown) => void }

const snooze = 300_000

export const useSoftwareUpdatesStore = defineStore('softwareUpdates', () => {
  /** An update is being offered or fetched: the server may tell of it once more. */
  let isOffered = false

  /** Asks whether a newer version is out. At launch the user is asked again even after a recent "no". */
  async function checkUpdate({ type, success, noUpdate, error }: Options = {}): Promise<void> {
    if (type === 'appInit')
      appPackage.confirm().catch(() => {})
    const since = Date.now() - ((frontOption.get() || {}).cancel_update_software_time ?? Number.NaN)
    if (type !== 'appInit' && since >= 0 && since < snooze)
      return
    const { appId: appid, appVersion: version, appVersionCode: versionCode, osName: platform } = device.info()
    let offer
    try {
      offer = (await $http.get('/chat/version-control', { appid, version, versionCode, platform, coo: $config.versionCheckCode })).data
    }
    catch (reason) {
      return error?.(reason)
    }
    const status = Number(offer?.status)
    if (![1, 2, 3].includes(status))
      return noUpdate?.()
    if (isOffered)
      return
    isOffered = true
    await offerUpdate(offer, status, success).finally(() => isOffered = false)
  }

  async function offerUpdate(offer: VersionOffer, status: number, declined?: () => void) {
    const accepted = await dialog({ title: '更新提示', content: `${offer.note}\n当前版本：${device.info().appVersion}`, confirmText: '升级' })
    if (accepted && status === 2) {
      toast('应用后台下载中，下载完毕将会自动安装。')
      return downloadWgt(offer)
    }
    if (accepted)
      return openUrl(offer.url)
    // The back key puts the question off without an answer.
    if (accepted === false)
      useRootStore().SET_FRONT_OPTION({ type: 'update_front_key', keyCode: 'cancel_update_software_time', value: Date.now() })
    if (status === 3)
      app.quit()
    else
      declined?.()
  }

  /** Installs an update package that came over https and is the very one that the server named by its digest. */
  async function downloadWgt({ url, sha256 = '' }: Pick<VersionOffer, 'url' | 'sha256'>): Promise<void> {
    const tell = (content: string) => dialog({ content, showCancel: false })
    let id
    try {
      if (!/^https:\/\//i.test(url) || !/^[\da-f]{64}$/i.test(sha256))
        throw new Error('No secure address, or no digest')
      id = await appPackage.fetch({ url, version: sha256.slice(0, 12), sha256: sha256.toLowerCase() })
    }
    catch (reason) {
      log.warn('更新包未安装', reason)
      await tell('更新包下载失败或未通过安全校验，已丢弃')
      return
    }
    loading.show('安装中...', { mask: true })
    try {
      await appPackage.install(id)
    }
    catch (reason) {
      loading.hide()
      const { code = '', message = '' } = reason as { code?: string, message?: string }
      await tell(`安装wgt文件失败[${code}]：${message}`)
      return
    }
    loading.hide()
    await tell('应用资源更新完成！')
    // It comes with the next start in any case.
    if (await mayLeaveAll())
      await appPackage.restart()
  }

  return { checkUpdate, downloadWgt }
})
