/*
 * Holds what circles share, and picks the pictures that stand for a circle. The seeds are short
 * rows in two lists, `favourites` and `badminton`, which `posts` joins and expands into full
 * entries. A row's place in the joined list decides its id, its age and its default counts, so
 * order is data here. `chartOf` reads the finished table, which makes a circle's pictures depend
 * on that order too.
 */
import type { CircleItem, ContentCard, MediaEntry } from '../../contract'
import type { CircleOfPeople } from './circles'
import { clip, photo } from './circles'
import { minutesAgo } from './clock'
import { table } from './table'

/** Something that a circle shares: an activity, an article, goods … by its `label_id`. */
export interface Post {
  /**
   * Seeds count up from '5001'. The 34 favourites come first, so the first row of `badminton` is
   * '5035'.
   */
  id: string
  /**
   * A string here, though the rows write it as a number.
   */
  label_id: string
  room_id: string
  user_id: string
  title: string
  /**
   * Seeds without a text of their own repeat the title; a row that gives an empty text keeps it
   * empty.
   */
  content: string
  /**
   * In the order of the row's looks; `chartOf` takes them in this order as well.
   */
  files: MediaEntry[]
  tags: string[]
  /**
   * User ids of people with an account, kept apart from the bare number in `fans`.
   */
  likedBy: string[]
  /** Likes and views of people whom this world does not know. */
  fans: number
  /**
   * Between 60 and 459 for a seed that names no number.
   */
  views: number
  /** When it was published. */
  at: number
  /** What only its kind has. */
  facts: Partial<CircleItem>
  /** What its card in the room says otherwise than others. */
  card?: Partial<ContentCard>
}

/**
 * What a row may add or replace. The id is excluded because it follows from the position. `facts`
 * is listed again so that it can be missing, though a finished post always has it.
 */
type More = Partial<Omit<Post, 'id' | 'facts'>> & { facts?: Partial<CircleItem> }
/**
 * `looks` names one or more pictures separated by spaces: 'tea-field mountain-hike' gives two
 * photos, 'surfing*' one clip of 'surfing'. A name can therefore hold hyphens but no space, and
 * the star must come last in it.
 */
type Row = [label_id: number, room_id: string, user_id: string, title: string, looks: string, more?: More]

