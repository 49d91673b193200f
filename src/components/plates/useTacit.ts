import { reactive } from 'vue'
import { toast } from '@/phone/ui'

/** A tacit match: whoever wants to do the same thing in the same month. Both have to be chosen. */
export function useTacit() {
  const tacit = reactive({
    open: false,
    month: '',
    wish: '',
    /** What is shown: it changes only once both are there. */
    found: undefined as { month: string, wish: string } | undefined,
    /** Closed by hand, half a choice is dropped. */
    show(open: boolean) {
      tacit.open = open
      if (!open && !(tacit.month && tacit.wish))
        tacit.clear()
    },
    chooseMonth(month: string) {
      tacit.month = month
      if (tacit.wish && month)
        search()
    },
    chooseWish(wish: string) {
      tacit.wish = wish
      tacit.month ? search() : toast('请选择预计时间！')
    },
    clear() {
      Object.assign(tacit, { month: '', wish: '', found: undefined })
    },
  })

  function search() {
    tacit.found = { month: tacit.month, wish: tacit.wish }
    tacit.open = false
  }
  return tacit
}

export type Tacit = ReturnType<typeof useTacit>
