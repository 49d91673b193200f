import type { Content } from '../content/content'
import { daysAgo, minutesAgo } from '../clock'
import { tellCards } from '../content/cards'
import { seeded } from '../content/contents'
import { book, held } from '../money/ledger'
import { table } from '../table'

/** A part of the price, paid out once it is done. */
export interface Stage { id: string, cents: number, state: '0' | '1' | '2', paid?: true }

/** Somebody who has signed up for a job. Its price waits in the ledger as `job` and this id. */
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
  reviewedBy?: string[]
}

export const moneyOf = ({ id }: Pick<SignUp, 'id'>) => `job ${id}`
/** The work is offered by the author, and whoever wants it pays. */
export const isOffered = ({ payment_method }: Content) => payment_method === '2'

export const signUps = table<SignUp>(() => [
  ...signedUp('周六晨跑，跟拍一小时', '1008', '1004', '1009'),
  ...signedUp('陪练一小时，多球喂到你累', '1008', '1002', '1006', '1011', '1004', '1005', '1010', '1012', '1009'),
  // 小林 is in every state: not chosen yet, chosen and to pay, at work, done, and reviewed.
  hers('周末帮忙遛狗，一次半小时', 1),
  { ...hers('双打缺个搭档？陪你打一场', 2), chosen: true as const },
  working(hers('给晨跑队画一张海报', 4), { id: '1', cents: 5000, state: '2', paid: true }, { id: '2', cents: 10000, state: '1' }),
  working(hers('教你用运动手表看心率', 5), { id: '1', cents: 4000, state: '2', paid: true }),
  { ...working(hers('周三收场，帮忙搬球网', 8), { id: '1', cents: 2500, state: '2', paid: true }), reviewedBy: ['1001'] },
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

function hers(title: string, days: number): Omit<SignUp, 'id'> {
  return { content: seeded(title), user_id: '1001', at: daysAgo(days, '12:20'), stages: [] }
}

function working(signUp: Omit<SignUp, 'id'>, ...stages: Stage[]): Omit<SignUp, 'id'> {
  return { ...signUp, stages, chosen: true, cents: stages.reduce((sum, { cents }) => sum + cents, 0) }
}

export const signUpsFor = (content: Content) => signUps.filter(signUp => signUp.content === content)
tellCards((content, reader) => signUpsFor(content).some(({ user_id }) => user_id === reader))
