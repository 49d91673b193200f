/*
 * Turns merchants with a `passed` entry into the club cards of a list, filtered by words, city and
 * kind of circle and sorted by distance. A club's kind comes from the circle its `room_id` names,
 * and its price from what its owner has published.
 */
import type { Choice, Partner } from '../../../contract'
import { circleOf, kindName } from '../circles/circles'
import { contents } from '../content/contents'
import { priceOf } from '../content/price'
import { metres } from '../places'
import { merchants } from '../providers/applications'

interface Wanted { keyword?: string, city?: string, quick_filtering?: string, lat?: string, lng?: string }

/**
 * The empty array makes flatMap drop merchants that have nothing passed.
 */
const listed = () => merchants.flatMap(({ user_id, passed }) => passed ? { user_id, ...passed } : [])
const kindOf = (room_id = '') => circleOf(room_id)?.kind ?? ''

/** Clubs, the nearest first. */
export function clubsFor({ keyword = '', city = '', quick_filtering = '', lat, lng }: Wanted): Partner[] {
  // Kilometres, or undefined unless both sides have coordinates. `metres` takes longitude before
  // latitude. If the reader's position is missing, all clubs compare as equal and keep their
  // order.
  const way = (club: { lat?: string, lng?: string }) => lat && lng && club.lat && club.lng ? metres({ latitude: Number(club.lat), longitude: Number(club.lng) }, Number(lng), Number(lat)) / 1000 : undefined
  return listed()
    .filter(club => [club.name, club.introduction].some(text => text?.includes(keyword))
      && (!city || city === '不限' || club.city === city)
      && (['', 'suggest_2'].includes(quick_filtering) || kindOf(club.room_id) === quick_filtering))
    .sort((one, other) => (way(one) ?? 0) - (way(other) ?? 0))
    .map((club) => {
      // Prices are in hundredths: the cheapest of 2800 and 5000 shows as '28'. Free things are
      // left out, or one of them would make the club look free.
      const prices = contents.filter(({ user_id }) => user_id === club.user_id).map(priceOf).filter(price => price > 0)
      return {
        user_id: club.user_id,
        name: club.name ?? '',
        picture: club.picture ?? '',
        sex: '0',
        type_list: [...new Set([kindName(kindOf(club.room_id)), ...circleOf(club.room_id ?? '')?.tags ?? []])].filter(Boolean).slice(0, 3).map((type, index) => ({ type_id: String(index), type })),
        introduction: club.introduction,
        distance: way(club)?.toFixed(1),
        money: prices.length ? String(Math.min(...prices) / 100) : '0',
      }
    })
}

/** Of their circles, in the order of all kinds. */
export const clubKinds = (): Choice[] => [...new Set(listed().map(({ room_id }) => kindOf(room_id)))].filter(Boolean).sort((one, other) => Number(one) - Number(other)).map(id => ({ id, type: kindName(id) }))
