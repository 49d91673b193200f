/*
 * Holds the circles of this world and the list of kinds that sorts them. Each seed gives only what
 * sets a circle apart; circle() turns its kind from a name into an id and newCircle() fills in the
 * rest. Kinds and their covers are tied together by position alone. Other modules read and change
 * the one shared table, for instance to move the lead or to take a circle out.
 */
import type { Circle, MediaEntry } from '../../../contract'
import { cover, film } from '../../pictures/address'
import { table } from '../table'

/** Kinds of circles, each with two lines to choose from. */
export const circleKinds = [
  { type: '球类', one: ['羽毛球', '篮球', '足球', '网球', '乒乓球'], two: ['沙滩排球', '高尔夫'] },
  { type: '户外', one: ['跑步', '骑行', '徒步', '露营', '钓鱼'], two: ['水上', '雪山', '攀岩', '滑板'] },
  { type: '生活', one: ['瑜伽', '健身', '桌游', '遛狗'], two: ['咖啡', '音乐', '城市漫步', '交友'] },
]
/**
 * Position is the id: the three types take 1 to 7, 8 to 16 and 17 to 24, and `looks` lists its
 * covers in the same order. A kind put in anywhere but at the very end shifts the ids after it,
 * and its cover has to go in at the same place.
 */
const kindNames = circleKinds.flatMap(({ one, two }) => [...one, ...two])
/**
 * '跑步' stands at index 7 and so gets '8'. An unknown name gives '0', because indexOf returns -1,
 * and no kind has that id.
 */
export const kindId = (name: string) => String(kindNames.indexOf(name) + 1)
/**
 * Needs an id from 1 to 24. For '0' or an unknown one the result is undefined at run time,
 * whatever the `!` tells the type checker.
 */
export const kindName = (id: string) => kindNames[Number(id) - 1]!

/** A cover of each type, for circles that have no picture of their own yet. */
const looks = [
  ...['badminton-hall', 'street-basketball', 'football-pitch', 'tennis-court', 'table-tennis', 'beach-volleyball', 'golf-green'],
  ...['river-run', 'road-cycling', 'mountain-hike', 'night-camp', 'fishing-at-dawn', 'surfing', 'snowy-summit', 'climbing-wall', 'skate-park'],
  ...['yoga-window', 'gym-weights', 'board-game-night', 'dog-walk', 'coffee-after-training', 'park-concert', 'old-town', 'picnic'],
]
/**
 * Kind '8' takes looks[7], 'river-run'. An id without a cover, such as '0', falls back to
 * 'picnic', so unlike kindName this copes with any string.
 */
export const lookOf = (kind: string) => cover(looks[Number(kind) - 1] ?? 'picnic')

export interface CircleOfPeople extends Circle {
  /** The first one leads it. */
  members: string[]
  /**
   * Kept apart from the leader: takeOver strikes the new owner from this list, and leave removes
   * whoever goes from here as well as from `members`.
   */
  administrators: string[]
  /** '1': only its leaders see who belongs to it. */
  blurred_avatar: string
  /** The number under which people find it. */
  number: string
  /** Members of whom this world knows nothing else. */
  crowd: number
  city: string
  /**
   * The id as a string, '1' to '24', not the name that the seeds below are written with.
   */
  kind: string
  cover: string
  introduction: string
  tags: string[]
  showcase: MediaEntry[]
  /** What its cards show: '1' the newest picture, '2' the showcase, '3' the fixed pictures. */
  chart_type: string
  chart: string[]
  /** Love circles: '1'. */
  circle_type: string
  /** A love circle that opens its matching page in place of its room. */
  matching: boolean
  fresh: boolean
  hearts: number
  /** Who has pinned it, and who wants to hear nothing of it. */
  pinnedBy: string[]
  mutedBy: string[]
}

const hangzhou = '杭州市'
const chengdu = '成都市'

/**
 * circle(), photo() and clip() stand further down, which works because function declarations are
 * hoisted. Dissolving a circle splices this array in place, so modules that imported it keep
 * seeing the current list.
 */
