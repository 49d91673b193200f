/*
 * Builds the rows that seeds() places first, so their order here also sets ids and ages: the top
 * row becomes 5001, and each later one is 490 minutes older. A row names its kind, circle, author,
 * title and pictures, and its last object holds what differs from the defaults of usual(). Places
 * and times are spread into that object as whole groups of fields. They are worked out when the
 * function is called, so an event set with next or soonest starts after that moment. A row
 * inserted here shifts the id, age and counted figures of all rows behind it, those of the other
 * lists too.
 */
import type { Seed } from '.'
import { contentKind } from '../../../../contract'
import { next, soonest } from './times'
import { venues } from './venues'

/**
 * The kind also picks the defaults that a row gets from usual(). Share, video and partner have
 * none there, so such a row has just its own fields and the figures that seeds() counts from its
 * index.
 */
const { activity, groupBuy, lesson, knowledge, order, share, goods, consultation, partner, video } = contentKind

/** Cards of the home tab, in the order in which it recommends them. */
export function favourites(): Seed[] {
  // What a row leaves out falls back in two steps, to usual() and then to the figures of seeds().
  // The third row has index 2, so its 14 fans become 41, while its views stay at 60 + 74 = 134. As
  // an activity it would have 16 places at 38; number '4' and money '0' replace both, and a free
  // event has to say '0' for that reason. The group purchase names no price and keeps the 28 that
  // its title promises. Tags given in a row replace the circle's kind name and are not added to
  // it.
  return [
    [video, '209', '1008', '第一次在浪上站稳', 'surfing*', { fans: 202, likedBy: ['1001'], content: '摔了十七次，第十八次站了整整六秒。' }],
    [share, '207', '1004', '穿过龙井茶山，九公里刚刚好', 'tea-field mountain-hike', { fans: 86, content: '从九溪进，龙井村出，中途有一家只卖藕粉的小店。' }],
    [activity, '206', '1013', '半场三缺一，晚上七点', 'street-basketball', { fans: 41, ...venues.riverCourt(), ...soonest('19:00', '21:00'), number: '4', money: '0', content: '水平不限，别迟到就行。球我带，水自备。' }],
    [share, '202', '1012', '花开了，今天跑慢一点', 'cherry-blossom', { fans: 167, content: '太子湾的樱花只等这一周。' }],
    [activity, '203', '1007', '周六安吉过夜，还有两顶帐篷', 'forest-tent night-camp', { fans: 58, ...venues.anji(), ...next('六', '10:00', '23:00'), number: '12', money: '168', content: '帐篷、炉子和早饭都有，自带睡袋。云上草原晚上只有八度，多穿一件。' }],
    [knowledge, '201', '1003', '反手总是下网？先看脚', 'shuttlecock badminton-hall', { fans: 133, content: '很多人练了一年手腕，其实问题在最后一步。侧身、蹬地、转髋，球拍是最后到的。\n先不拿拍。站在中线上，右脚朝反手底角跨一大步，脚尖指向边线，数一秒再回来。十次里有八次站得稳，再把拍子拿起来。\n接下来看击球点：它应该在身体前面一拳远的地方，不在头顶，也不在肩膀后面。对着墙练，听声音就知道对不对。', tags: ['反手', '步法', '新手友好'] }],
    [share, '204', '1002', '环湖42公里，全员到齐', 'lakeside-cycling road-cycling', { fans: 128, likedBy: ['1001'], content: '最后一段顺风，像被人推着走。' }],
    [lesson, '205', '1010', '肩颈放松小课，七点半', 'group-lesson-yoga', { fans: 37, ...venues.mall('三楼'), ...next('四', '19:30', '20:30'), content: '给坐了一天的人。垫子备好了，穿舒服的衣服来。' }],
    [video, '210', '1005', '登顶那一下，手还在抖', 'climbing-wall*', { fans: 95, content: '第三次试这条线，终于摸到了最后一个点。' }],
    [partner, '209', '1009', '找个人一起看日落划船', 'kayak', { fans: 74, content: '双人艇，我坐后面掌舵，会不会划都可以。' }],
    [share, '208', '1006', '输的人洗杯子，我洗了一晚上', 'board-game-night', { fans: 52, content: '下次一定先看完规则再说话。' }],
    [groupBuy, '201', '1011', '球后咖啡，两杯二十八', 'coffee-after-training', { fans: 29, ...venues.binjiangHall('一楼'), content: '凭当天的场地小票，任选两杯，晚上十点前有效。' }],
    [share, '217', '1009', '五点半，云海自己打开了', 'snowy-summit', { fans: 311, content: '凌晨两点出发，值了。' }],
    [activity, '202', '1003', '西湖半马陪跑，配速六分', 'city-marathon river-run', { fans: 146, ...venues.huanglong(), ...next('日', '7:00', '10:00'), number: '30', money: '0', content: '全程六分配速，三个补给点。跑不动了有人陪你走。' }],
    [share, '213', '1007', '空军第九天，但是天亮真好看', 'fishing-at-dawn', { fans: 63, content: '鱼没来，太阳来了。' }],
    [video, '218', '1002', '学了三周的豚跳', 'skate-park*', { fans: 118, content: '膝盖上的淤青是学费。' }],
    [share, '212', '1004', '野餐只带了西瓜的那个人是我', 'picnic', { fans: 91, content: '而且是最先被吃完的。' }],
    [goods, '201', '1011', '九成新双打拍，送一筒球', 'badminton-racket', { fans: 12, money: '268', num: '1', specifications: [{ title: '4U 拍', money: '268', num: '1', color: '' }], tags: ['同城面交', '可试打'], content: '打了半年，换了单打拍。线是上个月新穿的，24 磅。' }],
    [share, '216', '1010', '它比我更期待周末', 'dog-walk', { fans: 184, content: '听到牵引绳的声音就开始转圈。' }],
    [lesson, '215', '1011', '网球第一课：先学会捡球', 'tennis-balls', { fans: 47, ...venues.yulin(), ...next('六', '16:00', '17:30'), money: '120', content: '球拍可以借。第一节课只学握拍、站位和怎么不追着球跑。' }],
    [share, '202', '1005', '夜里的城市，属于跑步的人', 'city-lights', { fans: 139, content: '十点以后，红灯都比白天短。' }],
    [video, '206', '1007', '压哨，三分，隔壁都鼓掌了', 'basketball-from-above*', { fans: 77, content: '投的时候没看篮筐，真的。' }],
    [share, '207', '1012', '下雨天的老街，人少鞋湿', 'old-town', { fans: 66, content: '走了两个小时，只遇到三把伞。' }],
    [consultation, '214', '1003', '跑完膝盖外侧疼，怎么办', 'physiotherapy-room', { fans: 25, content: '五公里以后开始疼，休息两天就好，再跑又来。' }],
    [activity, '212', '1002', '草坪音乐会，带上毯子就行', 'park-concert', { fans: 88, ...venues.ecoPark(), ...next('六', '17:00', '20:00'), number: '0', money: '0', content: '三组朋友轮流唱，点歌请带零食。' }],
    [share, '209', '1010', '五百米，没有停', 'indoor-pool-evening', { fans: 54, content: '上岸以后才想起来要喘气。' }],
    [partner, '201', '1008', '找固定混双搭子', 'shuttlecock', { fans: 33, content: '我网前，你后场，每周三晚上。输了我请宵夜。' }],
    [share, '217', '1013', '雪季最后一滑', 'skiing', { fans: 102, content: '雪已经像冰沙了，还是舍不得走。' }],
    [activity, '206', '1013', '周日足球，老地方五对五', 'football-pitch', { fans: 39, ...venues.olympic(), ...next('日', '16:00', '18:00'), number: '10', money: '25', content: '场地费均摊，带深浅两件球衣。' }],
    [share, '212', '1006', '第一次下场，球比人先进水', 'golf-green', { fans: 44, content: '教练说，至少方向是对的。' }],
    [knowledge, '205', '1010', '下班后练什么最不累', 'gym-weights yoga-window', { fans: 71, content: '力量放前面，拉伸放最后，中间只留二十分钟。' }],
    [video, '212', '1008', '沙子里的排球会拐弯', 'beach-volleyball*', { fans: 60, content: '风说了算。' }],
    [order, '201', '1009', '陪打一小时，专治不敢上场', 'table-tennis', { fans: 18, money: '60', content: '从发球开始，一个球一个球地喂。不记分，不催人。' }],
    [share, '204', '1013', '爬坡时别看码表', 'road-cycling', { fans: 57, content: '看前面那个人的轮子就行。' }],
  ]
}
