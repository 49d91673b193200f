import type { ReleaseInfo } from '@contract'
import type { ReleaseContent, ReleaseIdeaParams } from '../record'
import { reactive } from 'vue'
import { listOf } from '@/common/tool/data'
import { emptyRecord, newRecord, noTasks } from '../record'

/** What the form holds, from the moment when it opens until it closes. */
export function useForm() {
  const form = reactive({
    ...noTasks(),
    record: newRecord(),
    open: false,
    title: '创建',
    info: {} as Partial<ReleaseInfo>,
    /** All kinds to choose from, or the chosen one. */
    labelShow: true,
    /** What the form holds lies in the draft. */
    draft: false,
    /** For those who lead the circle. */
    AIShow: false,
    /** '1': the circle stays closed until the person's own card is complete. */
    loveImproveCard: '',
    /** Between a tap on the button and what comes of it. */
    confirming: false,
  })

  /** Only the first form of a page begins with choices made. */
  let used = false

  /** All that the person has said but for the kind, which is quickly chosen again; of files only where they lie. */
  const written = () => JSON.stringify({ ...form.record, label: '', isType: '', tried: undefined }, (_, value) => value?.path ?? value)
  let kept = ''

  return {
    form,
    content: form as ReleaseContent,
    blank: (): ReleaseIdeaParams => used ? emptyRecord() : newRecord(),

    show(title: string, info: Partial<ReleaseInfo>) {
      form.info = { ...info, type_list: listOf(info.type_list) }
      form.gold_task = listOf(info.gold_task)
      form.title = title
      form.open = true
      kept = written()
    },

    isUnsaved: () => form.open && written() !== kept,
    /** Nothing is lost with the form. */
    settle: () => void (kept = written()),

    close() {
      form.confirming = false
      form.open = false
      used = true
    },
  }
}

export type FormState = ReturnType<typeof useForm>
