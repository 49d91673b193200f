import type { ShareTarget } from '@contract'
import { isUnanswered, tellFailure } from '@/common/feedback'
import { showOverlay } from '@/phone/overlay'
import { toast } from '@/phone/ui'

/** '1' WeChat, '2' people and groups, '3' circles, '4' the feed. */
export type ShareWay = '1' | '2' | '3' | '4'

/** What the sheet begins with and changes. Kept by the caller, the next time begins where this one ended. */
export interface ShareChoice { way: ShareWay, targets: ShareTarget[] }

/** Asks where something shall go: true once the person has confirmed. `choice` has to be reactive. `types`: what can take it. */
export async function chooseShare(choice: ShareChoice, ways: ShareWay[] = ['1', '2', '3'], types: ShareTarget['type'][] = ['friend', 'group', 'room', 'server'], title = '分享'): Promise<boolean> {
  const confirmed: boolean | undefined = await showOverlay(() => import('./ShareSheet.vue'), { choice, ways, types, title })
  return confirmed ?? false
}

/** The sheet has gone when the answers come: says how it went, and answers for each whether it went well. One failure is what people have to know. */
export async function tellAllShared(requests: Promise<{ msg: string }>[]): Promise<boolean[]> {
  const answers = await Promise.allSettled(requests)
  const failure = answers.find(answer => answer.status === 'rejected')
  const [first] = answers
  if (failure)
    tellFailure(failure.reason, isUnanswered(failure.reason) ? '网络异常，可能已经分享，请先查看' : '操作失败', 'others')
  else if (first?.status === 'fulfilled')
    toast(first.value.msg || '操作成功')
  return answers.map(({ status }) => status === 'fulfilled')
}

export const tellShared = async (request: Promise<{ msg: string }>): Promise<boolean> => (await tellAllShared([request]))[0]!
