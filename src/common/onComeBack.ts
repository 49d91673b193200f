import { onScopeDispose } from 'vue'
import { app } from '@/phone/app'
import { onShow, usePage } from '@/phone/page'

/** Somebody is back on this page, from another one or with the whole app: time has passed, and others have been busy. */
export function onComeBack(listener: () => unknown) {
  const page = usePage()
  let wasShown = false
  onShow(() => {
    if (wasShown)
      listener()
    wasShown = true
  })
  onScopeDispose(app.onShow(() => page.isOnTop && listener()))
}
