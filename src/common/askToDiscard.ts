import { customModal } from './customModal'

/** Resolves when the person gives up what they have entered. */
export function askToDiscard() {
  return customModal.showModal({ title: '温馨提示', content: '系统检测到您的数据还未保存，退出后系统不会保存该数据！', confirmText: '确认' })
}
