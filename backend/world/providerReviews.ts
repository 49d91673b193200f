import { serviceSays } from '../companion'
import { cover, film } from '../pictures/address'
import { tip } from './circleTips'
import { daysAgo, minutesAgo } from './clock'
import { personOf } from './people'
import { nextId, table } from './table'

interface Booked {
  /** What was booked: whoever thinks again says something else of it. */
  order: string
  /** As what: '0' a coach, '1' a venue. One person can be both. */
  code: '0' | '1'
  provider: string
  /** Who had booked. */
  from: string
}

interface Said {
  /** 1 to 5, in halves. */
  star: number
  content: string
  /** Ids of labels. */
  label: string[]
  pic: string[]
  video: string[]
}

/** What somebody says of a coach or a venue. */
export interface ProviderReview extends Booked, Said { id: string, at: number, likedBy: string[] }

/** The newest first. */
export const providerReviews = table<ProviderReview>(seeds)

/** Keeps what somebody says of their order. Coaches hear of it: no page of theirs lists it. */
export function reviewProvider(booked: Booked, said: Said): ProviderReview {
  const { order, code, provider, from } = booked
  const known = providerReviews.find(review => review.order === order && review.code === code && review.from === from)
  if (known)
    return Object.assign(known, said)
  const review = { ...booked, ...said, id: nextId(providerReviews), at: Date.now(), likedBy: [] }
  providerReviews.unshift(review)
  if (code === '0')
    serviceSays(provider, { message: `${personOf(from)?.name ?? '学员'}评价了您的课程`, ...tip([['查看评价', 'subPack/comment/details', `&id=${review.id}`]]) })
  return review
}

function seeds(): ProviderReview[] {
  type Seed = [from: string, at: number, star: number, label: string, likes: number, pictures: string, content: string, code?: Booked['code']]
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
