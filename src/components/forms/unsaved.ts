import { customModal } from '@/common/customModal'
import { onBack, usePage } from '@/phone/page'

/** Resolves when the person gives up what they have entered. */
export function askToDiscard() {
  return customModal.showModal({ title: '温馨提示', content: '系统检测到您的数据还未保存，退出后系统不会保存该数据！', confirmText: '确认' })
}

/** Asks whoever leaves the page while something there is unsaved. */
export function keepUnsaved(isUnsaved: () => boolean) {
  const page = usePage()
  onBack(() => {
    if (isUnsaved())
      askToDiscard().then(page.close, () => {})
    return isUnsaved()
  })
}

/**
 * The same for a form by what is `written` in it; once `sent` is accepted nobody is asked. `settle` says that the server
 * knows what stands there now: it has just come from there, or arrived.
 */
export function keepWritten(written: () => unknown, sent?: { accepted: boolean }) {
  // Of files only where they lie: the rest changes while they are on their way.
  const text = () => JSON.stringify(written(), (_, value) => value?.path ?? value)
  let known = text()
  const isWritten = () => !sent?.accepted && text() !== known
  keepUnsaved(isWritten)
  return { isWritten, settle: () => void (known = text()) }
}
