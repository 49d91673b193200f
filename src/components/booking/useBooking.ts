import type { PickedSlot, readDay, Slot } from './slots'
import { computed, reactive, ref } from 'vue'
import { onComeBack } from '@/common/onComeBack'
import { formatDate2 } from '@/common/tool/dates'
import { useLoaded } from '@/common/useLoaded'
import { useEvent } from '@/phone/events'
import { toast } from '@/phone/ui'
import { isTaken } from './slots'

type Day = ReturnType<typeof readDay>
const today = () => formatDate2(new Date(), 'yyyy-MM-dd')

/** A provider's day and its hours, and what somebody has chosen of this and of other days. */
export function useBooking(provider: string, read: (day: string) => Promise<Day>, /** Of hours that have no price of their own. */ price?: () => string | undefined) {
  const day = ref(today())
  const picks = ref<PickedSlot[]>([])

  /** Hours belong to their day: while those of another one are on their way there are none. */
  const loaded = useLoaded(async () => {
    const time = day.value
    const data = await readAgain(time)
    return { data: { ...data, day: time } }
  }, { failure: '操作失败，请稍后再试！' })
  const slots = computed(() => loaded.data?.day === day.value ? loaded.data.slots.map(slot => ({ ...slot, money: slot.money ?? price?.() })) : undefined)

  /** What was chosen on that day hears how much of it is still free, and its price. */
  async function readAgain(time: string): Promise<Day> {
    const data = await read(time)
    picks.value = picks.value.map((pick) => {
      const { left = 0, money = pick.money } = data.slots.find(({ id }) => id === pick.id) ?? {}
      return pick.time === time ? { ...pick, left, money } : pick
    })
    return data
  }

  /** Others may have been quicker, on any of the days. */
  async function refresh() {
    const others = new Set(picks.value.map(({ time }) => time).filter(time => time !== day.value))
    await Promise.all([loaded.reload(), ...[...others].map(time => readAgain(time).catch(() => {}))])
  }

  /** Waits for the server's yes; after a no people see what is still free. */
  async function checked(request: Promise<unknown>) {
    try {
      await request
    }
    catch (reason) {
      if (isTaken(reason))
        void refresh()
      throw reason
    }
  }

  const remove = (id: string) => void (picks.value = picks.value.filter(pick => pick.id !== id))

  function toggle(slot: Slot) {
    if (picks.value.some(({ id }) => id === slot.id))
      return remove(slot.id)
    if (!slot.left)
      return toast('当前时间已被预约')
    picks.value = [...picks.value, { ...slot, units: 1 }]
  }

  // Nobody should pay again for hours that they have.
  useEvent('hoursBooked', (booked) => {
    if (booked !== provider)
      return
    picks.value = []
    void loaded.reload()
  })

  onComeBack(() => {
    if (day.value < today())
      day.value = today()
    void refresh()
  })

  return reactive({
    day,
    picks,
    slots,
    loaded,
    checked,
    toggle,
    remove,
    choose(chosen: string) {
      day.value = chosen
      void loaded.reload()
    },
  })
}

export type Booking = ReturnType<typeof useBooking>
