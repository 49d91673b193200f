import type { OrderKindDetails } from '@contract'
import { contentKind as kind } from '@contract'

export type Offer = 'signUp' | 'call' | 'takeTasks' | 'reach' | 'book' | 'chat'
  /** Not a button: the author's numbers can be read. */
  | 'numbers'
  /** Not a button: the neighbours in a series. */
  | 'issues'

const hasNumbers = ({ wechat, tel }: OrderKindDetails) => !!(wechat || tel)
/** What has no price at all is not free. */
const isFree = ({ money = '' }: OrderKindDetails) => String(money) !== '' && Number(money) <= 0
const isLocked = ({ buy_static }: OrderKindDetails) => String(buy_static) === '0'
const isLabel = (...labels: string[]) => ({ label_id }: OrderKindDetails) => labels.includes(String(label_id))

/** What others than the author can do, the most important first. The first line that fits counts. */
const lines: [fits: (item: OrderKindDetails) => boolean, offers: Offer[]][] = [
  [isLabel(kind.order), ['signUp', 'chat']],
  [isLabel(kind.consultation, kind.talk), ['call']],
  [isLabel(kind.task), ['takeTasks']],
  [item => isFree(item) && isLocked(item), ['chat']],
  [item => item.buy_static === '1' && hasNumbers(item), ['numbers', 'chat']],
  [item => isLocked(item) && Number(item.money) > 0 && hasNumbers(item), ['reach', 'chat']],
  [isLabel(kind.massage), ['book', 'chat']],
  [() => true, ['issues', 'chat']],
]

export const offersOf = (item: OrderKindDetails) => lines.find(([fits]) => fits(item))![1]
