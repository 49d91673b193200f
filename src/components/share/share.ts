import type { ShareTarget } from '@contract'
import { showOverlay } from '@/phone/overlay'

/** '1' WeChat, '2' people and groups, '3' circles, '4' the feed. */
export type ShareWay = '1' | '2' | '3' | '4'

/** What the sheet begins with and changes. Kept by the caller, the next time begins where this one ended. */
export interface ShareChoice { way: ShareWay, targets: ShareTarget[] }

/** Asks where something shall go: true once the person has confirmed. `choice` has to be reactive. */
export async function chooseShare(choice: ShareChoice, ways: ShareWay[] = ['1', '2', '3']): Promise<boolean> {
  return await showOverlay<boolean>(() => import('./ShareSheet.vue'), { choice, ways }) ?? false
}
