import type { Place } from '@/common/tool/place'
import type { Position } from '@/phone/location'
import { parserAddress } from '@/common/tool/place'
import { device } from '@/phone/device'
import { getPosition } from '@/phone/location'
import { hasApp, openApp } from '@/phone/outside'
import { showOverlay } from '@/phone/overlay'
import { loading, toast } from '@/phone/ui'
import { $config } from '@/settings'
import { useSystemPermissionsStore } from '@/store/modules/systemPermissions'

const navigationApp = 'com.autonavi.minimap'

type Degrees = number | string

export interface ChosenPlace { name: string, address: string, latitude: Degrees, longitude: Degrees }

/** A place on the phone's map, over the whole screen. */
export function showPlace(place: { latitude: Degrees, longitude: Degrees, name?: string, address?: string }): Promise<void> {
  return showOverlay(() => import('@/components/map/PlaceView.vue'), place)
}

/** Lets the user pick a place; nothing when they go back. Without a centre the map starts where the phone is. */
export function choosePlace(centre: { latitude?: Degrees, longitude?: Degrees } = {}): Promise<ChosenPlace | undefined> {
  return showOverlay(() => import('@/components/map/PlacePicker.vue'), centre)
}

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

/** Every value is encoded: people name places, and a name must not change where the route leads. */
export function routeAddress(from: Position, { dlat, dlon, dname }: { dlat: Degrees, dlon: Degrees, dname: string }): string {
  const values = {
    sourceApplication: $config.navigationSourceName,
    sid: 'A',
    slat: from.latitude,
    slon: from.longitude,
    sname: '当前位置',
    did: 'B',
    dlat,
    dlon,
    dname,
    dev: 0,
    t: 0,
  }
  return `amapuri://route/plan?${Object.entries(values).map(([key, value]) => `${key}=${encodeURIComponent(value)}`).join('&')}`
}

export const $map = {
  /** Where the user is, with the address. */
  async getLocation(): Promise<Place> {
    const { longitude, latitude } = await takePosition()
    return parserAddress(longitude, latitude)
  },

  /** The way to a place: Android hands it to the navigation app, iOS shows the place on the map. */
  async openNavigation({ dlat, dlon, dname }: { dlat: Degrees, dlon: Degrees, dname: string }): Promise<void> {
    if (device.info().osName === 'ios')
      return showPlace({ latitude: dlat, longitude: dlon, name: dname })
    loading.show('操作中...', { mask: true })
    try {
      if (await hasApp({ package: navigationApp }))
        await openApp({ scheme: routeAddress(await takePosition(), { dlat, dlon, dname }) })
      else
        toast(`未安装${navigationApp}`, { mask: true })
    }
    catch {
      toast('操作失败，请稍后再试！')
    }
    finally {
      loading.hide()
    }
  },
}
