import { holdsWords, pages } from '@/phone/pages'
import { dialog } from '@/phone/ui'
import { customModal } from './customModal'

const question = { title: '温馨提示', content: '系统检测到您的数据还未保存，退出后系统不会保存该数据！', confirmText: '确认' }

/** Whether the person gives up what they have entered. */
export const askToDiscard = () => customModal.showModal(question).then(() => true, () => false)

/** The same above a view that lies over the pages. */
export const discardsAbove = () => dialog(question)

/** Before something takes all pages away. */
export const mayLeaveAll = async () => !pages.stack.some(holdsWords) || askToDiscard()
