import type { Content } from './content'
import { contentKind, eventKinds } from '../../../contract'
import { toCents } from '../../../contract/money'

const { activity, knowledge, order, goods, consultation, task } = contentKind
const priced: string[] = [...eventKinds, knowledge, order, goods, consultation, task]

/** What one of it costs, in cents. */
export const priceOf = ({ money }: Pick<Content, 'money'>) => toCents(money) || 0

/** What it costs to reach an author where the form asks for numbers, but for no price. */
export const contactPrice: Partial<Record<Content['label_id'], string>> = { [contentKind.modelCard]: '9.9', [contentKind.information]: '9.9' }

/** A coin is worth ten cents. */
export const coinsOf = (content: Pick<Content, 'money'>) => Math.ceil(priceOf(content) / 10)

/** Its price in words, in yuan and in coins; '' for what is never sold. */
export function priceTexts(content: Content): [yuan: string, coins: string] {
  const { label_id, payment_method } = content
  if (!priced.includes(label_id))
    return ['', '']
  if (eventKinds.includes(label_id) && payment_method === '2')
    return ['发起人付费', '发起人付费']
  if (!priceOf(content))
    return ['免费', '免费']
  const each = label_id === activity ? '/人' : ''
  return [`￥${priceOf(content) / 100}${each}`, `${coinsOf(content)}金币${each}`]
}
