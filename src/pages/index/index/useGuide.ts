/*
 * Finds the guide to show and holds it until it is closed. The caller passes what find returns to
 * show, whose promise resolves when closed runs, so guides can be awaited one after another. What
 * has been shown is remembered in the root store's frontOption.
 */
import type { Guide } from '@contract'
import { shallowRef } from 'vue'
import { $http } from '@/common/api/api'
import { usePage } from '@/phone/page'
import { pages } from '@/phone/pages'
import { useLocationStore } from '@/store/modules/location'
import { useSystemPermissionsStore } from '@/store/modules/systemPermissions'
import { useRootStore } from '@/store/store'

export type Shown = Guide | { code: 'system_tips', message: string, link?: string }

/**
 * Two hours in milliseconds, counted from the time in systemTips; without one the message may show
 * at once.
 */
const SNOOZE = 7_200_000

/** What a new user is told first: a word from the makers, or something to do near them. Each guide shows once. */
export function useGuide() {
  const root = useRootStore()
  const { route } = usePage()
  const current = shallowRef<Shown>()
  let done = () => {}

  async function find(code: string): Promise<Shown | undefined> {
    const { tips, is_tips_status = true } = root.version
    const { systemTips, guide_activity, say_hello } = root.frontOption
    if (!root.isLogin)
      return
    if (tips?.message && is_tips_status && Date.now() - (systemTips ?? 0) >= SNOOZE)
      return { code: 'system_tips', ...tips }
    // Code '1' goes with guide_activity and '2' with say_hello; show stores '2' under that key,
    // which stops the next request.
    const seen = { 1: guide_activity, 2: say_hello }[code]
    if (!['1', '2'].includes(code) || seen === '2' || pages.top?.route !== route || useSystemPermissionsStore().permissions.location !== 1)
      return
    const { latitude: lat, longitude: lng } = useLocationStore().localState
    // A guide that cannot be had is not missed.
    const reply = await $http.get('/guidance-prompts/index', { code, lat, lng }).catch(() => undefined)
    return reply?.data && 'code' in reply.data ? reply.data : undefined
  }

  function show(guide: Shown): Promise<void> {
    current.value = guide
    if (guide.code !== 'system_tips')
      root.SET_FRONT_OPTION({ type: 'update_front_key', keyCode: guide.code === 'guide_activity' ? 'guide_activity' : 'say_hello', value: '2' })
    // Keeps the resolver for closed; a second show before that would replace it.
    return new Promise(resolve => done = resolve)
  }

  function closed() {
    current.value = undefined
    done()
  }

  return { current, find, show, closed }
}
