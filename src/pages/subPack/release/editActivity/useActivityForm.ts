/*
 * Holds the activity form from loading to sending. Details from the server fill it once; saving
 * then checks the rules and the uploads before anything is posted. A new activity goes through
 * `publish`, which can find out that an earlier try has already created it; from then on `made`
 * holds its id and later posts change that activity.
 */
import type { ActivityForm } from './form'
import { contentKind } from '@contract'
import { ref } from 'vue'
import { $http } from '@/common/api/api'
import { persist } from '@/common/feedback'
import { once } from '@/common/once'
import { listOf } from '@/common/tool/data'
import { useLoaded } from '@/common/useLoaded'
import { useSubmit } from '@/common/useSubmit'
import { useRules } from '@/components/forms/rules'
import { keepWritten } from '@/components/forms/unsaved'
import { checkUploads, sendWithFiles } from '@/components/media/uploads'
import { events } from '@/phone/events'
import { pages } from '@/phone/pages'
import { firstPlace } from '@/services/places'
import { comesBack } from '@/services/wayBack'
import { activityRequest, newActivity, readActivity } from './form'
import { rulesOf } from './rules'

/** What somebody writes of an activity: a new one, one of theirs (`id`), or one that begins with an idea. */
export function useActivityForm({ id = '', activity_idea_id = '' }: { id?: string, activity_idea_id?: string }) {
  const form = ref<ActivityForm>(newActivity(firstPlace()))

  let filled = false
  const info = useLoaded(async () => {
    // With both given, the idea wins and `id` is not asked for.
    const answer = await $http.get('/lug-activity/operate', activity_idea_id ? { code: '0', activity_idea_id } : { code: '0', id })
    // What is written already stays when the lists are asked for again.
    if (answer.data.details && !filled) {
      form.value = readActivity(answer.data.details)
      filled = true
      // `own` is declared further down, but the await above lets the rest of the setup run first,
      // so it exists by now.
      own.settle()
    }
    return answer
  }, { failure: '操作失败' })

  const published = async () => listOf((await $http.get('/home/get-release', { label_id: contentKind.activity, page: 1, num: 10 })).data.list)
  let before: string[] | undefined
  if (!id)
    published().then(list => before = list.map(({ id }) => String(id)), () => {})

  /** Which activity the form is about, once that stands. */
  let made: string | undefined = id
  const publish = once(async ({ title, before }: { title: string, before?: string[] }) => {
    // Looks for a row with the same title that was not listed when the form opened. With `before`
    // ['7', '8'] and rows 7 and 9 of that title, `made` becomes 9. Without the earlier list
    // nothing can be told apart, and `made` stays empty.
    made = before && (await published()).find(row => row.title === title && !before.includes(String(row.id)))?.id
    return before && !!made
  })

  async function send() {
    // Form and `made` are read when this is called, so a post after `publish` has found the
    // activity carries its id and the latest text.
    const post = () => $http.post('/lug-activity/operate', activityRequest(form.value, { id: made, activity_idea_id }))
    if (!made) {
      const { answer, earlier } = await publish({ title: form.value.title, before }, post, 'activity')
      if (!earlier)
        return answer
    }
    // It gets what has been written since.
    return persist(post)
  }

  const { missing, demand } = useRules()
  const save = useSubmit(async () => {
    demand(rulesOf(form.value))
    const { cover, arr_img } = form.value
    checkUploads(cover, arr_img)
    const answer = await sendWithFiles([cover, arr_img], send)
    return { msg: answer?.msg || '操作成功' }
  }, { wait: 1500, failure: '操作失败', inDialog: 'others', unheard: id ? '网络异常，可能没有保存，请再保存一次' : '网络异常，活动可能已经发布，请先到首页查看', leave: showAtHome })

  const own = keepWritten(comesBack({ form }, () => info.data), save)

  return { form, info, missing, save }
}

function showAtHome() {
  events.emit('refreshIndex', 'refresh', { code: '1' })
  void pages.switchTab('/pages/index/index')
}
