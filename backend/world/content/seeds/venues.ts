/*
 * Turns each place into a function whose result is spread into an item. It has to be called even
 * without a spot, because spreading the function itself adds no fields.
 */
import type { Content } from '../content'

/** Where things take place; `spot` tells it more closely. */
function venue(name: string, area: string, lng: number, lat: number, province = '浙江省', city = '杭州市') {
  return (spot = ''): Partial<Content> => ({ address: `${name}${spot}`, province, city, area, lat: String(lat), lng: String(lng) })
}

/**
 * `as const` keeps this a pair, which lets TypeScript accept its spread as the last two arguments
 * of venue; without them a place lies in 杭州市.
 */
const sichuan = ['四川省', '成都市'] as const

export const venues = {
  binjiangHall: venue('滨江体育馆', '滨江区', 120.2107, 30.2076),
  riverCourt: venue('滨江江边篮球场', '滨江区', 120.2052, 30.2168),
  mall: venue('滨江宝龙城', '滨江区', 120.2189, 30.1871),
  metro: venue('滨江体育馆地铁站', '滨江区', 120.2121, 30.2089),
  parking: venue('江南大道 288 号', '滨江区', 120.2163, 30.2043),
  olympic: venue('杭州奥体中心外场', '滨江区', 120.2310, 30.2292),
  huanglong: venue('黄龙体育中心', '西湖区', 120.1330, 30.2683),
  ecoPark: venue('江洋畈生态公园', '上城区', 120.1502, 30.2206),
  anji: venue('安吉云上草原', '安吉县', 119.6012, 30.4127, '浙江省', '湖州市'),
  brokenBridge: venue('断桥东侧停车场', '西湖区', 120.1478, 30.2607),
  yulin: venue('玉林体育中心', '武侯区', 104.0541, 30.6258, ...sichuan),
}
