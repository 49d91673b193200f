import { askToDiscard } from '@/common/askToDiscard'
import { holdWords, onBack, usePage } from '@/phone/page'

/** Asks whoever leaves the page while something there is unsaved. */
export function keepUnsaved(isUnsaved: () => boolean) {
  const page = usePage()
  holdWords(isUnsaved)
  onBack(() => {
    if (isUnsaved())
      void askToDiscard().then(given => given && page.close())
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
