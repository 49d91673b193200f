/*
 * Supplies the items that circle 201 starts with, as rows in the same order as the other seeds:
 * kind, circle, author, title, pictures, and an object with whatever else the kind needs. Three
 * helpers build the parts that would be tedious to repeat: court for a numbered court, services
 * for massage offers, tasks for paid tasks. Their results are spread into a row or stand as its
 * last value. Everything is built when badminton is called, so each call yields new objects and no
 * state is kept here.
 */
import type { Seed } from '.'
import type { Content } from '../content'
import { contentKind } from '../../../../contract'
import { cover } from '../../../pictures/address'
import { next } from './times'
import { venues } from './venues'

const { activity, groupBuy, lesson, knowledge, order, share, goods, love, consultation, partner, talk, video, modelCard, task, massage, information } = contentKind

/**
 * The text handed on begins with a space, so court(3) passes " 3 号场", while places without a
 * number, such as 前台, are passed without one.
 */
const court = (number: number) => venues.binjiangHall(` ${number} 号场`)

/** What somebody offers at home: services with their price and minutes, hours, and what proves that they have learnt it. */
function services(...list: [name: string, price: string, minutes: string][]): Partial<Content> {
  // The entry for 赛后小腿放松 at '128' and '40' becomes service_0 with gold_coins '128' and upper_limit
  // '40'. Here upper_limit carries minutes, whereas in tasks it says how often something can be
  // done. The numbering starts again with each call, so an id is unique only within its item. The
  // order of the arguments matters: these rows have no title, and titleOf then takes the text of
  // the first service as the heading.
  return {
    massage_category: list.map(([txt, gold_coins, upper_limit], index) => ({ id: `service_${index}`, txt, gold_coins, upper_limit })),
    ServicePeriodMorning: [],
    ServicePeriodAfternoon: ['13:30', '18:00'],
    ServicePeriodEvening: ['19:00', '22:00'],
    certificates: [cover('physiotherapy-room')],
    ...venues.mall('五楼'),
  }
}

/** Tasks are paid ahead: their reward, as often as they can be done. */
function tasks(txt: string, gold_coins: string, upper_limit: string): Partial<Content> {
  // The money has to be the full total, since the check in faults.ts compares it with reward times
  // count: '5' and '10' give '50', '1' and '20' give '20', '2' and '5' give '10'. Rewards in whole
  // yuan keep this product exact; fractions could pick up rounding digits in the text. The title
  // stays empty so that titleOf shows the task's own words.
  return { title: '', taskTemplate: [{ id: 'task_0', txt, gold_coins, upper_limit }], money: String(Number(gold_coins) * Number(upper_limit)) }
}