export const circles = table<CircleOfPeople>(() => [
  circle('201', '周三羽毛球夜场', 'badminton-hall', ['1001', '1002', '1003', '1004', '1008', '1011'], {
    number: '602318',
    administrators: ['1004'],
    crowd: 212,
    kind: '羽毛球',
    introduction: '每周三晚八点，滨江体育馆三号场，新手有人带。',
    tags: ['新手友好', '双打', '周三夜场'],
    showcase: [photo('shuttlecock'), clip('badminton-hall'), photo('coffee-after-training')],
    hearts: 3,
  }),
  circle('202', '西湖晨跑团', 'river-run', ['1003', '1001', '1005', '1009', '1012'], {
    crowd: 321,
    kind: '跑步',
    introduction: '每天六点半，断桥见。',
    tags: ['晨跑', '配速六分', '雨天照跑'],
    showcase: [photo('river-run'), photo('running-track')],
    hearts: 2,
  }),
  circle('203', '周末露营搭子', 'night-camp', ['1007', '1001', '1005', '1006', '1010'], {
    crowd: 123,
    kind: '露营',
    introduction: '帐篷炉子都有人带，你带上好天气就行。',
    tags: ['露营', '看星星', '带娃友好'],
    showcase: [photo('night-camp'), photo('forest-tent'), photo('picnic')],
  }),
  circle('204', '环湖骑行', 'lakeside-cycling', ['1004', '1002', '1009', '1013'], {
    crowd: 86,
    kind: '骑行',
    introduction: '周日九点少年宫出发，环湖一圈，掉队有人等。',
    tags: ['公路车', '山地车都行'],
    showcase: [photo('lakeside-cycling'), photo('road-cycling')],
  }),
  circle('205', '下班瑜伽一小时', 'yoga-window', ['1010', '1003', '1006', '1012'], {
    crowd: 64,
    kind: '瑜伽',
    introduction: '七点半开始，把肩颈还给自己。',
    tags: ['零基础', '小班'],
    showcase: [photo('yoga-window'), photo('gym-weights')],
  }),
  circle('206', '滨江篮球局', 'street-basketball', ['1013', '1002', '1007', '1011'], {
    crowd: 152,
    kind: '篮球',
    introduction: '半场随到随打，缺人喊一声。',
    tags: ['半场', '夜场有灯'],
    showcase: [photo('basketball-from-above'), clip('street-basketball')],
  }),
  circle('207', '龙井山野徒步', 'mountain-hike', ['1012', '1004', '1005', '1009'], {
    crowd: 278,
    kind: '徒步',
    introduction: '有茶山，有溪水，也有慢慢走的人。',
    tags: ['轻徒步', '九公里', '管拍照'],
    showcase: [photo('tea-field'), photo('mountain-hike'), photo('old-town'), photo('cherry-blossom')],
    fresh: true,
  }),
  circle('208', '周五桌游夜', 'board-game-night', ['1006', '1008', '1011'], {
    crowd: 45,
    kind: '桌游',
    introduction: '带嘴来就行，规则现场教。',
    tags: ['六人局', '不熬夜'],
    showcase: [photo('board-game-night'), photo('coffee-after-training')],
  }),
  circle('209', '西溪桨板皮划艇', 'kayak', ['1009', '1005', '1010'], {
    crowd: 97,
    kind: '水上',
    introduction: '会不会游泳都可以，救生衣管够。',
    tags: ['皮划艇', '日落场'],
    showcase: [clip('kayak'), photo('surfing'), photo('swimming-lanes')],
    fresh: true,
  }),
  circle('210', '攀岩新手周', 'climbing-wall', ['1005', '1008', '1013'], {
    crowd: 58,
    kind: '攀岩',
    introduction: '第一次上墙，从学会放手开始。',
    tags: ['抱石', '有教练'],
    showcase: [photo('climbing-wall'), photo('gym-weights'), photo('mountain-hike')],
  }),
  circle('211', '运动单身局', 'cherry-blossom', ['1008', '1006', '1010', '1012'], {
    crowd: 408,
    kind: '交友',
    introduction: '先一起运动，再一起吃饭。',
    tags: ['真人认证', '杭州'],
    circle_type: '1',
    matching: true,
    hearts: 5,
    showcase: [photo('cherry-blossom'), photo('picnic'), photo('park-concert')],
  }),
  circle('212', '周末不宅家', 'picnic', ['1004', '1002', '1007'], {
    crowd: 236,
    kind: '交友',
    introduction: '野餐、看展、散步，认识几个聊得来的人。',
    tags: ['慢热友好'],
    circle_type: '1',
    showcase: [photo('picnic'), photo('dog-walk')],
  }),
  circle('213', '清晨钓鱼佬', 'fishing-at-dawn', ['1007', '1013'], {
    crowd: 31,
    kind: '钓鱼',
    introduction: '钓不钓得到不重要，天亮最重要。',
    tags: ['路亚', '放流'],
    showcase: [photo('fishing-at-dawn')],
  }),
  circle('214', '锦城湖夜跑', 'running-track', ['1005', '1003', '1012'], {
    city: chengdu,
    crowd: 189,
    kind: '跑步',
    introduction: '五公里起步，跑完有冰粉。',
    tags: ['夜跑', '不卷配速'],
    showcase: [photo('running-track'), photo('city-lights'), photo('city-marathon')],
  }),
  circle('215', '玉林网球晚练', 'tennis-court', ['1011', '1006'], {
    city: chengdu,
    crowd: 74,
    kind: '网球',
    introduction: '单打双打都约，球拍可以借。',
    tags: ['室外灯光场'],
    showcase: [photo('tennis-court'), photo('old-town')],
  }),
  circle('216', '周末遛狗局', 'dog-walk', ['1010', '1004'], {
    city: chengdu,
    crowd: 133,
    kind: '遛狗',
    introduction: '狗先认识，人再认识。',
    tags: ['东湖公园', '小型犬友好'],
    showcase: [photo('dog-walk'), photo('picnic'), photo('cherry-blossom')],
  }),
  circle('217', '川西看雪山', 'snowy-summit', ['1009', '1013', '1007'], {
    city: chengdu,
    crowd: 267,
    kind: '雪山',
    introduction: '周五晚出发，周日晚回来，领队有证。',
    tags: ['四姑娘山', '轻装'],
    fresh: true,
    showcase: [photo('snowy-summit'), photo('skiing'), photo('forest-tent')],
  }),
  circle('218', '外滩滑板', 'skate-park', ['1002', '1011'], {
    city: '上海市',
    crowd: 92,
    kind: '滑板',
    introduction: '摔过的都是朋友。',
    tags: ['长板', '教学'],
    showcase: [photo('skate-park'), photo('city-lights')],
  }),
])

