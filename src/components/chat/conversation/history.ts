import type { ChatRecordReply, MentionEntry, MessageRow, Params, RecordFilter, RecordRefusal } from '@contract'
import type { MentionList } from '../list/mentions'
import type { Place } from './place'
import type { ChatMessage } from '@/common/chat/message'
import { reactive, ref, shallowRef } from 'vue'
import { $http } from '@/common/api/api'
import { isFull } from '@/common/api/neat'
import { ofThisLogin } from '@/common/api/ofThisLogin'
import { asOf } from '@/common/asOf'
import { messageId, toMessage } from '@/common/chat/message'
import { raiseID } from '@/common/chat/signUrl'
import { addOlder, addUnsent, findMessage, place as putIn, renew, settle } from '@/common/chat/timeline'
import { failToast, refusalOf } from '@/common/feedback'
import { listOf, sameId } from '@/common/tool/data'
import { onSignIn, onUnload } from '@/phone/page'
import { toast } from '@/phone/ui'
import { useChatStore } from '@/store/modules/chat'
import { useGiftStore } from '@/store/modules/gift'
import { useLocationStore } from '@/store/modules/location'
import { useSystemPermissionsStore } from '@/store/modules/systemPermissions'
import { useUserStore } from '@/store/modules/user'
import { noteLikes } from '../content'

const SIZE = 20
/** In seconds. */
const PAUSE = 300
/** So many pages are looked through for what a broken line has kept back. */
const DEEP = 10

interface Hooks {
  /** The first page of a conversation has come. */
  begun: (info: Partial<ChatRecordReply>) => void
  /** What to say in place of the messages when the server keeps them closed; '' for a mere failure. */
  refused: (reason: unknown) => string
}

