import type { Position } from '@/phone/location'
import type { LoadView } from '@/phone/overlay'
import { device } from '@/phone/device'
import { hasApp, openApp } from '@/phone/outside'
import { showOverlay } from '@/phone/overlay'
import { loading, toast } from '@/phone/ui'
import { $config } from '@/settings'
import { takePlace, takePosition } from '@/store/position'

const navigationApp = 'com.autonavi.minimap'

type Degrees = number | string

export interface ChosenPlace { name: string, address: string, latitude: Degrees, longitude: Degrees }

interface Place { latitude: Degrees, longitude: Degrees, name?: string, address?: string }

let screens: { place: LoadView<Place>, picker: LoadView<Partial<Pick<Place, 'latitude' | 'longitude'>>> }

/** The map's two screens lie on a higher floor. */
export function setUpMap(given: typeof screens) {
  screens = given
}

/** A place on the phone's map, over the whole screen. */
export function showPlace(place: Place): Promise<void> {
  return showOverlay(screens.place, place)
}

/** Lets the user pick a place; nothing when they go back. Without a centre the map starts where the phone is. */
export function choosePlace(centre: { latitude?: Degrees, longitude?: Degrees } = {}): Promise<ChosenPlace | undefined> {
  return showOverlay(screens.picker, centre)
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
  getLocation: takePlace,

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
