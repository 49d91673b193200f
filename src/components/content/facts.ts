/*
 * Turns a card into the short facts and the one button that it shows. Both depend on its kind,
 * which `has` tests by name. `factsOf` lets `linesOf` lay out all that a kind may show, then drops
 * what the card does not fill; `offerOf` decides separately.
 */
import type { ContentCard } from '@contract'
import { contentKind } from '@contract'

export interface Fact { icon?: string, text?: string | number }

/**
 * Ids are compared as text, so a numeric `label_id` matches too. A card without one matches no
 * kind and is laid out like an event.
 */
const has = (...names: (keyof typeof contentKind)[]) => ({ label_id }: Partial<ContentCard>) => names.some(name => contentKind[name] === String(label_id))
const isOrder = has('order')
const isGoods = has('goods')
const isHomeService = has('massage')
/** Kinds that nobody comes to at a place and time. */
const isWords = has('knowledge', 'share', 'consultation', 'partner', 'talk', 'video', 'modelCard', 'task', 'information')

/** When, where and for whom, line by line. */
export function factsOf(card: Partial<ContentCard>): Fact[][] {
  const place: Fact = { icon: 'map-pin', text: card.address }
  const undecided = card.address === '待定'
  // Facts go first, then the lines that this has emptied. A `number` of 0 is dropped like a
  // missing one.
  return linesOf(card, place, undecided).map(line => line.filter(({ text }) => text)).filter(line => line.length)
}

function linesOf(card: Partial<ContentCard>, place: Fact, undecided: boolean): Fact[][] {
  if (isWords(card))
    return []
  // The fallback keeps this line from vanishing when there is no deadline.
  if (isOrder(card))
    return [[{ icon: 'clock', text: card.registration_deadline || '待定' }]]
  if (isGoods(card)) {
    // Anything but '1', a missing value included, reads as the second wording.
    return [[
      { text: card.free_shipping === '1' ? '包邮' : '不包邮' },
      { text: card.return_without_reason === '1' ? '七天无理由' : '不支持退货' },
      { text: card.expected_shipment === '1' ? '次日发' : '48小时内' },
    ], [{ icon: 'package', text: card.num }]]
  }
  if (isHomeService(card))
    return [[place, { icon: 'navigation-arrow', text: card.distance }]]
  // A known address gets a line to itself. '待定' is short and joins the time instead: with time
  // '周六' the result is one line, '待定' and '周六'.
  return [
    undecided ? [] : [place],
    [...undecided ? [place] : [], { icon: 'clock', text: card.time }, { icon: 'users', text: card.number }, { icon: 'gender-intersex', text: card.sex }],
  ]
}

/** The button that a card has for readers: what it says, and what the page that it opens is told. */
export function offerOf(card: Partial<ContentCard>): { text: string, icon?: string, done?: boolean, query?: Record<string, string> } | undefined {
  if (has('knowledge', 'share', 'partner', 'modelCard', 'information')(card))
    return { text: '联系TA' }
  if (has('consultation', 'talk', 'video')(card))
    return { text: '通话', icon: 'phone' }
  // Of the kinds in `isWords` just tasks get this far.
  if (isWords(card))
    return undefined
  // Bought already: a paid one says so, a free one or one without a readable price has no button.
  if (card.bz?.buy_static === '1')
    return Number.parseFloat(String(card.money)) > 0 ? { text: isOrder(card) ? '已报名' : '已预约', done: true } : undefined
  return { text: isGoods(card) ? '购买' : isOrder(card) ? '报名' : '预约', query: isHomeService(card) ? { showMassage: '1' } : isGoods(card) ? { openPopType: 'pay' } : undefined }
}
