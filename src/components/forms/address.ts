import type { Address } from '@contract'
import { selectLocation } from '@/services/pickers'
import { pickAddress } from '@/services/places'
import { useSystemPermissionsStore } from '@/store/modules/systemPermissions'

/** A place on the map or, from people whose phone does not say where it is, a city. Nothing when they go back. */
export async function chooseAddress({ lat, lng }: { lat: string, lng: string }): Promise<Address | undefined> {
  if (useSystemPermissionsStore().permissions.location === 1)
    return pickAddress({ lat, lng })
  let chosen: Address | undefined
  await selectLocation({
    isNeedAuthority: false,
    success: ({ name, latitude = '', longitude = '' }) => chosen = { province: '', city: '', area: '', address: name, lat: latitude, lng: longitude },
  })
  return chosen
}
