import type { Content } from './content'
import { personOf } from '../people/people'
import { metres, roughly } from '../places'

type Spot = Pick<Content, 'lat' | 'lng'>

/** How far a reader has to go: 800m, 1.2km. Empty while one of the two places is unknown. */
export const distanceTo = (place: Spot, reader: string) => between(place, personOf(reader)?.position)

/** How far away somebody else is, measured from about where they are. */
export function distanceOf(user_id: string, place: Spot) {
  const { lat, lng } = personOf(user_id)?.position ?? {}
  return between(place, { lat: lat && roughly(lat), lng: lng && roughly(lng) })
}

function between({ lat, lng }: Spot, from?: { lat?: string | number, lng?: string | number }): string {
  if (!lat || !lng || !from?.lat || !from.lng)
    return ''
  const way = metres({ latitude: Number(lat), longitude: Number(lng) }, Number(from.lng), Number(from.lat))
  return way < 1000 ? `${Math.round(way / 10) * 10}m` : `${(way / 1000).toFixed(1)}km`
}
