import { reactive, toRaw } from 'vue'
import { topOverlay } from './overlay'

export interface ToastOptions { icon?: 'none' | 'success' | 'error', duration?: number, mask?: boolean }
export interface DialogOptions { title?: string, content: string, confirmText?: string, cancelText?: string, showCancel?: boolean, /** A tap beside it closes it: for questions whose answers both lead on. */ closable?: boolean }

/** What the phone shows above the app; PhoneUi draws it. */
export const ui = reactive({
  toast: undefined as { id: number, title: string, icon: 'none' | 'success' | 'error', mask: boolean, duration: number } | undefined,
  loading: undefined as { title: string, mask: boolean, lasts: boolean } | undefined,
  dialogs: [] as (Required<DialogOptions> & { id: number, answer: (confirmed?: boolean) => void })[],
  sheets: [] as { id: number, items: string[], title: string, answer: (index: number) => void }[],
})

let lastId = 0
let toastTimer: ReturnType<typeof setTimeout> | undefined
/** What draws toasts may come later than the first of them. */
let drawn = true

/** A toast's time begins when it can be seen; touches are held no longer for that. */
export function drawsToasts(now: boolean) {
  drawn = now
  if (now && ui.toast)
    endToast(ui.toast.duration)
}

function endToast(after: number) {
  clearTimeout(toastTimer)
  toastTimer = setTimeout(() => {
    if (drawn)
      ui.toast = undefined
    else if (ui.toast)
      ui.toast.mask = false
  }, after)
}

/** A second toast takes the place of the first. */
export function toast(title: string, { icon = 'none', duration = 1500, mask = false }: ToastOptions = {}) {
  ui.toast = { id: ++lastId, title, icon, mask, duration }
  endToast(duration)
}

/** What is over sooner shows no mark. */
const PATIENCE = 400
let markTimer: ReturnType<typeof setTimeout> | undefined

export const loading = {
  /** A mask holds touches at once. Answers with what takes away this mark, and no later one. */
  show(title = '', { mask = false }: { mask?: boolean } = {}) {
    const mark = { title, mask, lasts: !!ui.loading?.lasts }
    ui.loading = mark
    clearTimeout(markTimer)
    markTimer = setTimeout(() => ui.loading && (ui.loading.lasts = true), PATIENCE)
    return () => {
      if (toRaw(ui.loading) === mark)
        loading.hide()
    }
  },
  hide() {
    clearTimeout(markTimer)
    ui.loading = undefined
  },
}

/** For plain questions on any page, also from outside of pages. Asks one question at a time: later ones wait for their turn. No answer when it is closed without one. */
export function dialog({ title = '', content, confirmText = '确定', cancelText = '取消', showCancel = true, closable = false }: DialogOptions): Promise<boolean | undefined> {
  return ask(ui.dialogs, { title, content, confirmText, cancelText, showCancel, closable })
}

/** The chosen entry's index, -1 when the sheet was closed. */
export function actionSheet(items: string[], { title = '' }: { title?: string } = {}): Promise<number> {
  return ask(ui.sheets, { items, title })
}

function ask<Q extends object, A>(queue: (Q & { id: number, answer: (value: A) => void })[], question: Q): Promise<A> {
  return new Promise((resolve) => {
    const id = ++lastId
    queue.push({
      ...question,
      id,
      answer(value) {
        const at = queue.findIndex(entry => entry.id === id)
        if (at >= 0)
          queue.splice(at, 1)
        resolve(value)
      },
    })
  })
}

/** The phone's back key: true when something above the app took it. */
export function dismissTopmost(): boolean {
  if (ui.dialogs[0])
    ui.dialogs[0].answer()
  else if (ui.sheets[0])
    ui.sheets[0].answer(-1)
  else if (ui.loading?.mask || ui.toast?.mask)
    return true
  else if (topOverlay.value?.leave)
    topOverlay.value.leave()
  else if (topOverlay.value)
    topOverlay.value.close()
  else
    return false
  return true
}
