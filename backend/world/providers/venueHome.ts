/*
 * Puts together the page of one venue from its application, its reviews, its equipment and the
 * reservations of that equipment. `venueHome` first gets the venue through `venueFor`, which
 * refuses when there is nothing that this reader may see. The reader also decides the follow mark
 * and is passed on to each listed review; without a reader the venue counts as not followed.
 */
import type { VenueHome } from '../../../contract'
import { refuse } from '../../handler'
import { isFollowed } from '../feed/records'
import { listedReview, reviewsOfVenue, sifted } from '../opinions/reviewRecords'
import { equipment } from '../reservations/equipment'
import { reservations } from '../reservations/reservations'
import { applicationOf, venues } from './applications'

const HALF_YEAR = 183 * 86_400_000
/** So many reviews come with the venue. */
const FIRST = 3

/** While nothing has passed yet, only its owner sees it. */
function venueFor(user_id: string, reader?: string) {
  // The default applies only while `passed` is undefined: the owner then sees the form as sent.
  // Once something has passed, the owner gets that too, even with a newer form waiting.
  const { sent, passed = user_id === reader ? sent : undefined } = applicationOf(venues, user_id) ?? {}
  return passed ?? refuse(2001, '该场馆不存在或已下架')
}

export function venueHome(user_id: string, reader?: string): VenueHome {
  const { name, address_str: address, lat, lng, tel, ...venue } = venueFor(user_id, reader)
  const { all, label, total_star } = reviewsOfVenue(user_id)
  return {
    user_id,
    name: name ?? '',
    score: total_star,
    collect: reader && isFollowed(reader, user_id) ? '1' : '0',
    address: address ?? '',
    lat: lat ?? '',
    lng: lng ?? '',
    tel: tel ?? '',
    cover: { cover_video: venue.rotation_display_video_arr, cover_pic: venue.rotation_display_img_arr?.map(pic => ({ pic, pic_: pic })) },
    equipment: equipment.filter(({ owner }) => owner === user_id).map(({ id, name, details, path, money }) => ({ name, details, path_: path, money, sales_volume: soldOf(id) })),
    comment_num: all.length,
    comment: sifted(all, {}).slice(0, FIRST).map(review => listedReview(review, reader)),
    total_star,
    label,
  }
}

function soldOf(id: string) {
  // Counts units, not reservations: one with 2 and 1 units in its hours and another with 3 make 6.
  // Inside the filter `equipment` is the id in the reservation, not the imported table.
  return reservations
    .filter(({ equipment, state, at }) => equipment === id && !['unpaid', 'refunded'].includes(state) && at > Date.now() - HALF_YEAR)
    .reduce((sum, { hours }) => sum + hours.reduce((units, hour) => units + hour.units, 0), 0)
}
