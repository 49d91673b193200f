import type { OrderBlock } from '../../../contract'
import type { Content } from '../content/content'
import type { SignUp, Stage } from '../deals/signUps'
import type { Waiting } from '../money/overdue'
import type { Order } from './order'
import { contentKind, isPayer, partState, partStatesFor } from '../../../contract'
import { toYuan } from '../../../contract/money'
import { refuse } from '../../handler'
import { contentOf, titleOf } from '../content/contents'
import { priceOf } from '../content/price'
import { contentsBy } from '../content/publishing'
import { moneyOf, signUps, signUpsFor } from '../deals/signUps'
import { giveBack, handOn, heldFor } from '../money/ledger'
import { review } from '../opinions/reviews'
import { personOf } from '../people/people'
import { itemOf } from './order'
import { tell } from './tell'

const hasEnded = ({ stages }: SignUp) => stages.length > 0 && stages.every(({ paid }) => paid)

/** Each side says for itself what it thinks. */
function codeOf(signUp: SignUp, reader: string) {
  if (hasEnded(signUp))
    return signUp.reviewedBy?.includes(reader) ? '8' : '7'
  return signUp.chosen ? '6' : '1'
}

function blockOf(signUp: SignUp, reader: string): OrderBlock {
  const { id, user_id, cents, stages } = signUp
  const { name = '已注销', picture = '', sex = '' } = personOf(user_id) ?? {}
  return {
    id,
    user_info: { user_id, name, picture, sex },
    main_pay: cents ? '1' : '0',
    code: codeOf(signUp, reader),
    stage_list: stages.map(({ id, cents, state, paid }, index) => ({
      id,
      stage: `第${'一二三'[index]}阶段`,
      money: toYuan(cents),
      code: state,
      payment_status: paid ? '1' : '0',
    })),
  }
}

const otherOf = ({ content, user_id }: SignUp, reader: string) => reader === user_id ? content.user_id : user_id

/** An order with those of its people whom this reader works with. Who was not chosen has nothing to do with its money. */
function orderOf(content: Content, people: SignUp[], reader: string, at: number): Order {
  const all = signUpsFor(content)
  const isGone = !contentOf(content)
  // Nobody can pay any more for what has gone.
  const chosen = people.filter(({ chosen, cents }) => chosen && (cents || !isGone))
  const codes = (isGone ? chosen : people).map(signUp => codeOf(signUp, reader))
  // What one person has paid stays, though its author may ask for another price since.
  const cents = people.length === 1 ? people[0]!.cents : undefined
  return {
    at: Math.max(at, ...people.map(signUp => signUp.at)),
    row: {
      ...itemOf(content, at),
      // What somebody still has to do comes first.
      code: (['7', '6', '8', '1'] as const).find(code => codes.includes(code)) ?? (isGone ? '10' : '0'),
      money: toYuan(cents ?? priceOf(content)),
      payment_method: content.payment_method,
      registration_deadline: content.registration_deadline === '0' ? '随时可报名' : content.registration_deadline,
      reg_num: String(all.length),
      apply_num: String(all.filter(({ chosen }) => chosen).length),
      enroll_people: all.length && !isGone ? String(all.length) : undefined,
      stage: chosen.map(signUp => blockOf(signUp, reader)),
    },
    steps: {
      evaluate(sent) {
        const signUp = chosen.find(({ id }) => id === sent.id)!
        if (codeOf(signUp, reader) !== '7')
          refuse(2001, '订单状态已变化，请刷新后重试')
        review(content, reader, sent)
        signUp.reviewedBy = [...signUp.reviewedBy ?? [], reader]
      },
    },
  }
}

/** Whoever publishes one sees all who work on it, the others only themselves. Work goes on when its circle is gone. */
export function jobOrders(reader: string): Order[] {
  const published = contentsBy(reader).filter(({ label_id }) => label_id === contentKind.order)
  const begun = signUps.filter(({ content, cents }) => cents && content.user_id === reader).map(({ content }) => content)
  return [
    ...[...new Set([...published, ...begun])].map(content => orderOf(content, signUpsFor(content), reader, content.at)),
    ...signUps.filter(({ user_id }) => user_id === reader).map(signUp => orderOf(signUp.content, [signUp], reader, signUp.at)),
  ]
}

/** A part of the work, named by its order, by itself and by whoever does or pays it, for one of the two who share it. */
interface Named { id: string, sid: string, user_id: string }

function partOf({ id, sid, user_id }: Named, reader: string) {
  const signUp = signUps.find(({ content, user_id: taker }) => content.id === id && taker === user_id && [content.user_id, taker].includes(reader)) ?? refuse(2001, '订单不存在')
  const part = signUp.stages.find(({ id }) => id === sid) ?? refuse(2001, '该阶段不存在')
  return { signUp, part, title: `「${titleOf(signUp.content)}」第${'一二三'[signUp.stages.indexOf(part)]}阶段` }
}

export function setPart(named: Named, reader: string, state: string) {
  const { signUp, part, title } = partOf(named, reader)
  const next = partStatesFor(signUp.content, reader).find(code => String(code) === state)
  if (next === undefined || part.state === '2')
    refuse(2001, '该阶段状态已变化，请刷新后重试')
  part.state = `${next}`
  tell(otherOf(signUp, reader), `${title}：${partState[next]}`)
}

/** The last part that is paid ends the work. */
export function payPart(named: Named, reader: string) {
  const { signUp, part, title } = partOf(named, reader)
  if (!isPayer(signUp.content, reader))
    refuse(2001, '只有付款方可以确认付款')
  if (part.paid)
    refuse(2001, '该阶段已付款，请勿重复付款')
  const payee = otherOf(signUp, reader)
  handOn(moneyOf(signUp), [{ user_id: payee, account: 'money', amount: part.cents, title: '约单收入' }], part.cents)
  Object.assign(part, { state: '2', paid: true })
  tell(payee, `${title}已付款：￥${toYuan(part.cents)}`)
}

/** Parts that nobody has paid out. */
export const waitingJobs = (): Waiting[] => signUps.filter(signUp => heldFor(moneyOf(signUp))).map(signUp => ({ since: signUp.at, end: () => forget(signUp) }))

/** Parts that were begun are paid for. The others never were, and where that is all of them, nobody was chosen. */
function forget(signUp: SignUp) {
  const { content, user_id, stages } = signUp
  const payer = isPayer(content, user_id) ? user_id : content.user_id
  const payee = otherOf(signUp, payer)
  const [begun, idle] = [stages.filter(({ state, paid }) => paid || state !== '0'), stages.filter(({ state, paid }) => !paid && state === '0')]
  const earned = sumOf(begun.filter(({ paid }) => !paid))
  const returned = sumOf(idle)
  handOn(moneyOf(signUp), [{ user_id: payee, account: 'money', amount: earned, title: '约单收入' }], earned)
  giveBack(moneyOf(signUp), '约单退款', returned)
  begun.forEach(part => Object.assign(part, { state: '2', paid: true }))
  Object.assign(signUp, begun.length ? { stages: begun, cents: sumOf(begun) } : { stages: [], cents: undefined, chosen: undefined })
  const words = `「${titleOf(content)}」${begun.length ? '已自动确认完成' : '一直没有开始，合作已取消'}`
  tell(payer, `${words}${returned ? `，￥${toYuan(returned)}已退回` : ''}`)
  tell(payee, `${words}${earned ? `，￥${toYuan(earned)}已转入余额` : ''}`)
}

const sumOf = (parts: Stage[]) => parts.reduce((sum, { cents }) => sum + cents, 0)
