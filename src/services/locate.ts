import type { LocalState } from '@/common/preferences'
import { updateLocation } from '@/services/places'
import { useIndexStore } from '@/store/modules/index'
import { useLocationStore } from '@/store/modules/location'
import { useSystemPermissionsStore } from '@/store/modules/systemPermissions'
import { useRootStore } from '@/store/store'

/** Where the user is, as far as the app may know: from the centre of another city everything would be far away. */
export function whereabouts() {
  const { latitude: lat, longitude: lng } = useLocationStore().localState
  return useSystemPermissionsStore().permissions.location === 1 ? { lat, lng } : {}
}

const PEACE = 600_000

/** Whoever answers "later" to one page is not asked by the next. */
export const locationDeclined = {
  now: () => useRootStore().SET_FRONT_OPTION({ type: 'update_front_key', keyCode: 'usr_location', value: Date.now() }),
  lately: () => Date.now() - (useRootStore().frontOption.usr_location ?? 0) < PEACE,
}

/** Asks for the user's place on behalf of a prompt. All prompts see how it goes by the state in the index store. */
export async function locate(): Promise<LocalState | undefined> {
  const index = useIndexStore()
  index.SET_LOCATION_STATE(useSystemPermissionsStore().permissions.location === 2 ? '' : '1')
  let found: LocalState | undefined
  const outcome = await updateLocation(place => found = place)
  // The phone's settings may have opened instead: then the next tap asks anew.
  index.SET_LOCATION_STATE({ place: '2', failure: '3', notStarted: '0' }[outcome])
  return found
}