export function photo(name: string): MediaEntry {
  return { code: '1', url: cover(name) }
}

export function clip(name: string): MediaEntry {
  return { code: '2', url: film(name) }
}

function circle(id: string, name: string, look: string, members: string[], more: Partial<CircleOfPeople> & { kind: string }) {
  // `kind` comes after the spread so that the id replaces the name: '羽毛球' goes in and '1' comes
  // out. `picture` stands before it, so a seed can still bring its own.
  return newCircle({ id, name, members, picture: cover(look), ...more, kind: kindId(more.kind) })
}

/**
 * `id` and `picture` are taken out by name because `number` and `cover` are derived from them: id
 * '202' gives 602100 + 202, so '602302'. `more` is spread last and wins, which is how circle 201
 * keeps its own number; a key that is present but undefined would replace its default too. The id
 * has to be numeric, or the number turns into 'NaN'.
 */
export function newCircle({ id, picture, ...more }: Pick<CircleOfPeople, 'id' | 'name' | 'members' | 'picture' | 'kind'> & Partial<CircleOfPeople>): CircleOfPeople {
  return {
    id,
    picture,
    cover: picture,
    administrators: [],
    blurred_avatar: '0',
    number: String(602100 + Number(id)),
    crowd: 0,
    city: hangzhou,
    introduction: '',
    tags: [],
    showcase: [],
    chart_type: '2',
    chart: [],
    circle_type: '0',
    matching: false,
    fresh: false,
    hearts: 0,
    pinnedBy: [],
    mutedBy: [],
    ...more,
  }
}

/**
 * Undefined for an id that no circle has, for instance after it was dissolved; takeOver turns that
 * into a refusal.
 */
export const circleOf = (id: string) => circles.find(circle => circle.id === id)
export const circlesOf = (user_id: string) => circles.filter(circle => circle.members.includes(user_id))