/** Cards of the home tab, in the order in which it recommends them. A look with a star is a video. */
const favourites: Row[] = [
  [12, '209', '1008', '第一次在浪上站稳', 'surfing*', { fans: 202, likedBy: ['1001'], content: '摔了十七次，第十八次站了整整六秒。' }],
  [6, '207', '1004', '穿过龙井茶山，九公里刚刚好', 'tea-field mountain-hike', { fans: 86, content: '从九溪进，龙井村出，中途有一家只卖藕粉的小店。' }],
  [1, '206', '1013', '半场三缺一，今晚七点', 'street-basketball', { fans: 41, facts: { address: '滨江江边篮球场', time: '今天 19:00' } }],
  [6, '202', '1012', '花开了，今天跑慢一点', 'cherry-blossom', { fans: 167, content: '太子湾的樱花只等这一周。' }],
  [1, '203', '1007', '周六安吉过夜，还有两顶帐篷', 'forest-tent night-camp', { fans: 58, facts: { address: '安吉云上草原', time: '周六 10:00' } }],
  [4, '201', '1003', '反手总是下网？先看脚', 'shuttlecock badminton-hall', { fans: 133, content: '很多人练了一年手腕，其实问题在最后一步。侧身、蹬地、转髋，球拍是最后到的。' }],
  [6, '204', '1002', '环湖42公里，全员到齐', 'lakeside-cycling road-cycling', { fans: 128, likedBy: ['1001'] }],
  [3, '205', '1010', '肩颈放松小课，七点半', 'yoga-window', { fans: 37, facts: { address: '滨江宝龙城三楼', time: '周四 19:30' } }],
  [12, '210', '1005', '登顶那一下，手还在抖', 'climbing-wall*', { fans: 95 }],
  [10, '209', '1009', '找个人一起看日落划船', 'kayak', { fans: 74 }],
  [6, '208', '1006', '输的人洗杯子，我洗了一晚上', 'board-game-night', { fans: 52 }],
  [2, '201', '1011', '球后咖啡，两杯二十八', 'coffee-after-training', { fans: 29, facts: { address: '滨江体育馆一楼', time: '每天 18:00–22:00' } }],
  [6, '217', '1009', '五点半，云海自己打开了', 'snowy-summit', { fans: 311 }],
  [1, '202', '1003', '西湖半马陪跑，配速六分', 'city-marathon river-run', { fans: 146, facts: { address: '黄龙体育中心', time: '周日 7:00' } }],
  [6, '213', '1007', '空军第九天，但是天亮真好看', 'fishing-at-dawn', { fans: 63 }],
  [12, '218', '1002', '学了三周的豚跳', 'skate-park*', { fans: 118 }],
  [6, '212', '1004', '野餐只带了西瓜的那个人是我', 'picnic', { fans: 91 }],
  [7, '201', '1011', '九成新双打拍，送一筒球', 'badminton-hall', { fans: 12, facts: { money: '268.00', type_advantage_str: ['同城面交', '可试打'] } }],
  [6, '216', '1010', '它比我更期待周末', 'dog-walk', { fans: 184 }],
  [3, '215', '1011', '网球第一课：先学会捡球', 'tennis-court', { fans: 47, facts: { address: '玉林体育中心', time: '周六 16:00' } }],
  [6, '202', '1005', '夜里的城市，属于跑步的人', 'city-lights', { fans: 139 }],
  [12, '206', '1007', '压哨，三分，隔壁都鼓掌了', 'basketball-from-above*', { fans: 77 }],
  [6, '207', '1012', '下雨天的老街，人少鞋湿', 'old-town', { fans: 66 }],
  [9, '214', '1003', '跑完膝盖外侧疼，怎么办', 'running-track', { fans: 25 }],
  [1, '212', '1002', '草坪音乐会，带上毯子就行', 'park-concert', { fans: 88, facts: { address: '江洋畈生态公园', time: '周六 17:00' } }],
  [6, '209', '1010', '五百米，没有停', 'swimming-lanes', { fans: 54 }],
  [10, '201', '1008', '找固定混双搭子', 'shuttlecock', { fans: 33 }],
  [6, '217', '1013', '雪季最后一滑', 'skiing', { fans: 102 }],
  [1, '206', '1013', '周日足球，老地方五对五', 'football-pitch', { fans: 39, facts: { address: '奥体外场', time: '周日 16:00' } }],
  [6, '212', '1006', '第一次下场，球比人先进水', 'golf-green', { fans: 44 }],
  [4, '205', '1010', '下班后练什么最不累', 'gym-weights yoga-window', { fans: 71, content: '力量放前面，拉伸放最后，中间只留二十分钟。' }],
  [12, '212', '1008', '沙子里的排球会拐弯', 'beach-volleyball*', { fans: 60 }],
  [5, '201', '1009', '陪打一小时，专治不敢上场', 'table-tennis', { fans: 18 }],
  [6, '204', '1013', '爬坡时别看码表', 'road-cycling', { fans: 57 }],
]

