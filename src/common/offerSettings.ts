import { openAppSettings } from '@/phone/outside'
import { dialog } from '@/phone/ui'

/** Tells that a permission is missing and leads to the phone's settings. */
export async function offerSettings(permission = '该'): Promise<void> {
  if (await dialog({ title: '提示', content: `您当前未授权${permission}权限，请前往设置打开` }))
    await openAppSettings()
}
