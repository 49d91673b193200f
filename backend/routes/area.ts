/*
 * Answers with the popular cities and the whole list together, both just as the cities module
 * holds them.
 */
import type { AreaEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import { allCities, popularCities } from '../world/cities'

export const area: Handlers<keyof AreaEndpoints> = {
  'GET /public/provincial-and-urban-areas': () => ({ popular: popularCities, list: allCities }),
}
