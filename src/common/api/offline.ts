import { network } from '@/phone/network'
import { toast } from '@/phone/ui'

let checked = false
let stopWaiting: (() => void) | undefined

/** After a failed request: tells once that the phone has no network, and when it is back. */
export async function checkNetwork() {
  if (checked)
    return
  checked = true
  // The caller's own notice knows less: it comes first, and this one in its place.
  await new Promise(resolve => setTimeout(resolve))
  if (await network.type() !== 'none')
    return
  toast('手机网络异常')
  stopWaiting?.()
  stopWaiting = network.onChange(({ isConnected }) => {
    if (isConnected)
      toast('恢复联网自动重新执行')
  })
}

export function networkAnswered() {
  checked = false
  stopWaiting?.()
  stopWaiting = undefined
}
