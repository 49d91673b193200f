import { pageUrl } from '@/phone/address'
import { events } from '@/phone/events'
import { pages } from '@/phone/pages'

export interface ModalOptions {
  title?: string
  /** Rich text: its links open pages or the browser. */
  content?: string
  cancelText?: string
  cancelColor?: string
  confirmText?: string
  confirmColor?: string
  showCancel?: boolean
}

const defaults = {
  title: '提示',
  content: '自定义内容',
  cancelText: '取消',
  cancelColor: '#8F8F8F',
  confirmText: '确定',
  confirmColor: '#15DDC5',
  showCancel: true,
}

const route = '/pages/subPack/util/modal'
let showing: Promise<void> | undefined

/** The app's own dialog: a page above the caller's. One at a time; a question asked meanwhile is dropped. */
export const customModal = {
  /** Resolves on confirm, rejects on cancel, both after the page below has shown again. */
  showModal(options: ModalOptions = {}): Promise<void> {
    if (showing)
      return new Promise(() => {})
    const answer = new Promise<void>((resolve, reject) => {
      const settle = (finish: () => void) => () => {
        customModal.dropped()
        finish()
      }
      events.once('AppModalConfirm', settle(resolve))
      events.once('AppModalCancel', settle(reject))
    })
    showing = answer
    // Most callers care about one of the two answers only.
    answer.catch(() => {})
    void pages.open(pageUrl(route, { ...defaults, ...options })).then(opened => opened || customModal.dropped(), customModal.dropped)
    return answer
  },

  /** Nobody is there any more to hear the answer. */
  withdraw(question?: Promise<void>) {
    const page = question && question === showing && pages.stack.find(page => `/${page.route}` === route)
    if (page)
      void pages.close(page)
  },

  /** Free for the next question: this one is answered, or its page went away with the stack that it lay on. */
  dropped() {
    showing = undefined
    events.off('AppModalConfirm')
    events.off('AppModalCancel')
  },
}
