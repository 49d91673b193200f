import type { CoachSlot, Data, Envelope } from '@contract'
import { toCents, toYuan } from '@contract/money'

/** Some time of a day that can be chosen, of a coach or of a venue. */
export interface Slot {
  id: string
  /** `2027-01-08` */
  time: string
  start_time: string
  end_time: string
  /** In yuan, for one unit; not there when nobody has told the price. */
  money?: string
  /** Units that are free: 1 or none of a coach. */
  left: number
}

export interface PickedSlot extends Slot { units: number }

/** Somebody else has been quicker. */
export const isShort = ({ units, left }: PickedSlot) => units > left

/** Why the server says no: somebody else has the hours. */
export const isTaken = (reason: unknown) => (reason as Partial<Envelope> | undefined)?.data === 'no_inventory'

type Answer = Data<'GET', '/coach/reservable-time-slot-list'> | Data<'GET', '/venue/equipment-time-slot-list'>

/** A day's slots with what they are of. Servers answer with a record, with the bare list or with nothing. */
export function readDay(answer: Answer | '' | null, day: string) {
  const { reservable_list, ...thing } = Array.isArray(answer) ? { reservable_list: answer as CoachSlot[] } : answer || {}
  const slots = (reservable_list || []).map((slot): Slot => {
    const { time = day, start_time, end_time, money } = slot
    return { id: slot.id ?? `${time} ${start_time}`, time, start_time, end_time, money, left: 'surplus' in slot ? Number(slot.surplus) : slot.reserve === '1' ? 0 : 1 }
  })
  return { ...thing as { cover?: string, title?: string, name?: string }, slots }
}

/** 90.00 → 90 */
export const brief = (yuan: string) => yuan.replace(/\.00$/, '')

/** In yuan; '' as long as a price is missing. */
export function totalOf(picks: PickedSlot[]): string {
  const cents = picks.reduce((sum, { money, units }) => sum + toCents(money) * units, 0)
  return Number.isNaN(cents) ? '' : brief(toYuan(cents))
}

/** `12-2,13-1`: two units of slot 12 and one of slot 13. */
export const quantityOf = (picks: { id: string, venueCount: number }[]) => picks.map(({ id, venueCount }) => `${id}-${venueCount}`).join()
