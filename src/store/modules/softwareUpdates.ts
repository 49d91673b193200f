import type { VersionOffer } from '@contract'
import { defineStore } from 'pinia'
import { $http } from '@/common/api/api'
import { frontOption } from '@/common/storage'
import { app } from '@/phone/app'
import { device } from '@/phone/device'
import { openUrl } from '@/phone/outside'
import { dialog } from '@/phone/ui'
import { $config } from '@/settings'
import { useRootStore } from '@/store/store'

interface Options { type?: 'appInit', success?: () => void, noUpdate?: () => void, error?: (reason: unknown) => void }

const snooze = 300_000

export const useSoftwareUpdatesStore = defineStore('softwareUpdates', () => {
  /** Asks whether a newer version is out. At launch the user is asked again even after a recent "no". */
  async function checkUpdate({ type, success, noUpdate, error }: Options = {}): Promise<void> {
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
    // Packages that install themselves (status 2) are not offered before the app can verify them.
    if (status === 1 || status === 3)
      await offerStore(offer, status === 3, success)
    else
      noUpdate?.()
  }

  async function offerStore({ note, url }: VersionOffer, forced: boolean, declined?: () => void) {
    const accepted = await dialog({ title: '更新提示', content: `${note}\n当前版本：${device.info().appVersion}`, confirmText: '升级' })
    if (accepted)
      return openUrl(url)
    // The back key puts the question off without an answer.
    if (accepted === false)
      useRootStore().SET_FRONT_OPTION({ type: 'update_front_key', keyCode: 'cancel_update_software_time', value: Date.now() })
    if (forced)
      app.quit()
    else
      declined?.()
  }

  return { checkUpdate }
})
