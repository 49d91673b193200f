import type { Choice } from './circle'
import type { ContentLabel } from './circleHome'

export interface NearbyPerson { user_id: string, picture: string, name: string, distance: string }

/** What the home tab suggests to do first. `link_code` '1' leaves the app. */
export type Guide
  = | { code: 'guide_lug' | 'guide_activity', txt: string, link: string, link_code?: string }
    | { code: 'say_hello', txt: string, list: NearbyPerson[], message: string[] }

/** Kinds of circles, in up to two lines. */
export interface TypeRow { type: string, chile: { one: Choice[], two: Choice[] } }

export interface HomeEndpoints {
  /** `code`: '1' activities, '2' home. */
  'GET /guidance-prompts/index': { params: { code: string, lat: string | number, lng: string | number }, data: Guide | [] }
  /** Costs a coin for each person. */
  'POST /live-chat/one-click-greeting': { params: { receiver_id: string[], client_id: string, message: string }, data: '' }
  'GET /public/get-type': { params: object, data: { list: TypeRow[], label: ContentLabel[] } }
}
