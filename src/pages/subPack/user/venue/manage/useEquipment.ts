import type { Equipment } from '@contract'
import type { Rule } from '@/components/forms/rules'
import type { UploadListItem } from '@/components/media/uploads'
import { computed, reactive, ref, watch } from 'vue'
import { $http } from '@/common/api/api'
import { sent, unheard } from '@/common/feedback'
import { listOf, sameId } from '@/common/tool/data'
import { check, useAction } from '@/common/useAction'
import { useLoaded } from '@/common/useLoaded'
import { useRules } from '@/components/forms/rules'
import { checkUploads, dropEntry, sendWithFiles, storedEntry } from '@/components/media/uploads'
import { dialog, toast } from '@/phone/ui'
import { comesBack } from '@/services/wayBack'

/** As it is written: the cover is a list of at most one. `key` tells apart what has no `id` yet. */
export interface EquipmentEntry extends Required<Omit<Equipment, 'path'>> { key: number, cover: UploadListItem[] }

const load = () => $http.get('/home/equipment-list', {})
const recordOf = ({ key, cover, ...told }: EquipmentEntry): Equipment => ({ ...told, path: cover[0]?.url ?? '' })
/** Whatever number it has. */
const contentOf = ({ name, path, details, money, quantity, working_period = [] }: Equipment) => JSON.stringify([name, path, details, String(money), String(quantity), working_period.map(String)])

const missing = [
  ['name', '设备名称'],
  ['cover', '设备封面图'],
  ['details', '详情介绍'],
  ['money', '单价'],
  ['quantity', '数量'],
] as const
function rulesOf(entry: EquipmentEntry, index: number) {
  return missing.map(([field, words]): Rule =>
    [`${entry.key} ${field}`, entry[field].length, `请先完善第${index + 1}项的${words}`])
}

/** The equipment of a venue. One kind of change at a time: it is added, edited or deleted, then saved or given up. */
export function useEquipment() {
  const answer = useLoaded(load)
  const mode = ref<'' | 'insert' | 'edit' | 'delete'>('')
  const entries = ref<EquipmentEntry[]>([])
  const picked = ref<string[]>([])
  const { missing: fault, demand } = useRules()
  /** Those that come back with their page have keys from before. */
  let keys = Date.now()

  /** As it was loaded last. */
  function restore() {
    mode.value = ''
    picked.value = []
    entries.value = listOf(answer.data?.list).map(({ path, working_period = [], ...told }) => ({
      ...told,
      id: String(told.id),
      money: String(told.money),
      quantity: String(told.quantity),
      working_period: working_period.map(String),
      cover: path ? [storedEntry(path)] : [],
      key: ++keys,
    }))
  }
  // What is being written stays when somebody signs in anew.
  watch(() => answer.data, () => mode.value || restore(), { flush: 'sync' })
  comesBack({ entries, mode }, () => answer.data)

  function giveUp() {
    entries.value.flatMap(({ cover }) => cover).forEach(dropEntry)
    restore()
    // It may have been stored although nobody has heard of it.
    void answer.reload()
  }

  function add() {
    mode.value = 'insert'
    const working_period = listOf(answer.data?.appointment_time).filter(({ select }) => String(select) === '1').map(({ id }) => String(id))
    entries.value.push({ id: '', key: ++keys, name: '', cover: [], details: '', money: '', quantity: '', working_period })
  }

  function drop({ key }: EquipmentEntry) {
    const dropped = entries.value.find(entry => entry.key === key)!
    dropped.cover.forEach(dropEntry)
    entries.value = entries.value.filter(entry => entry !== dropped)
    if (entries.value.every(({ id }) => id))
      mode.value = ''
  }

  /** Whether the person writes at it: what another phone has changed meanwhile is nothing of theirs. */
  const isOpen = ({ id }: { id: string }) => !id || mode.value === 'edit'

  const changed = computed(() => {
    const stored = new Map(listOf(answer.data?.list).map(item => [String(item.id), contentOf(item)]))
    return entries.value.map(recordOf).filter(item => isOpen(item) && stored.get(item.id) !== contentOf(item))
  })

  /** Only what has been changed here counts: another phone of the venue may have changed the rest. */
  function store(items: Equipment[]) {
    const known = listOf(answer.data?.list).map(({ id }) => String(id))
    const code = mode.value === 'insert' ? '1' : '2'
    return sent($http.post('/home/equipment-operate', { code, device_information: items }), async () => {
      const list = listOf((await load()).data.list)
      return items.every(item => list.some(row => (item.id ? sameId(row.id, item.id) : !known.includes(String(row.id))) && contentOf(row) === contentOf(item)))
    })
  }

  async function finish() {
    await answer.reload()
    // What is stored must not be sent again.
    if (answer.state === 'failed')
      answer.data = undefined
    restore()
  }

  const NOTHING = '您还未操作过任何数据'

  const save = useAction(async () => {
    const covers = entries.value.map(({ cover }) => cover)
    demand(entries.value.flatMap(rulesOf))
    checkUploads(...covers)
    check(changed.value.length, NOTHING)
    await sendWithFiles(covers, () => store(changed.value))
    await finish()
  }, { text: '加载中', unheard })

  const remove = useAction(async () => {
    const id = picked.value
    await sent($http.post('/home/equipment-operate', { code: '3', id }), async () => !listOf((await load()).data.list).some(row => id.includes(String(row.id))))
    await finish()
  }, { text: '加载中' })
  async function askToRemove() {
    if (!picked.value.length)
      toast(NOTHING)
    else if (await dialog({ title: '提示', content: '是否删除该数据，删除后将无法恢复！' }))
      void remove.run()
  }

  return reactive({ answer, mode, entries, picked, fault, changed, isOpen, save, askToRemove, add, drop, giveUp })
}
