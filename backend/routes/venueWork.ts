/*
 * Lets a venue see its customers, begin their reservations and manage its equipment. Customer rows
 * come from the reservations booked with the venue, with each state mapped to the code the client
 * filters by. Equipment is one list shared by all owners, so ownEquipment narrows it before
 * anything is shown, edited or deleted. Sent items pass through checked before they are added or
 * laid over stored ones.
 */
import type { Customer, Form, Equipment as SentEquipment, VenueWorkEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import type { Reservation } from '../world/reservations/reservations'
import { toCents, toYuan } from '../../contract/money'
import { refuse } from '../handler'
import { stamp } from '../world/clock'
import { countedPage } from '../world/pages'
import { personOf } from '../world/people/people'
import { applicationOf, venues } from '../world/providers/applications'
import { equipment, periodsOf } from '../world/reservations/equipment'
import { bookedWith, ownReservation, timesOf } from '../world/reservations/provided'
import { isOpen, isTaking, reservations } from '../world/reservations/reservations'
import { start } from '../world/reservations/steps'
import { nextId } from '../world/table'

/**
 * In the customer list coo '0' takes every state; another value must equal the mapped code.
 */
export const venueWork: Handlers<keyof VenueWorkEndpoints> = {
  'GET /venue-home/my-customer-list': ({ user, params }) =>
    countedPage(bookedWith(user.user_id, 'venue').filter(({ state }) => params.coo === '0' || states[state] === params.coo), params, customerOf),
  'POST /venue-home/customer-confirm': ({ user, params }) => {
    start(ownReservation(user.user_id, 'venue', params.order_id, 'paid'))
    return ''
  },

  'GET /home/equipment-list': ({ user }) => ({
    list: ownEquipment(user.user_id).map(({ owner, ...item }) => item),
    appointment_time: periodsOf(user.user_id).map(period => ({ ...period, select: '1' })),
  }),
  'POST /home/equipment-operate': ({ user, params }) => {
    const { user_id: owner } = user
    if (!applicationOf(venues, owner)?.passed)
      refuse(2001, '请先完成场馆入驻')
    if (params.code === '3')
      return remove(owner, params.id ?? [])
    // Everything sent is checked before the first write, so one bad item leaves the list as it
    // was.
    const told = (params.device_information ?? []).map(item => checked(owner, item))
    if (params.code === '1') {
      // Each item is pushed before the next id is asked for. The ids go back joined by commas,
      // such as '7,8'.
      return told.map((item) => {
        const id = nextId(equipment)
        equipment.push({ ...item, owner, id })
        return id
      }).join()
    }
    // All the items are looked up before one is changed, so a deleted one stops the edit as a
    // whole.
    const own = told.map(({ id }) => ownEquipment(owner).find(item => item.id === id) ?? refuse(2001, '该设备已被删除，请刷新后再试'))
    // Both arrays share their order, so the index pairs them. The checked item has no owner field,
    // so the stored owner stays.
    own.forEach((item, index) => Object.assign(item, told[index]))
    return ''
  },
}

const ownEquipment = (owner: string) => equipment.filter(item => item.owner === owner)

function checked(owner: string, { id = '', name, details, path, money, quantity, working_period = [] }: Form<SentEquipment>) {
  const known = periodsOf(owner).map(({ id }) => id)
  // The negated comparison also refuses money that comes out as NaN. A quantity runs from 1 to
  // 9999 without leading zeros.
  if (!name || name.length > 15 || !details || details.length > 500 || !path || !(toCents(money) > 0) || !/^[1-9]\d{0,3}$/.test(quantity))
    refuse(2001, '请完善设备信息')
  // Periods that this owner does not have are dropped without a refusal.
  return { id, name, details, path, money, quantity, working_period: working_period.filter(id => known.includes(id)) }
}

function remove(owner: string, ids: string[]) {
  // Ids of other owners' equipment match nothing here and are passed over.
  const gone = ownEquipment(owner).filter(({ id }) => ids.includes(id))
  const isBooked = (reservation: Reservation) => isOpen(reservation) || (reservation.state === 'unpaid' && isTaking(reservation))
  const booked = gone.find(({ id }) => reservations.some(other => other.equipment === id && isBooked(other)))
  if (booked)
    refuse(2001, `${booked.name}还有未完成的预约，暂时不能删除`)
  // The imported array is emptied and refilled in place, so other holders of it see the change.
  // The filter runs before splice does, while the items are still there.
  equipment.splice(0, equipment.length, ...equipment.filter(item => !gone.includes(item)))
  return ''
}

/** Nobody came: it was never begun. */
const states: Partial<Record<Reservation['state'], string>> = { paid: '1', missed: '1', started: '2', completed: '3', refunded: '4' }

function customerOf(reservation: Reservation): Customer {
  const { id, at, state, user_id, tel, title, hours, cents } = reservation
  // The duration adds up milliseconds and divides by those in an hour: three half hours are
  // 5,400,000 / 3,600,000 = 1.5.
  return {
    id,
    creation_time: stamp(at),
    state: states[state]!,
    is_expire: state === 'missed' ? '1' : '0',
    user_name: personOf(user_id)!.name,
    tel,
    title,
    time: timesOf(reservation),
    duration: `${hours.reduce((sum, { start, end }) => sum + end - start, 0) / 3_600_000}小时`,
    total_money: toYuan(cents),
    payment: toYuan(cents),
  }
}
