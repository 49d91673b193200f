import type { Content } from './content'
import { personOf } from '../people/people'
import { metres } from '../places'

/** How far a reader has to go: 800m, 1.2km. Empty while one of the two places is unknown. */
export function distanceTo({ lat, lng }: Pick<Content, 'lat' | 'lng'>, reader: string): string {
  const from = personOf(reader)?.position
  if (!lat || !lng || !from?.lat || !from.lng)
    return ''
  const way = metres({ latitude: Number(lat), longitude: Number(lng) }, Number(from.lng), Number(from.lat))
  return way < 1000 ? `${Math.round(way / 10) * 10}m` : `${(way / 1000).toFixed(1)}km`
}
