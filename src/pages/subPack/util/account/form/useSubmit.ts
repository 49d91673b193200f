import { reactive, ref } from 'vue'
import { useAction } from '@/common/useAction'
import { usePage } from '@/phone/page'
import { toast } from '@/phone/ui'

/** Sends a form. Once it is accepted there is nothing more to tap: after `wait` milliseconds the page closes and answers true. */
export function useSubmit(post: () => Promise<{ msg: string }>, wait = 300) {
  const page = usePage()
  const accepted = ref(false)
  const action = useAction(async () => {
    const { msg } = await post()
    accepted.value = true
    toast(msg || '操作成功！')
    setTimeout(() => void page.answer(true), wait)
  })
  return reactive({ accepted, run: () => accepted.value || action.run() })
}
