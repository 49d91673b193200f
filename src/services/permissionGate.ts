import type { PermissionID } from '@/common/preferences'
import { offerSettings } from '@/common/offerSettings'
import { useSystemPermissionsStore } from '@/store/modules/systemPermissions'

/**
 * Whether an action may use what it needs; the user has been told when not.
 * Android is asked for each in turn. iOS asks by itself on first use, so there only a known refusal counts.
 */
export async function mayUse(needed: PermissionID[], tell: () => unknown = () => offerSettings()): Promise<boolean> {
  const { isIos, permissions, requestPermissions } = useSystemPermissionsStore()
  if (!isIos) {
    for (const permissionID of needed) {
      if (await requestPermissions({ permissionID }) !== 1)
        return false
    }
    return true
  }
  const refused = needed.some(id => permissions[id] === 2)
  if (refused)
    void tell()
  return !refused
}

/** A video needs only one of camera and album. */
export async function mayTakeVideo(): Promise<boolean> {
  const { isIos, permissions: { camera } } = useSystemPermissionsStore()
  return mayUse([(isIos ? camera !== 2 : camera !== 1) ? 'camera' : 'album'])
}
