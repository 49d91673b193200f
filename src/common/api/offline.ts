import { isUnanswered } from '@/common/feedback'
import { network } from '@/phone/network'
import { toast, ui } from '@/phone/ui'

export const offline = '手机网络异常'

let checked = false
let stopWaiting: (() => void) | undefined
const waiting = new Set<() => unknown>()

/** After a failed request: tells once that the phone has no network, and when it is back. */
export async function checkNetwork() {
  if (checked)
    return
  checked = true
  // The caller's own notice comes first, and this one in its place, unless that says as much.
  await new Promise(resolve => setTimeout(resolve))
  if (await network.type() !== 'none')
    return
  if (!ui.toast?.title.startsWith(offline))
    toast(offline)
  stopWaiting?.()
  stopWaiting = network.onChange(({ isConnected }) => {
    if (isConnected)
      toast('恢复联网自动重新执行')
  })
}

let patience: ReturnType<typeof setTimeout> | undefined

/** After the next good answer to any other request, unless the server has refused this one. */
export function askLater(reason: unknown, again: () => unknown) {
  if (!isUnanswered(reason))
    return
  waiting.add(again)
  // Where every request of a start has failed, none is left to wake them. Once: a server that is down is left in peace.
  patience ??= setTimeout(wake, 3000)
}

/** For what the app asks once and has to know. */
export function orLater<T>(request: Promise<T>, again: () => unknown): Promise<T> {
  request.catch(reason => askLater(reason, again))
  return request
}

export function networkAnswered() {
  checked = false
  stopWaiting?.()
  stopWaiting = undefined
}

/** Only good answers count: two requests that fail would wake each other without end. */
export function answeredWell() {
  clearTimeout(patience)
  patience = undefined
  wake()
}

function wake() {
  const due = [...waiting]
  waiting.clear()
  due.forEach(again => again())
}
