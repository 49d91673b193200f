/*
 * Joins profile, follows, offers and gifts into the view one person gets of another. The reader
 * only decides whether `collect` is set. Calling it can also write: `offersOf` adds a free offer
 * for each sport of the profile that has none yet.
 */
import type { PersonDetails } from '../../../contract'
import type { Member } from './people'
import { gifts, given } from '../chat/gifts'
import { coverOf, offersOf } from '../partners/offers'
import { places } from '../places'
import { merchantOf } from '../providers/applications'
import { numberOf } from './life'
import { follows, personOf } from './people'
import { occupations, profileOf, salaries } from './profiles'

/** What `reader` sees of a person. */
export function detailsOf(person: Member, reader = ''): PersonDetails {
  const { user_id, name, picture, sex, phone, real_name, real_person } = person
  const { occupation, industry, annual_salary, city, ...told } = profileOf(user_id)
  // A city that is not among the places leaves both coordinates undefined.
  const centre = places.find(({ name }) => name === city)
  // The industry's name is preferred below; '-1' or an unknown industry falls back to the
  // occupation's.
  const work = occupations.find(({ id }) => id === occupation)
  return {
    user_id,
    name,
    picture,
    sex,
    zv_number: numberOf(user_id),
    collect: follows.some(({ from, to }) => from === reader && to === user_id) ? '1' : '0',
    fans: follows.filter(({ to }) => to === user_id).length,
    introduction: told.introduction,
    constellation: told.constellation,
    height: told.height,
    weight: told.weight,
    // Where exactly somebody lives is nobody's business.
    address: city,
    occupation: work?.child.find(({ id }) => id === industry && id !== '-1')?.name ?? work?.name,
    annual_salary: salaries.find(({ value }) => value === annual_salary)?.title,
    tel_authentication: phone ? '1' : '0',
    real_person,
    identity_authentication: real_name,
    name_authentication: real_name,
    is_clubs: merchantOf(user_id) ? '1' : '0',
    lng: centre && String(centre.longitude),
    lat: centre && String(centre.latitude),
    background_video: told.background_video,
    background_image: told.background_image,
    lug_type: offersOf(user_id).map(({ id, sport, yuan }) => ({ id, type: sport, cover: coverOf(sport), money: String(yuan) })),
    gift: gifts.flatMap(({ id: gift_id, url, title }) => {
      // Two gifts of the same kind from one giver, of 2 and 3, give a `num` of 5 and one picture.
      // Givers who are no longer found lose their picture but still count, and kinds never
      // received are left out.
      const received = given.filter(({ to, gift }) => to === user_id && gift === gift_id)
      const givers = [...new Set(received.map(({ from }) => from))].flatMap(id => personOf(id) ?? [])
      const num = received.reduce((sum, { num }) => sum + num, 0)
      return num ? [{ gift_id, url, title, num, record_user_list: givers.map(({ picture }) => ({ picture })) }] : []
    }),
  }
}