/** What else the badminton circle shares: at least three things of every kind. */
const badminton: Row[] = [
  [1, '201', '1003', '周六双打交流赛', 'shuttlecock', { tags: ['双打'], facts: { address: '滨江体育馆 3 号场', time: '周六 14:00' } }],
  [1, '201', '1011', '赛后咖啡局', 'coffee-after-training', { tags: ['新手友好'], facts: { address: '体育馆一楼咖啡角', time: '周六 17:00' } }],
  [1, '201', '1001', '周三夜场补位两人', 'badminton-hall', { tags: ['周三夜场', '室内'], facts: { address: '滨江体育馆 3 号场', time: '周三 20:00' } }],
  [2, '201', '1002', '羽毛球拉线，两支一起穿', 'shuttlecock', { facts: { address: '滨江体育馆球具店', time: '本月有效' } }],
  [2, '201', '1003', '场地月卡，四人成团', 'badminton-hall', { facts: { address: '滨江体育馆', time: '下周一截止' } }],
  [3, '201', '1003', '零基础双打站位课', 'badminton-hall', { tags: ['新手友好'], facts: { address: '滨江体育馆 5 号场', time: '周日 10:00' } }],
  [3, '201', '1003', '发球稳定训练营', 'shuttlecock', { facts: { address: '滨江体育馆 5 号场', time: '周五 19:00' } }],
  [3, '201', '1003', '反手专项，一对二', 'gym-weights', { facts: { address: '滨江体育馆 2 号场', time: '周二 20:00' } }],
  [4, '201', '1003', '新手买拍，看这三个数就够', 'shuttlecock', { tags: ['新手友好'], content: '重量选4U，平衡点选中间，磅数不要超过24。剩下的钱拿去买球。' }],
  [4, '201', '1005', '打球前的六分钟热身', 'yoga-window gym-weights', { content: '脚踝、髋、肩，各两分钟。跳过热身的人，最后都在看台上。' }],
  [5, '201', '1003', '陪练一小时，多球喂到你累', 'badminton-hall', { content: '自带球，我带嗓门。' }],
  [5, '201', '1002', '代订周末场地', 'old-town', { content: '热门时段抢不到？我每天六点起床。' }],
  [6, '201', '1008', '穿了三双球鞋后的真心话', 'running-track', { tags: ['新手友好'], content: '鞋底比鞋面重要，脚趾要有一指宽的余地。' }],
  [6, '201', '1001', '从只会捡球到赢第一局', 'shuttlecock badminton-hall', { tags: ['周三夜场'], content: '用了八个周三。' }],
  [6, '201', '1004', '滨江三个球馆对比', 'badminton-hall coffee-after-training', { tags: ['室内'], content: '灯光、地胶、停车，各有输赢。' }],
  [7, '201', '1011', '训练用尼龙球，一筒六只', 'shuttlecock', { tags: ['新手友好'], facts: { money: '36.00', type_advantage_str: ['耐打', '包邮'] } }],
  [7, '201', '1008', '透气护腕，两只装', 'gym-weights', { facts: { money: '19.90', type_advantage_str: ['可机洗'] } }],
  [8, '201', '1008', '佳佳', 'picnic', { facts: { sex: '2', age: '27', city: '杭州市', height: '165', weight: '50', occupation: '插画师', annual_salary: '15万以上', hobby: '羽毛球、露营' }, content: '想找一个输球也会笑的人。' }],
  [8, '201', '1002', '阿杰', 'road-cycling', { facts: { sex: '1', age: '29', city: '杭州市', height: '178', weight: '70', occupation: '产品经理', annual_salary: '30万以上', hobby: '骑行、做饭' }, content: '周末基本在路上，欢迎同路。' }],
  [8, '201', '1006', '小米', 'dog-walk', { facts: { sex: '2', age: '26', city: '杭州市', height: '162', weight: '48', occupation: '老师', annual_salary: '', hobby: '遛狗' }, content: '' }],
  [9, '201', '1004', '打完球手肘酸，要停多久', 'gym-weights', { content: '不转就不疼，一发力就酸，已经冰敷两天。' }],
  [9, '201', '1011', '木地板滑，要换鞋还是换人', 'badminton-hall', { content: '认真问。' }],
  [9, '201', '1001', '教练课一周几次合适', 'tennis-court', { content: '预算有限，但是想进步。' }],
  [10, '201', '1002', '周三固定场，缺一位左手', 'badminton-hall', { tags: ['周三夜场', '双打'] }],
  [10, '201', '1004', '一起减脂，互相拍打卡照', 'running-track', {}],
  [11, '201', '1003', '听我说说比赛时怎么呼吸', 'yoga-window', {}],
  [11, '201', '1008', '三分钟，讲完昨晚的绝杀', 'shuttlecock', {}],
  [11, '201', '1002', '开车去球馆的路上录的歌', 'city-lights', {}],
  [12, '201', '1001', '慢动作看步伐', 'badminton-hall*', {}],
  [12, '201', '1008', '网前一拍，全场安静', 'shuttlecock*', {}],
  [12, '201', '1011', '馆里的最后一盏灯', 'city-lights*', {}],
  [13, '201', '1012', '莫莉', 'yoga-window', { facts: { height: '172', weight: '52', three_dimensional: '84/60/88', shoe_size: '38' }, content: '运动品牌平面，可外拍。' }],
  [13, '201', '1009', '大鹏', 'swimming-lanes', { facts: { height: '185', weight: '78', three_dimensional: '102/80/98', shoe_size: '44' }, content: '游泳、健身方向。' }],
  [13, '201', '1010', '苏苏', 'picnic', { facts: { height: '168', weight: '50', three_dimensional: '', shoe_size: '37' }, content: '' }],
  [14, '201', '1003', '拍一张夜场合影，奖励五金币', 'badminton-hall', { content: '人脸都要在，闭眼的重拍。' }],
  [14, '201', '1002', '给新人写一句欢迎词', 'old-town', {}],
  [14, '201', '1001', '帮忙统计下周人数', 'board-game-night', {}],
  [15, '201', '1010', '赛后小腿放松，四十分钟', 'yoga-window', { content: '上门，自带按摩床。' }],
  [15, '201', '1012', '肩背筋膜舒缓', 'gym-weights', {}],
  [15, '201', '1010', '球局团体放松，三人起约', 'forest-tent', {}],
  [99, '201', '1007', '体育馆停车场周三维修，改停江边', 'city-lights', { facts: { address: '江南大道 288 号', distance: '1.2km' } }],
  [99, '201', '1011', '捡到一支红色水壶', 'swimming-lanes', { facts: { address: '滨江体育馆前台', distance: '800m' } }],
  [99, '201', '1003', '地铁六号线末班车 22:40', 'city-marathon', { facts: { address: '体育馆站', distance: '300m' } }],
]

