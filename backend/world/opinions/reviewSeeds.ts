/*
 * Builds the reviews and the talk about them that the world starts with. Reviews are written as
 * short rows and expanded into full records, while comments point back to them by id. Those ids
 * come from the position of a row, so the two lists have to be changed together. Times are counted
 * back from now, which keeps the seeds recent whenever they are built.
 */
import type { Comment } from './comments'
import type { ProviderReview } from './providerReviews'
import { cover, film } from '../../pictures/address'
import { daysAgo, minutesAgo } from '../clock'

/** The newest first. */
export function reviewSeeds(): ProviderReview[] {
  // `label` holds label ids parted by commas, `pictures` names parted by spaces. Without a `code`
  // a row is about the venue.
  type Seed = [from: string, at: number, star: number, label: string, likes: number, pictures: string, content: string, code?: ProviderReview['code']]
  const rows: Seed[] = [
    ['1004', minutesAgo(95), 5, '1,4', 6, 'badminton-hall shuttlecock', '三号场地胶是新换的，跳起来不滑。晚上八点以后人少，停车走西门。'],
    ['1002', daysAgo(1, '21:40'), 4.5, '2,5', 3, '', '灯光不刺眼，高远球也看得清。前台借的拍子居然是新手胶face[强]'],
    ['1009', daysAgo(1, '18:05'), 5, '1,2,3', 11, 'table-tennis', '第一次来，本来只想打一个小时，结果从下午打到了关灯。\n\n说说细节：场地每片之间隔得很开，不会捡球捡到别人脚下；空调不对着球路吹；更衣室有热水，吹风机四个都能用；前台的阿姨会提醒你换室内鞋，忘带了可以租，十块钱，洗过的。唯一的小问题是周末下午三点左右停车场会满，建议坐地铁，B口出来走五分钟就到。\n\n下周已经约好了，同一片场地，同一群人face[呲牙]'],
    ['1008', daysAgo(2, '20:30'), 5, '5', 2, 'coffee-after-training', '打完球在门口喝一杯，老板记得我不加糖face[咖啡]'],
    ['1006', daysAgo(3, '19:15'), 4, '5,6', 1, '', '新手也没人嫌弃，隔壁场的大哥还教了我发球。'],
    ['1011', daysAgo(5, '22:10'), 4.5, '3', 4, 'badminton-racket', '二楼靠窗两张球台是新的，弹跳很准。'],
    ['1012', daysAgo(6, '9:20'), 5, '1,6', 2, '', '早场安静，一个人练发球也自在。'],
    ['1005', daysAgo(8, '21:00'), 3, '4', 0, '', '场地没话说，就是周六晚上等了二十分钟才空出来。'],
    ['1013', daysAgo(9, '17:45'), 5, '1,5', 5, '', '带了十二个学员来训练，两片场连着给，老板很上心。'],
    ['1010', daysAgo(12, '20:00'), 4.5, '2', 1, '', '木地板上做拉伸也舒服。'],
    ['1001', daysAgo(15, '22:30'), 5, '1,2,4', 3, 'shuttlecock coffee-after-training badminton-hall sports-hall-entrance', '每周三固定来，已经第三个年头了。'],
    ['1003', daysAgo(20, '12:00'), 5, '3,5', 7, '', '作为教练说一句：这里的灯是我在滨江见过最舒服的。'],
    ['1001', daysAgo(4, '21:50'), 5, '1,4', 4, 'group-lesson-yoga', '反手终于会发力了。陈教练会先看你打十分钟，再只说一个问题，不会一下子全改。', '0'],
    ['1002', daysAgo(11, '20:20'), 4.5, '2,5', 1, '', '双打轮转讲了三遍，第三遍终于听懂了face[捂脸]', '0'],
  ]
  // Ids count down: of 14 rows the first gets '14' and the last '1'. A row added at the top leaves
  // the other ids alone, but one added at the end raises them all by one, and the comments in
  // `reviewTalk` would then hang on the wrong reviews. An empty `pictures` splits into one empty
  // name, which the filter removes. Likes come from '1013' downwards, so 3 likes are '1013',
  // '1012' and '1011'.
  return rows.map(([from, at, star, label, likes, pictures, content, code = '1'], index): ProviderReview => ({
    id: String(rows.length - index),
    order: `seed ${index}`,
    code,
    provider: code === '0' ? '1003' : '1007',
    from,
    star,
    content,
    label: label.split(','),
    pic: pictures.split(' ').filter(Boolean).map(cover),
    // One of them has moving pictures.
    video: from === '1002' && code === '1' ? [film('badminton-hall')] : [],
    at,
    likedBy: Array.from({ length: likes }, (_, like) => String(1013 - like)),
  }))
}

/** What is said to them, the newest first. */
export function reviewTalk(): Comment[] {
  // Replies are written here in the order they were said. The eleven short texts all go to review
  // '12', enough for a second page of comments; steps of 5 modulo 12 give each another author:
  // '1001', '1006', '1011', '1004' and so on.
  const talk: [review: string, from: string, text: string, ...replies: [from: string, to: string, text: string][]][] = [
    ['14', '1007', '谢谢安安！西门下周再多划六个车位。', ['1004', '1007', '太好了，正愁周末停不下face[鼓掌]'], ['1007', '1004', '周末见'], ['1002', '1007', '东门能停电动车吗？'], ['1007', '1002', '能，有棚，能充电。']],
    ['14', '1006', '三号场在哪边？'],
    ...['一口气看完了，下周也去', '从下午打到关灯，膝盖还好吗face[偷笑]', '室内鞋36码有吗？', 'B口出来右转还是左转？', '更衣室有柜子锁吗', '下次叫上我', '写得比官网清楚', '空调不对着吹这点太重要了', '阿姨人真的好', '热水晚上十点还有吗？', '周末三点确实停不进去'].map((text, index) => ['12', String(1001 + (index * 5) % 12), text] as [string, string, string]),
    ['12', '1007', '大鹏你这篇我打印出来贴前台了face[呲牙]', ['1009', '1007', '稿费用球抵吧']],
    ['7', '1007', '周六高峰确实挤。现在可以提前约好时段，到了直接上场。'],
    ['2', '1003', '进步是你自己练出来的，周四继续。'],
  ]
  // `on` must be spelled as `reviewKey` spells it, or the review will not find its comments. The
  // first comment is 12 minutes old and its four replies 10, 9, 8 and 7. They are then reversed to
  // lie newest first, the order that `repliesTo` expects and turns round again.
  return talk.map(([review, from, text, ...replies], index) => ({
    id: String(8500 + index),
    on: `review ${review}`,
    from,
    text,
    at: minutesAgo(12 + index * 9),
    replies: replies.map(([from, to, text], reply) => ({ id: `${8500 + index}${reply}`, from, to, text, at: minutesAgo(10 + index * 9 - reply) })).reverse(),
  }))
}
