import type { Appointment, GoodsPurchase, OrderRow, PartnerBooking, Purpose } from '@contract'
import type { PaymentOrder, TaskCard } from './request'
import { appointmentState, contentKind, purpose } from '@contract'
import { toCents } from '@contract/money'
import { $http } from '@/common/api/api'
import { isFull } from '@/common/api/neat'
import { isTold, isUnanswered } from '@/common/feedback'
import { listOf, parseRecord, sameId } from '@/common/tool/data'
import { findRow } from '@/common/usePagedList'
import { useLocationStore } from '@/store/modules/location'
import { totalOf } from './request'
import { entriesOf, monthsNow } from './statement'

/** How long people wait for a record, in milliseconds. */
export const PATIENCE = 10_000

/** How the seller's record tells that something is paid for. */
interface Proof<P extends Purpose> {
  /** What is there for the payment: an order's number, or just that it is so. Nothing: it has not arrived. `before`: what was there. */
  of: (order: PaymentOrder<P>, before?: string[]) => Promise<unknown[]>
  /** People can buy the same thing again: only what has come since counts. */
  repeats?: true
  /** It comes only by looking: the payment is not forgotten before the server has said no. */
  needsLook?: true
  /** Nobody can take it away again: another app's word is enough. */
  stays?: true
  /** What is paid for, unless it is the order's `id`. */
  about?: (order: PaymentOrder<P>) => unknown
  /** In which size, at which hour: another one is another purchase. */
  choice?: (order: PaymentOrder<P>) => unknown
  /** Told when it arrives late. */
  words?: (order: PaymentOrder<P>) => string
}

const when = (isPaid: boolean | undefined) => isPaid ? ['paid'] : []

const orders = async (page: number) => (await $http.get('/home/lug-activity-recruit', { code: '0', search: '', page, num: '10' })).data

/**
 * What somebody has ordered of one thing since `before`, the latest first; at first, their latest orders of any kind. Rows
 * without a number can change their place. '0' is not paid yet.
 */
async function ordersOf(label: string, id: string | number, before: string[] | undefined, isMeant: (row: OrderRow) => boolean) {
  const numberOf = ({ label_code, code, commodity_buy_id, buy_id, application_id }: OrderRow) => {
    const number = sameId(code, 0) ? '' : commodity_buy_id ?? buy_id ?? application_id ?? ''
    return !number || sameId(label_code, label) ? number : `${label_code} ${number}`
  }
  const rows: OrderRow[] = []
  const known = await findRow(async (page) => {
    const answer = await orders(page)
    rows.push(...listOf(answer.list))
    return answer
  }, row => before?.length ? before.includes(numberOf(row)) : !!numberOf(row))
  const since = before?.length ? rows.slice(0, known && rows.indexOf(known)) : rows
  return since.filter(row => !before || (sameId(row.label_code, label) && sameId(row.id, id) && isMeant(row))).map(numberOf).filter(Boolean)
}

/** `code`: '2' those that are in progress. */
function findAppointment(isMeant: (appointment: Appointment) => boolean, code = '0') {
  return findRow(async page => (await $http.get('/home/my-lug', { code, search: '', page, num: '10' })).data, isMeant)
}

const timeOf = (text = '') => Date.parse(text.replaceAll('-', '/'))

/** The appointment that somebody has made with this booking. */
export function findBooked({ lug_user_type_id, lug_user_type_user_id, start_time }: PartnerBooking): Promise<Appointment | undefined> {
  return findAppointment(appointment => sameId(appointment.lug_user_type_id, lug_user_type_id)
    && sameId(appointment.chat_user_id, lug_user_type_user_id) && timeOf(appointment.start_time) === timeOf(start_time), '2')
}

const { unpaid, cancelled, paid, started, completed, evaluated, afterSales } = appointmentState

const hours: Proof<typeof purpose.coachOrder | typeof purpose.venueOrder> = {
  // The same hours have another number at each try.
  of: async ({ id }) => Number((await $http.get('/home/order-detail', { order_id: String(id) })).data.pay_type) > 0 ? [id] : [],
  about: ({ hours }) => hours,
  words: () => '您的预约已支付成功',
}

const sizeOf = ({ specifications: { title, color }, num }: Pick<GoodsPurchase, 'specifications' | 'num'>) => [title, color, num].join(' ')
/** The server words the day in its own way. */
const clockOf = (text = '') => text.match(/\d+:\d+/)?.[0]