/** The messages that a page shows, and the way to older ones. */
export function useHistory({ type, id, record }: Place, filter: RecordFilter | undefined, { begun, refused }: Hooks) {
  const chat = useChatStore()
  const messages = shallowRef<readonly ChatMessage[]>([])
  const info = ref<Partial<ChatRecordReply>>({})
  const loading = ref(false)
  const complete = ref(false)
  const failed = ref(false)
  const refusal = ref('')
  const ready = ref(false)
  /** Of the next older page. */
  let page = 1
  let isNew = true
  /** Frames can get lost: up to this message the list has been compared with the server's. */
  let whole: string | undefined
  /** Grows with every load that makes earlier answers worthless. */
  let turn = 0
  /** What this phone has heard or done while an answer was on its way, about a message or (`''`) the conversation. */
  const heard: { about: string, at: number, change: (record: any) => void }[] = []
  // Whoever has left has not arrived, and is not told why they may not stay.
  onUnload(() => turn++)

  const note = (about: string, change: (record: any) => void) => loading.value && heard.push({ about, at: performance.now(), change })

  /** An answer knows nothing of what was heard since it was asked for. */
  function brought<T>(about: string, record: T, answer: object): T {
    heard.filter(one => one.about === about && one.at > asOf(answer)).forEach(({ change }) => change(record))
    return record
  }

  function changeInfo(change: (info: Partial<ChatRecordReply>) => void) {
    note('', change)
    change(info.value)
  }

  /** Newest first; a message that this phone knows stays the same record. */
  function fromRows(rows: MessageRow[]): ChatMessage[] {
    const known = new Map(messages.value.map(message => [message.id, message]))
    const marked = new Map(messages.value.filter(({ uuid }) => uuid).map(message => [raiseID(message), message]))
    // New messages shift the pages: a row may stand on two of them.
    const each = new Map(rows.map(row => [messageId(row), row]))
    return [...each.values()].map((row) => {
      const fresh = toMessage(row, { type: type.value, me: useUserStore().userInfo.user_id })
      noteLikes(fresh, asOf(row))
      const numbered = known.get(fresh.id)
      const mark = fresh.own ? raiseID(row) : undefined
      // Where the same words were said twice, one may have got the other's number: the mark knows better.
      const own = mark
        ? chat.outbox.recognised(row, id.value) ?? marked.get(mark) ?? (numbered?.uuid && raiseID(numbered) ? undefined : numbered)
        : numbered ?? (fresh.own ? chat.outbox.recognised(row, id.value) : undefined)
      return brought(fresh.id, own ? Object.assign(own, { ...fresh, key: own.key, uuid: own.uuid }) : reactive(fresh) as ChatMessage, row)
    }).reverse()
  }

  const numbers = () => new Set(messages.value.map(({ id }) => id))

  /** `whole`: nothing lies further back. */
  const withUnsent = (list: readonly ChatMessage[], whole = complete.value) => filter ? list : addUnsent(list, chat.outbox.unsent(type.value, id.value), whole)

  function params(number: number, wantsIn: boolean): Params<'GET', '/live-chat/chat-record'> {
    const { summary_id = '', matching } = record.value
    const { permissions } = useSystemPermissionsStore()
    const { latitude, longitude } = useLocationStore().localState
    const given = filter && Object.fromEntries(filterFields.map(field => [field, filter[field] ?? '']))
    return {
      id: id.value,
      page: number,
      num: SIZE,
      code: type.value,
      summary_id,
      ...sameId(matching, 1) && { matching: '1' },
      ...given,
      ...wantsIn && { tourists_visible: '1' },
      ...permissions.location === 1 && { lat: latitude, lng: longitude },
    }
  }

  /** Runs a load; `current` says whether nothing has made it worthless since. */
  async function run(load: (current: () => boolean) => Promise<void>): Promise<void> {
    const own = ++turn
    const current = () => own === turn
    loading.value = true
    failed.value = false
    refusal.value = ''
    try {
      await load(current)
    }
    catch (reason) {
      if (reason instanceof Error)
        console.error(reason)
      if (current()) {
        if ((reason as { data?: RecordRefusal } | null)?.data?.is_member === 'no')
          info.value.is_member = 'no'
        // What is gone for good says so, where there is nothing else to see.
        refusal.value = refused(reason) || (messages.value.length ? '' : refusalOf(reason) ?? '')
        // A visitor who was asked to join may go on looking around.
        complete.value ||= !!refusal.value && !messages.value.length
        failed.value = !refusal.value
        if (!messages.value.length)
          messages.value = withUnsent([], true)
      }
    }
    if (current()) {
      loading.value = false
      heard.length = 0
    }
    setTimeout(() => ready.value = true, 300)
  }

  const read = async (number: number, wantsIn = false) => (await $http.get('/live-chat/chat-record', params(number, wantsIn))).data ?? {}

  const older = () => run(async (current) => {
    const oldest = messages.value.at(-1)
    let rows: MessageRow[]
    // New messages shift the pages: one that holds nothing older would leave the reader without a reason to scroll on.
    do {
      const { sql } = await read(page)
      if (!current())
        return
      rows = listOf(sql)
      complete.value = !isFull(sql, SIZE)
      messages.value = withUnsent(addOlder(messages.value, fromRows(rows)))
      page++
    } while (!complete.value && messages.value.at(-1) === oldest)
    if (filter && !rows.length)
      toast('暂无满足条件的数据')
  })

  /** The newest messages, back to where none can be missing. What is shown stays until then. */
  const newest = (wantsIn = false) => run(async (current) => {
    const before = numbers()
    const first = await read(1, wantsIn)
    const rows = [...listOf(first.sql)]
    const reached = () => !whole || rows.some(row => messageId(row) === whole || Number(messageId(row)) < Number(whole))
    let number = 1
    let more = isFull(first.sql, SIZE)
    while (more && !reached() && number < DEEP) {
      const { sql } = await read(++number)
      rows.unshift(...listOf(sql))
      more = isFull(sql, SIZE)
    }
    if (!current())
      return
    // Too much has been said meanwhile, or a visitor, who saw only a part, has joined: what lies behind is loaded again
    // when somebody goes there.
    const gap = !reached() || (info.value.is_member === 'no' && first.is_member !== 'no')
    const known = gap ? messages.value.filter(({ id }) => !id || !before.has(id)) : messages.value
    // What failed on an earlier visit finds its place among the others.
    const { list, joined } = renew(isNew ? known.filter(({ state }) => state !== 'failed') : known, fromRows(rows), before)
    info.value = brought('', first, first)
    whole = rows.length ? messageId(rows.at(-1)!) : undefined
    useGiftStore().ChatUnableToOperate = first.is_system === '1'
    if (!joined) {
      page = number + 1
      complete.value = !more
    }
    messages.value = isNew ? withUnsent(list) : list
    if (isNew)
      begun(first)
    isNew = false
    if (filter && !rows.length)
      toast('暂无满足条件的数据')
  })

  /** The next older page, one at a time. */
  async function more() {
    if (!loading.value && !complete.value)
      await (page > 1 ? older() : newest())
  }
  onSignIn(() => failed.value && more())

  function forgetMention(list: MentionList, match: (entry: MentionEntry) => boolean) {
    changeInfo(info => info[list] &&= listOf(info[list]).filter(entry => !match(entry)))
    if (info.value.ante?.length === 0)
      chat.updateHistoryInfo({ id: id.value, type: type.value, ante: { code: '0' } })
  }

  async function goBackTo(list: MentionList, entry: MentionEntry): Promise<boolean> {
    const gift = list === 'gift_ante' ? '1' : ''
    if (!messages.value.some(({ id }) => sameId(id, entry.record_id))) {
      const own = ++turn
      const before = numbers()
      loading.value = true
      const answer = await ofThisLogin($http.get('/live-chat/ante-appoint', { id: entry.id, gift }).catch((reason) => {
        failToast(reason, '加载失败，请稍后再试')
        throw reason
      }))
      if (own !== turn)
        return false
      loading.value = false
      if (!answer?.sql)
        return false
      messages.value = withUnsent(renew(messages.value, fromRows([...answer.sql].reverse()), before).list, false)
      page = Math.floor(answer.sql.length / SIZE) + 1
      complete.value = false
    }
    forgetMention(list, ({ id }) => sameId(id, entry.id))
    $http.post('/live-chat/ante', { id: entry.id, ...list === 'activity_ante' ? { activity: '1' } : { gift } }).catch(() => {})
    return true
  }

  return {
    goBackTo,
    messages,
    info,
    loading,
    complete,
    failed,
    refusal,
    ready,
    more,
    /** The newest page again, or all back to the message `from`: what is shown stays until it has come. */
    reload: (from = whole) => {
      whole = from
      return newest()
    },
    enter: () => newest(true),
    start() {
      turn++
      messages.value = []
      page = 1
      isNew = true
      whole = undefined
      complete.value = false
      // Until the server says otherwise: the buttons under the messages would move.
      useGiftStore().ChatUnableToOperate = type.value === 'system'
      return newest(sameId(record.value.tourists_visible, 1))
    },
    add(message: ChatMessage) {
      // As in the history: the time stands above what ends a pause.
      const last = messages.value[0]
      const time = new Date(message.send_time * 1000)
      const paused = !last || message.send_time - last.send_time > PAUSE
      message.after ??= messages.value.find(({ id }) => id)?.id
      message.send_time_group = paused ? message.send_time_group || `${time.getHours()}:${String(time.getMinutes()).padStart(2, '0')}` : ''
      messages.value = putIn(messages.value, message)
    },
    settle(message: ChatMessage) {
      const list = settle(messages.value, message)
      // Moved further back than the list: its page will bring it. Before the first page nothing lies further back.
      const isBeyond = list !== messages.value && list.at(-1) === message && !isNew && !complete.value
      messages.value = isBeyond ? list.slice(0, -1) : list
    },
    remove(match: (message: ChatMessage) => boolean) {
      const gone = messages.value.find(match)
      messages.value = messages.value.filter(message => message !== gone)
    },
    forgetMention,
    changeInfo,
    change(id: unknown, change: (message: ChatMessage) => void) {
      note(String(id), change)
      const message = findMessage(messages.value, id)
      if (message)
        change(message)
    },
    patch(match: (message: ChatMessage) => boolean, change: Partial<ChatMessage>) {
      const message = messages.value.find(match)
      if (message)
        Object.assign(message, change)
      return !!message
    },
  }
}

const filterFields = ['type_str', 'label_id', 'sex', 'age', 'city', 'height', 'weight', 'salary', 'keyword', 'timeStar', 'timeEnd'] as const

export type History = ReturnType<typeof useHistory>
