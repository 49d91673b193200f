import type { OrderKindDetails } from '@contract'
import { contentKind as kind } from '@contract'

export type Offer = 'signUp' | 'call' | 'takeTasks' | 'reach' | 'book' | 'chat'
  /** Not a button: the author's numbers can be read. */
  | 'numbers'
  /** Not a button: the neighbours in a series. */
  | 'issues'

const hasNumbers = ({ wechat, tel }: OrderKindDetails) => !!(wechat || tel)
const isLabel = (...labels: string[]) => ({ label_id }: OrderKindDetails) => labels.includes(String(label_id))

/** What others than the author can do, the most important first. The first line that fits counts. */
const lines: [fits: (item: OrderKindDetails) => boolean, offers: Offer[]][] = [
  [isLabel(kind.order), ['signUp', 'chat']],
  [isLabel(kind.consultation, kind.talk), ['call']],
  [isLabel(kind.task), ['takeTasks']],
  [({ money, buy_static }) => !!money && Number(money) <= 0 && buy_static === '0', ['chat']],
  [item => item.buy_static === '1' && hasNumbers(item), ['numbers', 'chat']],
  [item => item.buy_static === '0' && Number(item.money) > 0 && hasNumbers(item), ['reach', 'chat']],
  [isLabel(kind.massage), ['book', 'chat']],
  [() => true, ['issues', 'chat']],
]

export const offersOf = (item: OrderKindDetails) => lines.find(([fits]) => fits(item))![1]
