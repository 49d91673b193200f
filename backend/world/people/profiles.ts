/*
 * Keeps what people say about themselves, one row per user_id, next to the numbered choice lists
 * those rows point into. A seeded row stores ids instead of texts: `type` holds ids of `labels`,
 * `annual_salary` a value of `salaries`, `occupation` the id of an entry in `occupations` and
 * `industry` that of one of its children. Seeds and newcomers both go through `profile`, which
 * fills in shared defaults. `profileOf` therefore writes as well as reads: the first lookup of an
 * unknown id adds a row.
 */
import type { Occupation, ProfileFields, ProfileVideo } from '../../../contract'
import { cover } from '../../pictures/address'
import { table } from '../table'

/** What a person tells about themselves beside the name, face and sex of their account. */
export interface Profile extends Omit<ProfileFields, 'name' | 'picture' | 'sex'> {
  /**
   * `profileOf` returns the first row with this id, so a second one for the same person would stay
   * unseen there.
   */
  user_id: string
  /** Ids of labels. */
  type: string[]
  background_image: string[]
  background_video: ProfileVideo[]
  audit_status: string
}

/**
 * Ids are positions counted from 1, and the profiles below store them: ['1', '3', '4'] means 羽毛球,
 * 骑行 and 露营. Add new labels at the end, or stored ids point to other sports.
 */
export const labels = ['羽毛球', '篮球', '骑行', '露营', '徒步', '跑步', '瑜伽', '游泳', '网球', '滑雪', '足球', '攀岩', '钓鱼', '飞盘', '桌游', '摄影']
  .map((type, index) => ({ id: String(index + 1), type }))

export const salaries = ['5万以下', '5-10万', '10-20万', '20-30万', '30-50万', '50万以上']
  .map((title, index) => ({ title, value: String(index + 1) }))

/**
 * 学生 is written out because `work` would put 不限 into its empty list of children.
 */
export const occupations: Occupation[] = [
  work('1', '互联网', '产品', '技术', '设计', '运营'),
  work('2', '教育', '教师', '培训'),
  work('3', '体育', '教练', '运动员', '场馆', '瑜伽老师'),
  work('4', '医疗', '医生', '护士'),
  work('5', '金融', '银行', '保险'),
  work('6', '自由职业', '摄影师', '撰稿人'),
  { id: '7', name: '学生', child: [] },
]

export const profiles = table<Profile>(() => [
  profile('1001', '1996-05-20', 178, 68, ['1', '3', '4'], '1', '102', '金牛座', '下班就去球馆，周末环湖。找人一起打球。', cover('badminton-hall'), cover('lakeside-cycling')),
  profile('1002', '1994-08-02', 182, 76, ['2', '3', '11'], '1', '101', '狮子座', '半场三缺一，随叫随到。', cover('street-basketball')),
  profile('1003', '1990-01-12', 168, 55, ['1', '6', '7'], '3', '301', '摩羯座', '国家二级运动员，羽毛球教练八年。', cover('shuttlecock'), cover('river-run')),
  profile('1004', '1999-11-03', 165, 50, ['3', '5', '16'], '6', '601', '天蝎座', '骑车去看海，走路去看山。'),
  profile('1005', '1992-03-25', 180, 80, ['4', '5', '13'], '5', '501', '白羊座', '帐篷、炉子和老歌。'),
  profile('1006', '2000-07-18', 162, 48, ['7', '8', '16'], '7', '', '巨蟹座', '新手，慢慢来。'),
  profile('1007', '1985-12-08', 175, 78, ['1', '9'], '3', '303', '射手座', '球馆老板，欢迎来玩。'),
  profile('1008', '1997-09-30', 166, 51, ['6', '7', '10'], '2', '201', '天秤座', '晨跑六公里，雨天瑜伽。'),
  profile('1009', '1993-06-11', 185, 82, ['2', '8', '12'], '1', '102', '双子座', '能上墙，也能下水。'),
  profile('1010', '1995-10-08', 168, 52, ['4', '7', '10'], '3', '304', '天秤座', '瑜伽老师，周末往山里跑，会煮咖啡。', cover('snowy-summit'), cover('yoga-window'), cover('tea-field')),
  profile('1011', '1991-02-14', 176, 70, ['1', '6', '15'], '1', '102', '水瓶座', '球打不过你，但陪你打到关灯。', cover('table-tennis')),
  profile('1012', '2000-04-12', 165, 50, ['6', '16'], '6', '602', '白羊座', '每天六点半，断桥见。', cover('river-run')),
  profile('1013', '1988-09-02', 183, 79, ['2', '6', '11'], '3', '301', '处女座', '带队十年，最会等人。', cover('football-pitch')),
])

/** Everybody has one; a newcomer's is empty. */
export function profileOf(user_id: string): Profile {
  const known = profiles.find(profile => profile.user_id === user_id)
  if (known)
    return known
  // Positional arguments: `[]` stands for the labels, and no pictures follow.
  const empty = profile(user_id, '', '', '', [], '', '', '', '')
  // `profile` gives everybody the same address and salary, which a newcomer has not told, so they
  // are blanked here. Its other defaults, such as `nationality`, stay.
  profiles.push({ ...empty, province: '', city: '', area: '', address: '', lat: '', lng: '', annual_salary: '' })
  // The push above guarantees a last row, hence the `!`.
  return profiles.at(-1)!
}

function work(id: string, name: string, ...child: string[]): Occupation {
  // Child ids are the parent's id, a 0 and the position: the second child of '1' is '102'. The 不限
  // entry has the same id '-1' under each occupation made here.
  return { id, name, child: [{ id: '-1', name: '不限' }, ...child.map((name, index) => ({ id: `${id}0${index + 1}`, name }))] }
}

function profile(user_id: string, age: string, height: number | string, weight: number | string, type: string[], occupation: string, industry: string, constellation: string, introduction: string, ...background_image: string[]): Profile {
  return {
    user_id,
    original_picture: '',
    age,
    height: String(height),
    weight: String(weight),
    province: '浙江省',
    city: '杭州市',
    area: '西湖区',
    address: '杭州市西湖区',
    lat: '30.2592',
    lng: '120.1302',
    type,
    background_image,
    background_video: [],
    occupation,
    industry,
    annual_salary: '3',
    constellation,
    introduction,
    nationality: '38',
    email: '',
    interest: '',
    excel_type: '',
    audit_status: '1',
  }
}