/**
 * Putting a row in the middle shifts the id, time and default counts of all rows after it. Row 34,
 * the first of `badminton`, gets 34 * 7 % 23 = 8 fans, 60 + 1258 % 400 = 118 views and a time 90 +
 * 34 * 490 = 16750 minutes ago, between eleven and twelve days. Later rows are thus older. `more`
 * is spread after these defaults and replaces them, as `fans: 202` does in the first row. `facts`
 * is taken out beforehand and set last, so it is an object even where a row has none.
 */
export const posts = table<Post>(() => [...favourites, ...badminton].map(([label, room_id, user_id, title, looks, { facts = {}, ...more } = {}], index) => ({
  id: String(5001 + index),
  label_id: String(label),
  room_id,
  user_id,
  title,
  content: title,
  files: looks.split(' ').map(look => look.endsWith('*') ? clip(look.slice(0, -1)) : photo(look)),
  tags: [],
  likedBy: [],
  fans: index * 7 % 23,
  views: 60 + index * 37 % 400,
  at: minutesAgo(90 + index * 490),
  ...more,
  facts,
})))

/** What the cards of a circle show of it. */
export function chartOf({ id, chart_type, chart, showcase, cover }: CircleOfPeople): MediaEntry[] {
  // A circle of type '3' shows exactly its own list of addresses, even an empty one; the cover
  // does not step in.
  if (chart_type === '3')
    return chart.map(url => ({ code: '1', url }))
  // The circle's own showcase goes first. Otherwise its posts are read from the end of the table:
  // for '201' as seeded that gives city-marathon, swimming-lanes, city-lights and forest-tent.
  // `filter` has made a new array, so `reverse` leaves the order of `posts` alone.
  const files = showcase.length ? showcase : posts.filter(({ room_id }) => room_id === id).reverse().flatMap(({ files }) => files)
  // Type '1' shows one picture, other types up to four. The limit counts files, not posts, so a
  // post with two photos takes two places. A circle with neither showcase nor posts falls back to
  // its cover, so the result is not empty here.
  return files.length ? files.slice(0, chart_type === '1' ? 1 : 4) : [{ code: '1', url: cover }]
}

/** Recordings of a circle's room, each with its seconds. */
export const voices = [
  { id: '1', from: '1003', seconds: 12, time: '昨天 20:41' },
  { id: '2', from: '1008', seconds: 5, time: '昨天 20:43' },
  { id: '3', from: '1001', seconds: 8, time: '周三 21:55' },
  { id: '4', from: '1011', seconds: 21, time: '周三 22:10' },
]
