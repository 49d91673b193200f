import type { Form, PaymentStage } from '../../../contract'
import type { Content } from '../content/content'
import { contentKind } from '../../../contract'
import { toCents, toYuan } from '../../../contract/money'
import { refuse } from '../../handler'
import { minutesAgo, stamp } from '../clock'
import { tellCards } from '../content/cards'
import { contentOf, seeded } from '../content/contents'
import { priceOf } from '../content/price'
import { book, held } from '../ledger'
import { tell } from '../myOrders/tell'
import { personOf } from '../people'
import { nextId, table } from '../table'
import { asList, offered } from './offered'

/** A part of the price, paid out once it is done. */
export interface Stage { id: string, cents: number, state: '0' | '1' | '2', paid?: true }

/** Somebody who has signed up for an appointment order. Their price waits in the ledger as `appointment` and this id. */
export interface SignUp {
  id: string
  content: Content
  user_id: string
  at: number
  chosen?: true
  /** What has been paid ahead, in cents. */
  cents?: number
  stages: Stage[]
  /** Who has said what they think of the work. */
  judgedBy?: string[]
}

export const moneyOf = ({ id }: Pick<SignUp, 'id'>) => `appointment ${id}`
/** The work is offered by the author, and whoever wants it pays. */
const isOffered = ({ payment_method }: Content) => payment_method === '2'

export const signUps = table<SignUp>(() => [
  ...signedUp('周六晨跑，跟拍一小时', '1008', '1004', '1009'),
  ...signedUp('陪练一小时，多球喂到你累', '1008', '1002', '1006', '1011', '1004', '1005', '1010', '1012', '1009'),
  // 小林 is in every state: not chosen yet, chosen and to pay, at work, done, and judged.
  ...signedUp('周末帮忙遛狗，一次半小时', '1001'),
  ...signedUp('双打缺个搭档？陪你打一场', '1001').map(signUp => ({ ...signUp, chosen: true as const })),
  ...signedUp('给晨跑队画一张海报', '1001').map(signUp => working(signUp, { id: '1', cents: 5000, state: '2', paid: true }, { id: '2', cents: 10000, state: '1' })),
  ...signedUp('教你用运动手表看心率', '1001').map(signUp => working(signUp, { id: '1', cents: 4000, state: '2', paid: true })),
  ...signedUp('周三收场，帮忙搬球网', '1001').map(signUp => ({ ...working(signUp, { id: '1', cents: 2500, state: '2', paid: true }), judgedBy: ['1001'] })),
].map((signUp, index) => {
  const seeded: SignUp = { ...signUp, id: String(index + 1) }
  const { id, content, user_id, stages } = seeded
  const payer = isOffered(content) ? user_id : content.user_id
  const left = stages.reduce((sum, { cents, paid }) => paid ? sum : sum + cents, 0)
  // Paid through another app, long ago.
  book({ user_id: payer, account: 'outside', amount: -left, title: '约单预付款' }, held(moneyOf({ id }), payer, left))
  return seeded
}))

function signedUp(title: string, ...people: string[]): Omit<SignUp, 'id'>[] {
  return people.map((user_id, index) => ({ content: seeded(title), user_id, at: minutesAgo(40 + index * 95), stages: [] }))
}

function working(signUp: Omit<SignUp, 'id'>, ...stages: Stage[]) {
  return { ...signUp, stages, chosen: true as const, cents: stages.reduce((sum, { cents }) => sum + cents, 0) }
}

export const signUpsFor = (content: Content) => signUps.filter(signUp => signUp.content === content)
tellCards((content, reader) => signUpsFor(content).some(({ user_id }) => user_id === reader))

const appointment = (id: string) => contentOf({ id, label_id: contentKind.order }) ?? refuse(2001, '约单不存在或已删除')

