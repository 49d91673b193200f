import type { Address } from '@contract'
import type { LocalState } from '@/common/preferences'
import { customModal } from '@/common/customModal'
import { parserAddress } from '@/common/tool/place'
import { openAppSettings } from '@/phone/outside'
import { loading, toast } from '@/phone/ui'
import { choosePlace } from '@/services/map'
import { mayUse } from '@/services/permissionGate'
import { useLocationStore } from '@/store/modules/location'
import { useSystemPermissionsStore } from '@/store/modules/systemPermissions'
import { useRootStore } from '@/store/store'

/** How a request for the user's place ended; with 'notStarted' neither callback was called. */
export type PlaceOutcome = 'place' | 'failure' | 'notStarted'

/** The place that forms and maps begin with: none before the user's first position, for the store then holds some city's centre. */
export function firstPlace() {
  const { province = '', city = '', area = '', address = '', latitude = '', longitude = '' } = useRootStore().frontOption.location ?? {}
  return { province, city, area, address, lat: String(latitude), lng: String(longitude) }
}

/** Lets the user pick a place on the map, around `lat` and `lng` or else around where they are. */
export async function openLocation({ lat, lng, needDefaultLocation = true, success }: {
  lat?: string | number
  lng?: string | number
  needDefaultLocation?: boolean
  success?: (place: LocalState) => void
} = {}): Promise<void> {
  if (!await mayUse(['location']))
    return
  const first = firstPlace()
  const chosen = await choosePlace(needDefaultLocation ? { latitude: lat || first.lat, longitude: lng || first.lng } : {})
  if (!chosen)
    return
  void useSystemPermissionsStore().getAppAuthorize()
  // Whoever goes on meanwhile would choose anew what is only on its way.
  loading.show('', { mask: true })
  const place = await parserAddress(chosen.longitude, chosen.latitude).catch(() => undefined)
  loading.hide()
  if (!place)
    return toast('获取位置信息失败，请稍后再试！')
  success?.({ ...place, name: chosen.name })
}

/** The same question for a form; nothing when the user went back. */
export async function pickAddress(around: { lat?: string, lng?: string } = {}): Promise<Address | undefined> {
  let picked: Address | undefined
  await openLocation({
    ...around,
    success: ({ province = '', city = '', district: area = '', address, name = '', latitude, longitude }) =>
      picked = { province, city, area, address: address || name, lat: String(latitude), lng: String(longitude) },
  })
  return picked
}

/** Takes a fresh position. Resolves in every case, so that a caller's loading mark can end. */
export async function updateLocation(success?: (place: LocalState) => void, fail?: (error: unknown) => void): Promise<PlaceOutcome> {
  if (useRootStore().systemSet.locationEnabled === false) {
    await openAppSettings()
    return 'notStarted'
  }
  const tell = () => customModal.showModal({ content: '您当前未授权该权限，请前往设置打开' }).then(openAppSettings, () => {})
  if (!await mayUse(['location'], tell))
    return 'notStarted'
  let outcome: PlaceOutcome = 'failure'
  await useLocationStore().getLocation({
    success(place) {
      outcome = 'place'
      void useSystemPermissionsStore().getAppAuthorize()
      success?.(place)
    },
    fail,
  })
  return outcome
}