const proofs: { [P in Purpose]?: Proof<P> } = {
  [purpose.coachOrder]: hours,
  [purpose.venueOrder]: hours,
  [purpose.recruit]: {
    // An order is there before it is paid for.
    async of({ recruit }) {
      const { order_num, pay_time } = (await $http.get('/home/my-recruit-detail', { recruit_id: recruit })).data
      return pay_time ? [`${order_num} ${pay_time}`] : []
    },
    about: ({ recruit }) => recruit,
    repeats: true,
  },
  [purpose.coins]: {
    // They are spent and given meanwhile: how many there are tells nothing, but each that comes has its entry.
    async of({ coins }) {
      const found = await Promise.all(monthsNow().map(async (month) => {
        const recharges = (await entriesOf('2', month)).filter(({ balance_record }) => Number(balance_record) === coins)
        return recharges.map((_, index) => `${month} ${index}`)
      }))
      return found.flat()
    },
    about: ({ coins }) => coins,
    repeats: true,
    stays: true,
    words: () => '您之前的购买已到账',
  },
  [purpose.membership]: {
    of: async () => [(await $http.get('/member/get-info', {})).data.expiration_date].filter(Boolean),
    repeats: true,
    stays: true,
    words: () => '您之前的购买已到账',
  },
  [purpose.activity]: {
    of: async ({ id }) => when(['1', '2'].includes(String((await $http.get('/lug-activity/details', { id: String(id) })).data.registration_status))),
  },
  [purpose.applicantBonus]: {
    async of({ beiz }) {
      const { latitude: lat, longitude: lng } = useLocationStore().localState
      const { user_list } = (await $http.get('/lug-activity/application-more', { id: beiz.active_id, code: '1', lat, lng })).data
      return when(applicantsOf(beiz).every(id => listOf(user_list).some(person => sameId(person.id, id) && sameId(person.selected, 1))))
    },
    about: ({ beiz }) => applicantsOf(beiz),
  },
  [purpose.partnerDeposit]: {
    async of({ beiz }) {
      const appointment = await ('id' in beiz ? findAppointment(({ id }) => sameId(id, beiz.id)) : findBooked(beiz))
      return when(appointment && ![unpaid, cancelled].includes(String(appointment.code) as never))
    },
    about: ({ id, partner, start_time }) => [id, partner, timeOf(start_time)],
  },
  [purpose.partnerBalance]: {
    async of({ beiz }) {
      const appointment = await findAppointment(({ id }) => sameId(id, beiz.id))
      return when(appointment && [paid, started, completed, evaluated, afterSales].includes(String(appointment.code) as never))
    },
    about: ({ beiz }) => beiz.id,
  },
  [purpose.knowledge]: {
    of: async ({ id }) => when(sameId((await $http.get('/knowledge/details', { id: String(id) })).data.buy_static, 1)),
  },
  [purpose.fastContact]: {
    of: async ({ id, label_id, from }) => when(sameId((await $http.get(from, { id: String(id), label_id })).data.buy_static, 1)),
  },
  [purpose.orderPrepayment]: {
    async of({ id, item }) {
      const { participants } = (await $http.get('/about-order/details', { id: item, label_id: contentKind.order })).data
      return when(listOf(participants).some(person => sameId(person.id, id) && sameId(person.select, 1)))
    },
  },
  [purpose.activityStage]: {
    async of({ id }) {
      const isMeant = (block: { id: string }) => sameId(block.id, id)
      return when(sameId((await findRow(orders, ({ stage }) => listOf(stage).some(isMeant)))?.stage?.find(isMeant)?.main_pay, 1))
    },
  },
  [purpose.goods]: {
    of: ({ id, beiz }, before) => ordersOf(contentKind.goods, id, before, ({ specifications }) => !specifications || sizeOf(specifications) === sizeOf(beiz)),
    choice: ({ beiz }) => sizeOf(beiz),
    words: ({ beiz: { specifications: { title, color } } }) => `“${[title, color].filter(Boolean).join(' ')}”支付成功`,
    repeats: true,
  },
  [purpose.homeService]: {
    of: ({ id, upper_door_time }, before) => ordersOf(contentKind.massage, id, before, row => !clockOf(row.upper_door_time) || clockOf(row.upper_door_time) === clockOf(upper_door_time)),
    choice: ({ upper_door_time }) => upper_door_time,
    words: ({ upper_door_time }) => `${upper_door_time}的上门服务支付成功`,
    repeats: true,
  },
  [purpose.weChatNumber]: {
    async of({ id, chat, send_time }) {
      const row = await findRow(async (page) => {
        const { sql } = (await $http.get('/live-chat/chat-record', { ...chat, page, num: 20, summary_id: '' })).data
        return { list: sql, more: isFull(sql, 20) && Number(sql[0]?.send_time) >= send_time }
      }, row => sameId(row.id, id))
      return when(sameId(parseRecord(row?.bz ?? '')?.pay_status, 1))
    },
  },
  // The server takes the card once it knows of the money. A second try has another number.
  [purpose.circleRelease]: {
    of: ({ card }) => postCard(card).then(() => [card.key]),
    about: () => '',
    needsLook: true,
    words: () => '您已支付的任务已发布',
  },
}

/** Asking twice posts it once. */
export const postCard = ({ key, SignUrl }: TaskCard) => $http.post('/circle/release-mess', { mess_param: key, SignUrl })

const applicantsOf = ({ id, no_pay_id }: { id: string[], no_pay_id: string[] }) => [...id, ...no_pay_id]

/** What the app doesn't sell has none. */
export const proofOf = ({ type }: PaymentOrder) => (proofs[type] ?? { of: async () => [] }) as Proof<Purpose>

/** The same for two payments that one record tells of. */
export const recordOf = (order: PaymentOrder): string => JSON.stringify([order.type, proofOf(order).about?.(order as never) ?? order.id])

/** The same for two payments of the same: the same thing, size, hour and sum. */
export const sameOf = (order: PaymentOrder): string => JSON.stringify([recordOf(order), proofOf(order).choice?.(order as never), toCents(totalOf(order))])

/** Whether an amount has left an account; nothing where other sums have come or gone since. */
export const hasLeft = (had: number, amount: number, now: number): boolean | undefined => now === had - amount || (now === had ? false : undefined)

/** In cents. */
export const balance = async () => toCents((await $http.get('/home/user-balance', {})).data.currency)

/** What proves that an order is paid for. Nothing while nobody can tell, or the line is too bad for anybody to wait. */
export function proofsFor(order: PaymentOrder, before?: string[], patience = PATIENCE): Promise<string[] | undefined> {
  const proofs = proofOf(order).of(order as never, before).then(found => found.map(String), reason =>
    // To whoever has paid for nothing there, servers say no.
    isTold(reason) || isUnanswered(reason) ? undefined : [])
  return Promise.race([proofs, new Promise<undefined>(resolve => setTimeout(resolve, patience))])
}
