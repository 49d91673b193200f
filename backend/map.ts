/*
 * Answers address lookups and place searches from the `places` of this world. A lookup sorts them
 * by distance and describes the nearest; a search ranks them by where the words occur; both give
 * places out through `poi`.
 */
import type { Place } from './world/places'
import { metres, places } from './world/places'

/** The two requests of the map service that the app sends; `undefined` for any other. */
export function mapService(url: URL): object | undefined {
  const path = url.pathname.replace(/^\/map/, '')
  if (path === '/v3/geocode/regeo') {
    // No location becomes [0], since `Number('')` is 0; the latitude is then NaN by default, and
    // the request is refused.
    const [longitude = Number.NaN, latitude = Number.NaN] = (url.searchParams.get('location') ?? '').split(',').map(Number)
    return Number.isFinite(longitude) && Number.isFinite(latitude)
      ? { status: '1', info: 'OK', regeocode: addressAt(longitude, latitude) }
      : { status: '0', info: 'INVALID_PARAMS' }
  }
  if (path === '/v5/place/text')
    return { status: '1', info: 'OK', pois: find(url.searchParams.get('keywords') ?? '').slice(0, 10).map(place => poi(place)) }
}

/** The address of the nearest place that this small world knows. */
function addressAt(longitude: number, latitude: number) {
  const near = places
    .map(place => ({ place, distance: metres(place, longitude, latitude) }))
    .sort((a, b) => a.distance - b.distance)
  const { province, city, district, township, street, name } = near[0]!.place
  // Where city and province have one name it is said once, and a place that is the city itself
  // gives its street.
  return {
    formatted_address: `${city === province ? '' : province}${city}${district}${township}${name === city ? street : name}`,
    addressComponent: { country: '中国', province, city, district, township },
    pois: near.filter(({ place, distance }) => distance < 20_000 && place.name !== place.city).slice(0, 12).map(({ place, distance }) => poi(place, distance)),
  }
}

function find(keywords: string): Place[] {
  const words = keywords.trim()
  // 2 for the name, 1 for the address; 0 drops the place. Equal marks keep the order of `places`.
  const match = ({ name, city, district, street }: Place) => name.includes(words) ? 2 : `${city}${district}${street}`.includes(words) ? 1 : 0
  // Every text includes '', so blank words would find everything.
  return words ? places.filter(match).sort((a, b) => match(b) - match(a)) : []
}

function poi({ id, name, province, city, district, street, longitude, latitude }: Place, distance?: number) {
  return {
    id,
    name,
    pname: province,
    cityname: city,
    adname: district,
    address: street,
    location: `${longitude.toFixed(6)},${latitude.toFixed(6)}`,
    ...distance === undefined ? {} : { distance: distance.toFixed(0) },
  }
}
