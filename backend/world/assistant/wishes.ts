import { daysAgo } from '../clock'

/** What people can have otherwise in a text. */
export interface Plan {
  /** How many sentences stand between the first and the last. */
  middles: number
  /** 一 to 六, 日. */
  weekday: string
  hours: [from: string, to: string]
  price: number
}

export const usual: Plan = { middles: 2, weekday: '六', hours: ['14:00', '16:00'], price: 38 }

interface Wish {
  asked: RegExp
  change: (plan: Plan, said: string) => Partial<Plan>
  /** Only events have a time and a price. */
  ofEvents?: true
}

const week = '日一二三四五六'
const dayAfter = (weekday: string) => week[(week.indexOf(weekday) + 1) % 7]!
const inDays = (days: number) => week[new Date(daysAgo(-days, '12:00')).getDay()]!

const wishes: Wish[] = [
  { asked: /短|精简|简单|少写/, change: () => ({ middles: 0 }) },
  { asked: /长一?[点些]|详细|具体|多写/, change: () => ({ middles: 4 }) },
  { asked: /(?:周|星期|礼拜)([一二三四五六日天])/, change: (_, day) => ({ weekday: day === '天' ? '日' : day }), ofEvents: true },
  { asked: /明天/, change: () => ({ weekday: inDays(1) }), ofEvents: true },
  { asked: /后天/, change: () => ({ weekday: inDays(2) }), ofEvents: true },
  { asked: /[换改][个一]*[天日]|别的日子|另一天/, change: ({ weekday }) => ({ weekday: dayAfter(weekday) }), ofEvents: true },
  { asked: /早上|上午/, change: () => ({ hours: ['09:00', '11:00'] }), ofEvents: true },
  { asked: /下午/, change: () => ({ hours: ['14:00', '16:00'] }), ofEvents: true },
  { asked: /晚上/, change: () => ({ hours: ['19:00', '21:00'] }), ofEvents: true },
  { asked: /免费|不收/, change: () => ({ price: 0 }), ofEvents: true },
  { asked: /便宜|省钱|少收/, change: ({ price }) => ({ price: [25, 15, 0].find(less => less < price) ?? 0 }), ofEvents: true },
  { asked: /[换重再]|别的|不一样/, change: () => ({}) },
]

/** The plan as somebody wants it, or what they are told when there is nothing in it that can be done. */
export function follow(plan: Plan, words: string, isEvent: boolean): Plan | string {
  const heard = wishes.filter(({ asked }) => asked.test(words))
  const possible = heard.filter(({ ofEvents }) => isEvent || !ofEvents)
  if (!possible.length)
    return heard.length ? '时间和费用只写在活动里。这里可以写短一点、详细一点，或者换个写法。' : '这个我还不会改。可以说“短一点”“详细一点”“换个写法”，活动还可以说“换一天”“便宜一点”。'
  return possible.reduce((plan, { asked, change }) => ({ ...plan, ...change(plan, words.match(asked)![1] ?? '') }), plan)
}
