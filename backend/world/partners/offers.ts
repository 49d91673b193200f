import { refuse } from '../../handler'
import { cover } from '../../pictures/address'
import { labels, profileOf } from '../people/profiles'
import { nextId, table } from '../table'

/** A sport for which somebody can be booked. `yuan` an hour; 0 is free. */
export interface Offer { id: string, user_id: string, sport: string, yuan: number }

const offers = table<Offer>(() => [
  { id: '701', user_id: '1003', sport: '羽毛球', yuan: 120 },
  { id: '702', user_id: '1003', sport: '跑步', yuan: 60 },
  { id: '703', user_id: '1008', sport: '跑步', yuan: 40 },
  { id: '704', user_id: '1009', sport: '攀岩', yuan: 80 },
  { id: '705', user_id: '1001', sport: '羽毛球', yuan: 50 },
])

/** What somebody offers: each sport of their profile, free as long as they have set no price. */
export function offersOf(user_id: string): Offer[] {
  return labels.filter(({ id }) => profileOf(user_id).type.includes(id)).map(({ type: sport }) => {
    const known = offers.find(offer => offer.user_id === user_id && offer.sport === sport)
    return known ?? offers[offers.push({ id: nextId(offers), user_id, sport, yuan: 0 }) - 1]!
  })
}

/** Also one that is no longer in the profile: appointments go on. */
export const offerOf = (id: string) => offers.find(offer => offer.id === id) ?? refuse(2001, '该搭子类型已下架')

/** What the app takes on top, and the part that is paid at once, in percent. */
const SERVICE = 5
const DEPOSIT = 20

/** What some hours cost, in cents. */
export function priceFor({ yuan }: Offer, hours: number) {
  const fee = yuan * hours * 100
  const service = Math.round(fee * SERVICE / 100)
  const total = fee + service
  const deposit = Math.round(total * DEPOSIT / 100)
  return { fee, service, total, deposit, balance: total - deposit }
}

const looks: Record<string, string> = {
  羽毛球: 'badminton-hall',
  篮球: 'street-basketball',
  骑行: 'lakeside-cycling',
  露营: 'night-camp',
  徒步: 'mountain-hike',
  跑步: 'river-run',
  瑜伽: 'yoga-window',
  游泳: 'swimming-lanes',
  网球: 'tennis-court',
  滑雪: 'skiing',
  足球: 'football-pitch',
  攀岩: 'climbing-wall',
  钓鱼: 'fishing-at-dawn',
  飞盘: 'park-concert',
  桌游: 'board-game-night',
  摄影: 'old-town',
}
export const coverOf = (sport: string) => cover(looks[sport]!)