export function signUpFor(id: string, user_id: string) {
  const content = offered(id, contentKind.order, user_id)
  const { registration_deadline: deadline = '0' } = content
  if (deadline !== '0' && deadline < stamp(Date.now()).slice(0, deadline.length))
    refuse(2001, '报名已截止')
  if (signUpsFor(content).some(signUp => signUp.user_id === user_id))
    refuse(2001, '您已报名，请勿重复报名')
  signUps.unshift({ id: nextId(signUps), content, user_id, at: Date.now(), stages: [] })
  tell(content.user_id, `${personOf(user_id)!.name}报名了「${content.title}」`)
}

/** A sign-up that its author can still accept. */
function open(author: string, isMeant: (signUp: SignUp) => boolean): SignUp {
  const signUp = signUps.find(isMeant) ?? refuse(2001, '该报名不存在')
  if (signUp.content.user_id !== author)
    refuse(2001, '只有发布者可以选择合作伙伴')
  return signUp.chosen ? refuse(2001, '您已与对方合作') : signUp
}

/** Gives what the author has to pay first, in cents; nothing where the other side pays. */
export function choose(id: string, author: string, user_id: string): number {
  const content = appointment(id)
  const signUp = open(author, signUp => signUp.content === content && signUp.user_id === user_id)
  if (!isOffered(content))
    return priceOf(content)
  signUp.chosen = true
  tell(user_id, `「${content.title}」选择了您，请先付款`)
  return 0
}

interface Paid { s_id: string, buyer: { user_id: string }, cents: number }

/** Until its author splits the price, it is paid out at once. */
function begin(id: string, cents: number) {
  const signUp = signUps.find(signUp => signUp.id === id)!
  Object.assign(signUp, { chosen: true, cents, stages: [{ id: `${id}1`, cents, state: '0' }] })
  const { content, user_id } = signUp
  tell(isOffered(content) ? content.user_id : user_id, `「${content.title}」对方已付款，可以开始了`)
}

/** Whom the author pays ahead is chosen. */
export const prepayment = {
  title: '约单预付款',
  price: ({ s_id, buyer }: Paid) => priceOf(open(buyer.user_id, ({ id, content }) => id === s_id && !isOffered(content)).content),
  holds: ({ s_id, cents }: Paid) => ({ [moneyOf({ id: s_id })]: cents }),
  then: ({ s_id, cents }: Paid) => begin(s_id, cents),
}

/** Whoever was chosen by somebody who offers work pays for it. */
function due({ s_id, buyer }: Paid) {
  const signUp = signUps.find(({ id, user_id, chosen }) => id === s_id && user_id === buyer.user_id && chosen) ?? refuse(2001, '订单不存在')
  if (signUp.cents)
    refuse(2001, '该订单已支付，请勿重复支付')
  return appointment(signUp.content.id)
}

export const mainPayment = {
  title: '约单付款',
  price: (order: Paid) => priceOf(due(order)),
  holds: ({ s_id, cents }: Paid) => ({ [moneyOf({ id: s_id })]: cents }),
  then: ({ s_id, cents }: Paid) => begin(s_id, cents),
}

const MOST_STAGES = 3

/** Splits what has been paid ahead. */
export function setStages(id: string, author: string, stages: Form<PaymentStage[]>) {
  const signUp = signUps.find(signUp => signUp.id === id && signUp.content.user_id === author && signUp.cents) ?? refuse(2001, '请先支付预付款')
  const parts = asList(stages).map(({ money }) => toCents(money))
  if (signUp.stages.some(({ state, paid }) => state !== '0' || paid))
    refuse(2001, '约单已开始，不能再修改付款阶段')
  if (!parts.length || parts.length > MOST_STAGES || !parts.every(cents => cents > 0))
    refuse(2001, '请完善付款阶段')
  if (parts.reduce((sum, cents) => sum + cents, 0) !== signUp.cents)
    refuse(2001, `阶段价格之和必须等于总价格（￥${toYuan(signUp.cents!)}）`)
  signUp.stages = parts.map((cents, index) => ({ id: `${id}${index + 1}`, cents, state: '0' }))
}