/** What the badminton circle shares besides: at least three things of every kind. */
export function badminton(): Seed[] {
  // seeded finds an item by its exact heading and takes the first match, so rewording or doubling
  // a title can break or redirect a lookup elsewhere. Love and model cards have an empty title and
  // are headed by their author's name. For goods, priceOf reads the money of the item and not that
  // of its specifications, so both are written down and the first specification repeats it: '36'
  // and '36', '19.9' and '19.9'. A consultation with money '5' is 500 cents, which priceTexts
  // shows as ￥5 or 50金币.
  return [
    [activity, '201', '1003', '周六双打交流赛', 'shuttlecock', { tags: ['双打'], ...court(3), content: '现场抽签配对，每对至少打三场。用球统一提供，前两名有护腕。' }],
    [activity, '201', '1011', '赛后咖啡局', 'coffee-after-training', { tags: ['新手友好'], ...venues.binjiangHall('一楼咖啡角'), ...next('六', '17:00', '18:30'), money: '0', content: '打没打球都可以来，第一杯我请。' }],
    [activity, '201', '1001', '周三夜场补位两人', 'badminton-hall', { tags: ['周三夜场', '室内'], ...court(3), ...next('三', '20:00', '22:00'), number: '2', money: '35', content: '固定班底缺两位，会基本轮转就行。' }],
    [groupBuy, '201', '1002', '羽毛球拉线，两支一起穿', 'badminton-racket', { ...venues.binjiangHall('球具店'), money: '56', content: '线可以自选，磅数写在拍柄上，当天取。' }],
    [groupBuy, '201', '1003', '场地月卡，四人成团', 'sports-hall-entrance', { money: '199', content: '工作日下午和周末早场通用，一个月内打八次。' }],
    [lesson, '201', '1003', '零基础双打站位课', 'coach-with-beginner', { tags: ['新手友好'], ...court(5), content: '一节课讲清楚谁接前场、谁接后场，以及撞在一起怎么办。' }],
    [lesson, '201', '1003', '发球稳定训练营', 'shuttlecock', { ...court(5), ...next('五', '19:00', '20:30'), content: '一百个发球，录像回放，回家有作业。' }],
    [lesson, '201', '1003', '反手专项，一对二', 'gym-weights', { ...court(2), ...next('二', '20:00', '21:00'), number: '2', money: '180', content: '先练步子，再练手。请穿防滑鞋。' }],
    [knowledge, '201', '1003', '新手买拍，看这三个数就够', 'badminton-racket', { tags: ['新手友好'], content: '重量选4U，平衡点选中间，磅数不要超过24。剩下的钱拿去买球。' }],
    [knowledge, '201', '1005', '打球前的六分钟热身', 'yoga-window gym-weights', { money: '0', content: '脚踝、髋、肩，各两分钟。跳过热身的人，最后都在看台上。', recordings: ['sound/45.wav'] }],
    [order, '201', '1003', '陪练一小时，多球喂到你累', 'coach-with-beginner', { content: '自带球，我带嗓门。' }],
    [order, '201', '1002', '代订周末场地', 'sports-hall-entrance', { payment_method: '1', money: '20', content: '热门时段抢不到？我每天六点起床。' }],
    [share, '201', '1008', '穿了三双球鞋后的真心话', 'running-shoes', { tags: ['新手友好'], content: '鞋底比鞋面重要，脚趾要有一指宽的余地。' }],
    [share, '201', '1001', '从只会捡球到赢第一局', 'shuttlecock badminton-hall', { tags: ['周三夜场'], content: '用了八个周三。' }],
    [share, '201', '1004', '滨江三个球馆对比', 'badminton-hall coffee-after-training', { tags: ['室内'], content: '灯光、地胶、停车，各有输赢。' }],
    [goods, '201', '1011', '训练用尼龙球，一筒六只', 'shuttlecock', { tags: ['新手友好', '耐打'], money: '36', num: '24', specifications: [{ title: '一筒', money: '36', num: '24', color: '白色,黄色' }, { title: '五筒', money: '165', num: '6', color: '白色,黄色' }], content: '打不烂，风大也能练。中速球，室内外都行。' }],
    [goods, '201', '1008', '透气护腕，两只装', 'water-bottle-and-towel', { money: '19.9', num: '40', specifications: [{ title: '均码', money: '19.9', num: '40', color: '黑色,薄荷绿' }], content: '吸汗，可机洗，打完一晚上还是干的。' }],
    [love, '201', '1008', '', 'picnic', { tags: ['真诚', '爱运动'], sex: '2', age: '1998-05-20', city: '杭州市', height: '165', weight: '50', occupation: '插画师', annual_salary: '3', hobby: '羽毛球、露营', introduction: '想找一个输球也会笑的人。', wechat: 'jiajia_draws' }],
    [love, '201', '1002', '', 'road-cycling', { tags: ['真诚', '爱运动'], sex: '1', age: '1996-08-02', city: '杭州市', height: '178', weight: '70', occupation: '产品经理', annual_salary: '5', hobby: '骑行、做饭', introduction: '周末基本在路上，欢迎同路。', wechat: 'ajie-rides' }],
    [love, '201', '1006', '', 'dog-walk', { tags: ['慢热'], sex: '2', age: '1999-07-18', city: '杭州市', height: '162', weight: '48', occupation: '老师', annual_salary: '2', hobby: '遛狗', wechat: 'xiaomi_0718' }],
    [consultation, '201', '1004', '打完球手肘酸，要停多久', 'physiotherapy-room', { content: '不转就不疼，一发力就酸，已经冰敷两天。' }],
    [consultation, '201', '1011', '木地板滑，要换鞋还是换人', 'badminton-hall', { money: '5', content: '认真问。' }],
    [consultation, '201', '1001', '教练课一周几次合适', 'tennis-court', { content: '预算有限，但是想进步。' }],
    [partner, '201', '1002', '周三固定场，缺一位左手', 'badminton-hall', { tags: ['周三夜场', '双打'], content: '右手的已经太多了。' }],
    [partner, '201', '1004', '一起减脂，互相拍打卡照', 'two-runners-meet', { content: '早上七点，江边，先跑再吃早饭。' }],
    [talk, '201', '1003', '听我说说比赛时怎么呼吸', 'yoga-window', { content: '发球前吐气，救球后别憋着。', recordings: ['sound/45.wav'] }],
    [talk, '201', '1008', '三分钟，讲完昨晚的绝杀', 'shuttlecock', { content: '从二十平开始讲。', recordings: ['sound/21.wav'] }],
    [talk, '201', '1002', '开车去球馆的路上录的歌', 'city-lights', { content: '跑调的地方是在过减速带。', recordings: ['sound/12.wav'] }],
    [video, '201', '1001', '慢动作看步伐', 'badminton-hall*', { content: '看左脚，它总是晚半拍。' }],
    [video, '201', '1008', '网前一拍，全场安静', 'shuttlecock*', { content: '安静是因为没人看清。' }],
    [video, '201', '1011', '馆里的最后一盏灯', 'city-lights*', { content: '管理员等我们打完了最后一局。' }],
    [modelCard, '201', '1012', '', 'yoga-window', { sex: '2', height: '172', weight: '52', three_dimensional: '84/60/88', shoe_size: '38', introduction: '运动品牌平面，可外拍。' }],
    [modelCard, '201', '1009', '', 'swimming-lanes', { sex: '1', height: '185', weight: '78', three_dimensional: '102/80/98', shoe_size: '44', introduction: '游泳、健身方向。' }],
    [modelCard, '201', '1010', '', 'picnic', { sex: '2', height: '168', weight: '50', three_dimensional: '82/62/88', shoe_size: '37', introduction: '瑜伽服饰，周末有空。' }],
    [task, '201', '1003', '', 'badminton-hall', tasks('拍一张夜场合影，人脸都要在', '5', '10')],
    [task, '201', '1002', '', 'old-town', tasks('给新人写一句欢迎词', '1', '20')],
    [task, '201', '1001', '', 'board-game-night', tasks('帮忙统计下周人数', '2', '5')],
    [massage, '201', '1010', '', 'yoga-window', { ...services(['赛后小腿放松', '128', '40'], ['肩颈放松', '168', '60']), content: '瑜伽老师，学过五年运动康复。上门，自带按摩床。' }],
    [massage, '201', '1012', '', 'gym-weights', { ...services(['肩背筋膜舒缓', '158', '50']), content: '做过两年球队随队放松，手劲不小，疼了就说。' }],
    [massage, '201', '1010', '', 'forest-tent', { ...services(['球局团体放松，三人起约', '98', '30']), content: '打完球直接在场边做，每人半小时。' }],
    [information, '201', '1007', '体育馆停车场周三维修，改停江边', 'city-lights', { ...venues.parking(), content: '体育馆停车场周三维修，请停江边，从江南大道进，走路五分钟。' }],
    [information, '201', '1011', '捡到一支红色水壶', 'water-bottle-and-towel', { ...venues.binjiangHall('前台'), content: '捡到一支红色水壶，壶身有一只小猫贴纸，放在前台了。' }],
    [information, '201', '1003', '地铁六号线末班车 22:40', 'city-marathon', { ...venues.metro(), content: '地铁六号线末班车 22:40，最后一局请看表。' }],
  ]
}
