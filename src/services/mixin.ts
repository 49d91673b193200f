/*
 * Gathers what pages commonly need from stores and services into one object, and passes the media,
 * picker and place functions on for direct import. Store state is handed out as computed refs,
 * functions as they are. `usePageMembers` belongs in a component's `setup`: the measuring function
 * takes hold of the component there, but looks for elements only when it is called.
 */
import type { ComponentPublicInstance } from 'vue'
import type { ToastOptions } from '@/phone/ui'
import { computed, getCurrentInstance } from 'vue'
import { pages } from '@/phone/pages'
import { toast } from '@/phone/ui'
import { useCropperStore } from '@/store/modules/cropper'
import { useLocationStore } from '@/store/modules/location'
import { useMediaStore } from '@/store/modules/media'
import { useSystemPermissionsStore } from '@/store/modules/systemPermissions'
import { useRootStore } from '@/store/store'
import { mixinPreviewImage, playAudio, playVideo } from './media'
import { mixinEditEditor, mixinsAddress, mixinsCropper, mixinSelectDepartment, mixinsSearch, selectLocation } from './pickers'
import { openLocation, updateLocation } from './places'
import { useLoginTip } from './signedIn'

export * from './media'
export * from './pickers'
export * from './places'

export function mixinToast(title: string, icon: ToastOptions['icon'] = 'none', duration = 1500): void {
  toast(title, { icon, duration })
}

export function navigateToLink({ url }: { url: string }): Promise<boolean> {
  return pages.open(url)
}

/** The everyday members of a page. Those that need no page can be imported one by one as well. */
export function usePageMembers() {
  // The stores are looked up on each call rather than on import, so Pinia has to be active by
  // then.
  const root = useRootStore()
  const permissionsStore = useSystemPermissionsStore()
  const location = useLocationStore()
  // State is wrapped in `computed` because a plain read such as `root.isLogin` would keep the
  // value it had during `setup`.
  return {
    isLogin: computed(() => root.isLogin),
    loginPage: computed(() => root.loginPage),
    frontOption: computed(() => root.frontOption),
    systemSet: computed(() => root.systemSet),
    permissions: computed(() => permissionsStore.permissions),
    localState: computed(() => location.localState),
    SET_CROPPER_OPTION: useCropperStore().SET_CROPPER_OPTION,
    SET_VIDEO_LIST: useMediaStore().SET_VIDEO_LIST,
    EDIT_INIT: permissionsStore.EDIT_INIT,
    requestPermissions: permissionsStore.requestPermissions,
    getAppAuthorize: permissionsStore.getAppAuthorize,
    getLocation: location.getLocation,
    mixinToast,
    navigateToLink,
    mixinPreviewImage,
    playVideo,
    playAudio,
    openLocation,
    updateLocation,
    selectLocation,
    mixinSelectDepartment,
    mixinEditEditor,
    mixinsAddress,
    mixinsSearch,
    mixinsCropper,
    getDomRect: useDomRect(),
    ...useLoginTip(),
  }
}

/** Measures elements of the page in the phone's own coordinates, which on a wide window are not the window's. */
function useDomRect() {
  // Taken now and kept, because Vue gives no current instance any more by the time a page measures
  // something.
  const self = getCurrentInstance()!.proxy!
  // Looked up at each measurement, as `$el` is there only after mounting. It may be a text or
  // comment node, which has no `closest`, so the search starts from its parent element.
  const page = () => (self.$el as Node).parentElement?.closest('.page') ?? document.body

  return async (target: string | Element, component?: ComponentPublicInstance) => {
    // The scope matters only for selectors, and `querySelector` finds descendants, not the scope's
    // own element. An element passed as target is measured directly.
    const scope = component ? component.$el as Element : page()
    const element = typeof target === 'string' ? scope.querySelector(target) : target
    // A selector without a match rejects the promise, so callers never get a rectangle of zeros in
    // its place.
    if (!element)
      throw new Error(`Nothing to measure at ${target}`)
    const { top, bottom, left, right, width, height } = element.getBoundingClientRect()
    const phone = document.getElementById('phone')?.getBoundingClientRect() ?? { top: 0, left: 0 }
    // With the phone's left edge at 400, an element at 500 gets `left` 100. Width and height don't
    // change with the origin.
    return { top: top - phone.top, bottom: bottom - phone.top, left: left - phone.left, right: right - phone.left, width, height }
  }
}
