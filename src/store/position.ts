import type { Place } from '@/common/tool/place'
import type { Position } from '@/phone/location'
import { parserAddress } from '@/common/tool/place'
import { getPosition } from '@/phone/location'
import { useSystemPermissionsStore } from '@/store/modules/systemPermissions'

/** Where the phone is. Without a position the app takes the permission as refused, whatever the reason. */
export async function takePosition(): Promise<Position> {
  try {
    return await getPosition()
  }
  catch (error) {
    useSystemPermissionsStore().EDIT_INIT({ keyCode: 'location', value: 2 })
    throw error
  }
}

/** Where the user is, with the address. */
export async function takePlace(): Promise<Place> {
  const { longitude, latitude } = await takePosition()
  return parserAddress(longitude, latitude)
}
