import type { CircleEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import { circlesOf } from '../world/circles'
import { pageOf } from './page'

export const circle: Handlers<keyof CircleEndpoints> = {
  'GET /circle/list': ({ user, params }) => {
    const mine = circlesOf(user.user_id)
    const list = pageOf(mine, params).map(({ members, ...circle }) => circle)
    return { list, clubs: '', count: mine.length }
  },
}
