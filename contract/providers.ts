import type { ProviderState } from './account'
import type { Address } from './addresses'
import type { ProfileVideo } from './profile'

/** What a coach applies with. `age` and `teaching_years` are dates, the hours "hh:mm". */
/** A lesson lasts half an hour: a coach's day leaves time for one. */
export function hasTimeForLesson({ day_start_time = '', day_end_time = '' }: { day_start_time?: string, day_end_time?: string }) {
  const [from, to] = [day_start_time, day_end_time].map(time => Date.parse(`1970-01-01T${time.padStart(5, '0')}`)) as [number, number]
  return to - from >= 1_800_000
}

export interface CoachFields {
  /** Like all pictures of applications, a path. */
  cover: string
  name: string
  sex: string
  age: string
  height: string
  weight: string
  address_str: string
  lat: string
  lng: string
  tel: string
  type: string
  teaching_years: string
  /** In yuan, for half an hour. */
  price: string
  /** Days from '1', Monday, to '7', joined by ",". */
  week_time: string
  day_start_time: string
  day_end_time: string
  /** Only the back end writes it. */
  details_written_words: string
}

/** `label`: specialities of the `type`, by id. */
export interface StoredCoach extends Partial<CoachFields> { audit_status: ProviderState, label?: string[], qualifications?: string[] }
export interface CoachRequest extends CoachFields { city: string, label: string, qualifications: string[] }
export interface CoachOptions { type_list: { id: string | number, name: string, child: { id: string | number, name: string }[] }[] }

export interface VenueFields {
  cover: string
  name: string
  /** Ids, joined by ",". */
  type: string
  tel: string
  address_str: string
  lat: string
  lng: string
  /** The names of the days joined by ",", then "+", then "hh:mm-hh:mm" or the words for all day. */
  business_hours: string
}

export interface StoredVenue extends Partial<VenueFields> { audit_status: ProviderState, rotation_display_img_arr?: string[], rotation_display_video_arr?: string[] }
export interface VenueRequest extends VenueFields { city: string, rotation_display_img: string[], rotation_display_video: string[] }
/** `time`: the words for all day. */
export interface VenueOptions { type_list: { list: { id: string | number, name: string }[] }, business_hours: { week: string[], time: string } }

/** What a merchant or a broker tells of their business. */
export interface MerchantFields extends Address {
  picture: string
  name: string
  /** '0' a broker, '1' a merchant. */
  identity: string
  introduction: string
  /** The circle that sells the shop's goods, '' for none. */
  room_id: string
  /** What a broker does and has to offer. */
  content: string
  /** Ids, joined by ",". */
  type: string
}

export interface StoredMerchant extends Partial<MerchantFields> {
  /** '0' under review, '1' passed, '2' refused; nothing before the first application. */
  code?: string
  reason_failure?: string
  /** For the reviewer alone, unlike the pictures of the shop in `qualification`. */
  license?: string[]
  qualification?: string[]
  background_image?: string[]
  background_video?: ProfileVideo[]
}

export interface MerchantAnswer {
  details: StoredMerchant
  type_list: { id: string, type: string }[]
  circle_list: { id: string, name: string }[]
}

/** `code` '1' applies, '2' changes. Pictures are joined by ",". */
export interface MerchantRequest extends MerchantFields {
  code: '1' | '2'
  license: string
  qualification: string
  background_image: string
  background_video: ProfileVideo[]
  oss: '1'
}

/** People who offer something apply here. The first application, one that changes what has passed, one after a refusal. */
export interface ProviderEndpoints {
  'GET /home/coach-information': { params: object, data: StoredCoach }
  'GET /home/coaches-stationed-param': { params: object, data: CoachOptions }
  'POST /home/coaches-stationed': { params: CoachRequest, data: '' }
  'POST /home/coach-info-modify': { params: CoachRequest, data: '' }
  'POST /home/coach-information-again': { params: CoachRequest, data: '' }

  'GET /home/venue-information': { params: object, data: StoredVenue }
  'GET /home/venue-settlement-param': { params: object, data: VenueOptions }
  'POST /home/venue-settlement': { params: VenueRequest, data: '' }
  'POST /home/venue-info-modify': { params: VenueRequest, data: '' }
  'POST /home/venue-information-again': { params: VenueRequest, data: '' }

  'GET /clubs/operate': { params: { code: '0' }, data: MerchantAnswer }
  'POST /clubs/operate': { params: MerchantRequest, data: '' }
}
