import type { InDialog } from './feedback'
import { reactive } from 'vue'
import { usePage } from '@/phone/page'
import { toast } from '@/phone/ui'
import { useAction } from './useAction'

interface Options {
  /** Milliseconds to read that it went well. */
  wait?: number
  /** Told when the server gives no words of its own. */
  failure?: string
  inDialog?: InDialog
  /** Told when no answer came: that it may have worked, and where to look. */
  unheard?: string
  /** Beside the loading mark. */
  text?: string
  /** Where it leads, in place of back. */
  leave?: () => unknown
}

/**
 * A form that ends its page. Once it is accepted nothing more is sent, however often somebody taps: the page closes
 * soon, and answers true to whoever asked it. `post` gives the server's reply to be told, or tells by itself.
 */
export function useSubmit(post: () => Promise<{ msg: string } | void>, { wait = 300, leave, ...options }: Options = {}) {
  const page = usePage()
  const action = useAction(async () => {
    const reply = await post()
    form.accepted = true
    if (reply)
      toast(reply.msg || '操作成功！')
    setTimeout(leave ?? (() => void page.answer(true)), wait)
  }, options)
  const form = reactive({
    accepted: false,
    get busy() { return action.busy },
    run: async () => !form.accepted && action.run(),
  })
  return form
}
