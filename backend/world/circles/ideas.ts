import type { Idea } from '../../../contract'
import { cover } from '../../pictures/address'
import { venues } from '../content/seeds/venues'
import { table } from '../table'

/** Outings that people propose in a circle. */
export const ideas = table<Idea & { room_id: string, user_id: string }>(() => [{
  province: '',
  city: '',
  area: '',
  lat: '',
  lng: '',
  address: '',
  ...venues.binjiangHall(),
  id: '1',
  room_id: '201',
  user_id: '1008',
  title: '每月最后一周打友谊赛',
  cover: cover('badminton-hall'),
  number: '16',
  content: '和隔壁场的队伍打一场，输的请喝水face[偷笑]\n三场双打、一场混双，水平搭配着来。第一次就定在这个月底，想来的在下面说一声。',
  arr_img: [cover('shuttlecock'), cover('coffee-after-training')],
}])
