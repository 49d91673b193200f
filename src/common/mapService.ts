import type { Position } from '@/phone/location'
import { request } from '@/phone/http'
import { $config } from '@/settings'

/** A place with a name, as the map service knows it. */
export interface MapPlace {
  id: string
  name: string
  address: string
  longitude: string
  latitude: string
}

interface Poi { id: string, name: string, pname?: unknown, cityname?: unknown, adname?: unknown, address?: unknown, location: string }

interface Regeocode {
  addressComponent?: Record<string, unknown>
  formatted_address?: unknown
  pois?: Poi[]
}

/** What is known of a position, if anything. */
export async function regeocode(longitude: number | string, latitude: number | string): Promise<Regeocode | undefined> {
  const answer = await ask<{ regeocode?: Regeocode }>('/v3/geocode/regeo', {
    output: 'JSON',
    location: `${longitude},${latitude}`,
    key: $config.mapServiceKey,
    radius: '1000',
    extensions: 'all',
  })
  return answer?.regeocode
}

/** The position itself, without an id, and the named places around it. */
export async function placesAround({ latitude, longitude }: Position): Promise<MapPlace[]> {
  const found = await regeocode(longitude, latitude)
  const address = isText(found?.formatted_address) ? found.formatted_address : ''
  const { province, city, district } = found?.addressComponent ?? {}
  const region = [...new Set([province, city, district])].filter(isText).join('')
  const name = address.replace(region, '') || '地图上的位置'
  return [{ id: '', name, address, longitude: String(longitude), latitude: String(latitude) }, ...toPlaces(found?.pois)]
}

/** Places by their name, the best match first. */
export async function searchPlaces(keywords: string): Promise<MapPlace[]> {
  const answer = await ask<{ pois?: Poi[] }>('/v5/place/text', { key: $config.mapServiceKey, keywords })
  return toPlaces(answer?.pois)
}

function toPlaces(pois: Poi[] = []): MapPlace[] {
  return pois.map(({ id, name, cityname, adname, address, location }) => {
    const [longitude = '', latitude = ''] = location.split(',')
    return { id, name, address: [cityname, adname, address].filter(isText).join(''), longitude, latitude }
  })
}

/** The service writes an empty list where it has no text, such as the city of a municipality. */
export const isText = (value: unknown): value is string => typeof value === 'string'

/** Rejects when the service can't be reached; what is no answer counts as none. */
async function ask<T>(path: string, query: Record<string, string>): Promise<T | undefined> {
  const { text } = await request({ url: `${$config.mapServiceUrl}${path}?${new URLSearchParams(query)}`, method: 'GET', headers: { Accept: 'application/text' } })
  try {
    return JSON.parse(text) ?? undefined
  }
  catch {
    return undefined
  }
}
