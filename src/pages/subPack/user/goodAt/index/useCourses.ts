/*
 * Keeps a coach's courses as editable entries beside the list that the server last gave. Both
 * sides are brought into the same shape and compared as JSON, which tells whether anything has
 * changed and what has to be inserted, updated or deleted. Saving checks the entries and their
 * pictures, then posts all differences in one request. When the outcome of that request is in
 * doubt, a freshly loaded list can show whether it arrived.
 */
import type { Course, SentCourse } from '@contract'
import type { Rule } from '@/components/forms/rules'
import type { UploadListItem } from '@/components/media/uploads'
import { computed, reactive, ref, watch } from 'vue'
import { $http } from '@/common/api/api'
import { sent, unheard } from '@/common/feedback'
import { listOf, sameId } from '@/common/tool/data'
import { useLoaded } from '@/common/useLoaded'
import { useSubmit } from '@/common/useSubmit'
import { useRules } from '@/components/forms/rules'
import { checkUploads, dropEntry, joinedUrls, sendWithFiles, storedEntry } from '@/components/media/uploads'
import { pages } from '@/phone/pages'
import { toast } from '@/phone/ui'
import { comesBack } from '@/services/wayBack'

/** As it is written; `key` tells apart what has no `id` yet. */
export interface CourseEntry extends Omit<Course, 'img_'> { key: number, pictures: UploadListItem[] }

const load = () => $http.get('/coach-home/course-list', {})
/**
 * Must name its fields in the same order as storedOf, because the JSON texts are compared and
 * their order counts.
 */
const sentOf = ({ name, content, pictures, price, label_id }: CourseEntry): SentCourse => ({ name, content, img: joinedUrls(pictures), price, label_id })
/**
 * `label_id` becomes text, as 101 and '101' would differ in JSON and make an untouched course look
 * changed.
 */
const storedOf = ({ name, content, img_ = [], price, label_id }: Course): SentCourse => ({ name, content, img: img_.join(), price, label_id: String(label_id) })

/**
 * The entry's key goes into the field name, so a fault stays with its entry when others are
 * dropped; only the message counts by position.
 */
function rulesOf({ key, label_id, content }: CourseEntry, index: number): Rule[] {
  return [
    [`${key} name`, label_id, `请先完善第${index + 1}项的擅长名称`],
    [`${key} content`, content, `请先完善第${index + 1}项的擅长介绍`],
  ]
}

/** What a coach tells of their specialities. All of it is saved at once. */
export function useCourses() {
  const answer = useLoaded(load, { failure: '操作失败' })
  const entries = ref<CourseEntry[]>([])
  const { missing: fault, demand } = useRules()
  /** Those that come back with their page have keys from before. */
  let keys = Date.now()

  const stored = computed(() => listOf(answer.data?.course))
  const isChanged = computed(() => JSON.stringify(entries.value.map(sentOf)) !== JSON.stringify(stored.value.map(storedOf)))
  // On the first load both sides are empty and therefore equal, so the entries are filled. Later
  // lists replace them only if nothing differs from the list before. The sync flush fills them as
  // soon as the list changes, so code that has waited for a reload finds them there.
  watch(stored, (now, before) => {
    // What has been written stays when somebody signs in anew.
    if (JSON.stringify(entries.value.map(sentOf)) === JSON.stringify(listOf(before).map(storedOf)))
      entries.value = now.map(({ img_ = [], ...told }) => ({ ...told, id: String(told.id), label_id: String(told.label_id), key: ++keys, pictures: img_.map(storedEntry) }))
  }, { flush: 'sync' })
  comesBack({ entries }, () => answer.data)

  function add() {
    entries.value.push({ id: '', key: ++keys, label_id: '', name: '', content: '', price: '', pictures: [] })
  }

  function drop({ key }: CourseEntry) {
    // The pictures are let go first, while the entry can still be found. The key is used because
    // new entries all have the id ''.
    entries.value.find(entry => entry.key === key)!.pictures.forEach(dropEntry)
    entries.value = entries.value.filter(entry => entry.key !== key)
  }

  function label(entry: CourseEntry, { id, name }: { id: string | number, name: string }) {
    // Looks through all entries, this one included, so choosing the label it already has brings
    // the toast as well.
    if (entries.value.some(({ label_id }) => sameId(label_id, id)))
      toast('该擅长标签已存在，请重新选择！')
    else
      Object.assign(entry, { label_id: String(id), name })
  }

  function changes() {
    // With courses 1 and 2 stored, and entries for an untouched 1 and a new one, the new one is
    // inserted, 2 is deleted and nothing is updated.
    const known = new Map(stored.value.map(course => [String(course.id), JSON.stringify(storedOf(course))]))
    const kept = entries.value.filter(({ id }) => id)
    return {
      insert_data: entries.value.filter(({ id }) => !id).map(sentOf),
      update_data: kept.filter(entry => known.get(entry.id) !== JSON.stringify(sentOf(entry))).map(entry => ({ ...sentOf(entry), id: entry.id })),
      delete_data: [...known.keys()].filter(id => !kept.some(entry => entry.id === id)).map(id => ({ id })),
    }
  }

  /** Whatever another phone of the coach has changed besides. */
  async function areStored({ insert_data, update_data, delete_data }: ReturnType<typeof changes>) {
    const now = listOf((await load()).data.course)
    const contents = now.map(course => JSON.stringify(storedOf(course)))
    // Updates lose their id before the comparison, since storedOf has none. Everything sent must
    // be found in the list, and no deleted id may be left in it.
    return [...insert_data, ...update_data.map(({ id, ...told }) => told)].every(told => contents.includes(JSON.stringify(told)))
      && !delete_data.some(({ id }) => now.some(course => sameId(course.id, id)))
  }

  const save = useSubmit(async () => {
    const pictures = entries.value.map(({ pictures }) => pictures)
    demand(entries.value.flatMap(rulesOf))
    checkUploads(...pictures)
    // Taken once, so areStored looks for exactly what was posted.
    const body = changes()
    await sendWithFiles(pictures, () => sent($http.post('/coach-home/course-operate', body), () => areStored(body)))
    toast('操作成功!')
  }, { wait: 100, failure: '操作失败', inDialog: 'refusals', unheard, leave: () => pages.switchTab('/pages/user/user') })

  return reactive({ answer, entries, fault, isChanged, save, add, drop, label })
}
