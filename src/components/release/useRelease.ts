import type { ContentLabel, GroupData, ReleaseInfo, ReleaseRequest, Suggestion } from '@contract'
import type { FieldName, ReleaseField } from './fields'
import type { ReleaseContent, ReleaseIdeaParams } from './record'
import type { TaskCard } from '@/store/modules/order/taskCards'
import { contentKind, purpose } from '@contract'
import { roleIn } from '@contract/roles'
import { reactive, toRaw } from 'vue'
import { $http } from '@/common/api/api'
import { askToDiscard } from '@/common/askToDiscard'
import { writeSignUrl } from '@/common/chat/signUrl'
import { isUnanswered, persist } from '@/common/feedback'
import { once } from '@/common/once'
import { listOf, sameId } from '@/common/tool/data'
import { check, useAction } from '@/common/useAction'
import { checkUploads, sendWithFiles } from '@/components/media/uploads'
import { pageUrl } from '@/phone/address'
import { showOverlay } from '@/phone/overlay'
import { onHide, onUnload, usePage } from '@/phone/page'
import { pages } from '@/phone/pages'
import { dialog, toast } from '@/phone/ui'
import { pay } from '@/services/pay'
import { taskCards } from '@/store/modules/order/taskCards'
import { useUserStore } from '@/store/modules/user'
import { draftOf } from './draft'
import { fields, rowsOf } from './fields'
import { isPublished } from './isPublished'
import { isLoveCard, isSuggestion, kindOf, totalOf, whatIsMissing } from './kinds'
import { asNew, emptyRecord, emptyTask, newRecord, noTasks } from './record'
import { itemRequest, loveCardRequest } from './request'
import { dropFiles } from './sheets/files'
import { checkTime } from './sheets/time'
import { readItem, readLoveCard, readSuggestion } from './stored'

/** The circle that is published into. */
export interface ReleaseRoom {
  readonly id: string
  readonly group: Partial<GroupData>
  /** The person's own card in a love circle. */
  readonly loveCard?: string | number
  /** The form is the whole page. */
  readonly publishOnly?: { roomLength: number }
  /** The conversation is about to show something new. */
  readonly published?: () => unknown
  /** It shows something that has changed. */
  readonly changed?: (id: string) => unknown
}

export interface ReleaseEdit { bzObj: { id?: string, label_id?: string, code?: string }, type?: string }

const MOST_TASKS = 10
const unheard = '网络异常，可能已经发布，请先到圈子里查看'

/** The form of a circle's content: opening, writing, publishing. It lives as long as its page. */
export function useRelease(room: ReleaseRoom) {
  const page = usePage()
  const publishOnly = !!room.publishOnly
  const me = () => String(useUserStore().userInfo.user_id ?? '')
  const draft = draftOf(room.id, me)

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
  const content = form as ReleaseContent
  /** What was chosen last, for new items to begin with. */
  const remembered: Partial<Record<FieldName, Partial<ReleaseIdeaParams>>> = {}

  /** Only the first form of a page begins with choices made. */
  let used = false
  const blank = () => used ? emptyRecord() : newRecord()

  /** All that the person has said but for the kind, which is quickly chosen again; of files only where they lie. */
  const written = () => JSON.stringify({ ...form.record, label: '', isType: '' }, (_, value) => value?.path ?? value)
  let kept = ''
  const isUnsaved = () => form.open && written() !== kept

  let publish = once()

  function show(title: string, info: Partial<ReleaseInfo>) {
    form.info = { ...info, type_list: listOf(info.type_list) }
    form.gold_task = listOf(info.gold_task)
    form.title = title
    form.open = true
    kept = written()
    publish = once()
  }

  const creating = useAction(async () => {
    if (await taskCards.postAll(me()))
      toast('任务已发布')
    await $http.get('/zv/verification-release', {})
    const { circle_type = '' } = room.group
    const { data } = await $http.get('/circle/release', { code: '0', circle_type, room_id: room.id })
    if (['owner', 'administrator'].includes(roleIn(room.group, useUserStore().userInfo.user_id)))
      form.AIShow = true
    const love = sameId(circle_type, 1)
    const stored = love || publishOnly ? undefined : await present(draft.load())
    form.draft = !!stored
    const kinds = listOf(data.type_list)
    // Among several tiles nothing is chosen until somebody chooses.
    const label = !love && form.labelShow && kinds.length > 1 ? '' : String(kinds[0]?.id ?? '')
    form.record = stored ?? { ...blank(), isType: love ? 'iconLove' : '', label, sex: '0' }
    show('创建', data)
  }, { failure: '数据获取失败' })

  /** A draft of an item that was deleted since goes out as a new one. */
  async function present(written?: ReleaseIdeaParams) {
    if (!written?.id)
      return written
    const { id, label } = written
    const gone = await $http.get('/circle/release', { code: '0', id, label, circle_type: room.group.circle_type ?? '' })
      .then(({ data }) => !data.details, reason => !!reason && !isUnanswered(reason))
    return gone ? asNew(written) : written
  }

  const editing = useAction(async ({ bzObj: { id = '', label_id: label = '' }, type }: ReleaseEdit) => {
    form.labelShow = false
    form.draft = false
    if (type === 'iconLove') {
      const { data } = await $http.get('/circle-love/release', { code: '0', id, room_id: room.id })
      Object.assign(form, readLoveCard(data, blank()))
      show('编辑', data as Partial<ReleaseInfo>)
    }
    else {
      const { data } = await $http.get('/circle/release', { code: '0', id, label, circle_type: room.group.circle_type ?? '' })
      Object.assign(form, readItem(data.details ?? { id, label_id: label }, blank()))
      show('编辑', data)
    }
  }, { failure: '数据获取失败' })

  /** A new item; in a love circle everybody has one card, which this opens once it is there. */
  async function circleReleaseTap() {
    if (Number(room.loveCard) > 0)
      await circleEditHandle({ bzObj: { id: String(room.loveCard) }, type: 'iconLove' })
    else
      await creating.run()
  }

  async function circleEditHandle(item: ReleaseEdit) {
    if (item.bzObj.code === 'Love_improve_card')
      form.loveImproveCard = '1'
    await editing.run(item)
  }

  /** Something written for the person, of one of the `kinds`. */
  function takeSuggestion(suggestion: Suggestion, kinds: ContentLabel[]) {
    form.record = readSuggestion(suggestion, emptyRecord())
    show('创建', { type_list: kinds })
  }

  function close() {
    calmDown()
    form.open = false
    used = true
  }

  /** The person is done with the form. Where there is nothing behind it, the page goes as well. */
  function closePopup() {
    if ((publishOnly && !isSuggestion(form.record)) || form.loveImproveCard === '1')
      void page.close()
    else
      close()
  }

  async function leave() {
    calmDown()
    if (!isUnsaved() || await askToDiscard())
      closePopup()
  }

  // The kind

  const choosing = useAction(async (label: string) => {
    if (label === contentKind.massage && !await mayOfferServices())
      return
    change({ label, isType: label === contentKind.love ? 'iconLove' : label })
    form.labelShow = !form.labelShow
  })

  async function mayOfferServices() {
    try {
      await $http.get('/circle/massage-broker', {})
      return true
    }
    catch (reason) {
      const { msg = '' } = (reason ?? {}) as { msg?: string }
      // Only the server knows that somebody is no merchant.
      if (!msg)
        throw reason
      void offerMerchants(msg)
      return false
    }
  }

  async function offerMerchants(content: string) {
    const answer = await dialog({ title: '提示', content, cancelText: '成为商家', confirmText: '绑定商家', closable: true })
    if (answer !== undefined)
      void pages.open(answer ? '/pages/subPack/user/invite/index?massage=1&subsectionCode=8&subsectionIndex=1' : '/pages/subPack/user/clubs/settled?massage=1&identity=1')
  }

  const labelFixed = () => isSuggestion(form.record) || (!!form.record.id && !!form.record.label)

  function labelShowClick() {
    if (!labelFixed())
      form.labelShow = !form.labelShow
  }

  // Its fields

  const charges = () => publishOnly ? '2' : String(room.group.circle_charges ?? '')

  function change(values: Partial<ReleaseIdeaParams>) {
    const { record } = form
    const before = { rows: rowsOf(record, charges()), files: kindOf(record).files ?? [] }
    Object.assign(record, values)
    const after = rowsOf(record, charges())
    const unsaid = { ...emptyRecord(), sex: '0' }
    for (const name of before.rows.filter(name => !after.includes(name))) {
      const { holds = [] }: ReleaseField = fields[name]
      Object.assign(record, Object.fromEntries(holds.map(field => [field, unsaid[field]])))
    }
    for (const name of before.files.filter(name => !kindOf(record).files?.includes(name))) {
      dropFiles(record[name])
      record[name] = []
    }
  }

  let asking = false

  /** One question at a time: its sheet may still be loading when somebody taps again. */
  async function ask(question: () => Promise<Partial<ReleaseIdeaParams> | undefined>) {
    if (asking)
      return
    asking = true
    const answer = await question().finally(() => asking = false)
    if (answer)
      change(answer)
    return answer
  }

  async function choose(name: FieldName) {
    const { record } = form
    const field: ReleaseField = fields[name]
    const start = field.remembers && !field.text(record, form.info) ? { ...record, ...remembered[name] } : record
    const chosen = await ask(() => field.choose(start, form.info))
    if (chosen && field.remembers)
      remembered[name] = chosen
  }

  function chooseFrom(mode: '1' | '2') {
    form.taskTemplate = mode
  }

  function addCustomTask(kind: string) {
    const tasks = kind === contentKind.massage ? form.massage_category : form.gold_task_customize
    if (tasks.length >= MOST_TASKS)
      toast(kind === contentKind.massage ? '您最多只能添加10个类目' : '您最多只能添加10个自定义任务')
    else
      tasks.push(emptyTask(tasks))
  }

  function removeCustomTask(index: number, kind: string) {
    (kind === contentKind.massage ? form.massage_category : form.gold_task_customize).splice(index, 1)
  }

  function goldTaskValue(id: string) {
    const chosen = form.gold_task_value
    form.gold_task_value = chosen.includes(id) ? chosen.filter(other => other !== id) : [...chosen, id]
  }

  // Publishing

  /** The last task that went to the cashier, with what the form held. */
  let begun: { record: ReleaseIdeaParams, card: TaskCard, paid?: boolean } | undefined

  /** Whether this task is out after all. Its payment may have got no answer: then nobody pays again before the server says no. */
  async function isOut() {
    if (begun?.record !== toRaw(form.record) || !(await taskCards.of(me())).some(({ key }) => key === begun!.card.key))
      return false
    try {
      await taskCards.post(me(), begun.card)
      return true
    }
    catch (reason) {
      if (begun.paid || isUnanswered(reason))
        throw reason
      return false
    }
  }

  const publishing = useAction(async () => {
    if (await isOut())
      return finish()
    const { record } = form
    // Nobody has confirmed it in its sheet.
    if (isSuggestion(record) && record.label === contentKind.activity)
      checkTime(record)
    const missing = whatIsMissing(content)
    check(!missing, missing)
    checkUploads(record.image_list, record.video_list, record.audio_file, record.certificate_image_list)
    const target = { room_id: room.id, SignUrl: writeSignUrl({ uid: me(), ChatId: room.id, ChatCode: 'room' }) }
    if (isLoveCard(record)) {
      const card = loveCardRequest(content, target)
      await postOnce({ ...card, label: contentKind.love }, () => $http.post('/circle-love/release', card))
      form.loveImproveCard = ''
      return finish(() => pages.redirect(pageUrl('/pages/subPack/index/indexFind', { room_id: room.id })))
    }
    const request = itemRequest(content, target)
    const asks = !record.id && Number(room.publishOnly?.roomLength) > 1
    if (asks)
      void chooseCircle(request)
    else if (record.label === contentKind.task)
      void prepay(request)
    else
      await send(request)
  }, { unheard })

  async function postOnce(request: ReleaseRequest, post: () => Promise<{ msg: string }>) {
    const { image_list, video_list, audio_file } = form.record
    const files = [image_list, video_list, audio_file]
    const { answer, earlier } = request.code === '2'
      ? { answer: await sendWithFiles(files, () => persist(post)) }
      : await sendWithFiles(files, () => publish(post, () => isPublished(request)))
    toast(earlier ? '刚才已经发布成功' : answer?.msg || '操作成功！')
  }

  async function send(request: ReleaseRequest) {
    await postOnce(request, () => $http.post('/circle/release', request))
    if (form.draft)
      draft.remove()
    await finish()
  }
  const sendInto = useAction(send, { unheard })

  /** One who can publish into several circles chooses one; it stays open while the item is refused. */
  async function chooseCircle(request: ReleaseRequest) {
    const task = request.label === contentKind.task
    const room_id: string | undefined = await showOverlay(() => import('./CircleChooser.vue'), {
      confirm: (room_id: string) => task || sendInto.run({ ...request, room_id }),
    })
    if (task && room_id)
      void prepay({ ...request, room_id })
  }

  async function prepay(request: ReleaseRequest) {
    const total = totalOf(content) / 100
    if (await dialog({ title: '提示', content: `您需要先预付对应的奖励金￥${total},主动关闭任务或删除任务将会原路退还剩余金额`, confirmText: '确认' }))
      await paying.run(request, total)
  }

  const paying = useAction(async (request: ReleaseRequest, money: number) => {
    const { data } = await $http.post('/circle/release', request)
    if (!data)
      return
    const card: TaskCard = { key: data.mess_param, SignUrl: request.SignUrl, at: Date.now() }
    const task: typeof begun = begun = { record: toRaw(form.record), card }
    const payer = me()
    const closed = pay({
      money,
      id: data.sid,
      type: purpose.circleRelease,
      next: taskCards.step(payer, card),
      success() {
        task.paid = true
        // Somebody else may have signed in: it comes out when the payer is back.
        if (payer === me())
          void postCard.run(task, closed)
      },
    })
  }, { failure: '操作失败' })

  const postCard = useAction(async ({ record, card }: NonNullable<typeof begun>, cashier: Promise<unknown>) => {
    await taskCards.post(me(), card)
    await cashier
    if (record === toRaw(form.record))
      await finish()
  }, { failure: '操作失败' })

  /** The item is out: the form goes, or the page when something else opens in its place. */
  async function finish(next?: () => Promise<boolean>) {
    const { label, id } = form.record
    const leave = next ?? (publishOnly && (() => pages.relaunch(pageUrl('/pages/index/index', { releaseLabel: label }))))
    if (!leave) {
      close()
      void (id ? room.changed?.(id) : room.published?.())
      return
    }
    // Time to read that it went well. Whoever has gone elsewhere meanwhile is left there, and finds no full form later.
    await new Promise(resolve => setTimeout(resolve, 300))
    if (pages.top?.id !== page.id || !await leave())
      closePopup()
  }

  let tapped: ReturnType<typeof setTimeout> | undefined

  /** Taps that follow each other closely are one. */
  function popupConfirm() {
    // It can still be touched while it goes.
    if (!form.open)
      return
    clearTimeout(tapped)
    form.confirming = true
    tapped = setTimeout(() => void publishing.run().finally(() => form.confirming = false), 500)
  }

  /** Whoever closes the form right after the tap does not publish. */
  function calmDown() {
    clearTimeout(tapped)
    form.confirming = false
  }
  onUnload(calmDown)

  function saveDraft() {
    if (!form.record.title)
      return toast('请至少输入标题')
    draft.save(form.record)
    form.draft = true
    kept = written()
    const { image_list, video_list, audio_file } = form.record
    const unfinished = [...image_list, ...video_list, ...audio_file].some(({ url }) => !url)
    const { group_name } = room.group
    toast([
      '草稿已保存',
      unfinished && '未传完的文件除外',
      // The tab bar's form begins anew; the circle's own goes on with it.
      publishOnly && group_name && `可在“${group_name}”里继续`,
    ].filter(Boolean).join('，'))
  }

  function deleteDraft() {
    draft.remove()
    toast('草稿已删除')
    closePopup()
  }

  let asksAssistant = false
  // Where its page can't open, what was written stays.
  onHide(() => asksAssistant && close())

  async function openAI() {
    const { label } = form.record
    const url = pageUrl('/pages/subPack/chat/room/ai', { room_id: room.id, label_id: label, roomOpen: publishOnly ? '1' : '', roomLength: room.publishOnly?.roomLength ?? '' })
    if (publishOnly)
      return void pages.open(url)
    asksAssistant = true
    const published = await pages.ask(url)
    asksAssistant = false
    if (published)
      room.published?.()
  }

  return Object.assign(form, {
    publishOnly,
    ownCard: () => room.loveCard,
    /** '1': the circle charges for entry, '2': its contents may cost something. */
    charges,
    circleReleaseTap,
    circleEditHandle,
    takeSuggestion,
    closePopup,
    leave,
    isUnsaved,
    labelFixed,
    labelShowClick,
    labelValue: (label: string) => void choosing.run(label),
    ask,
    choose,
    chooseFrom,
    addCustomTask,
    removeCustomTask,
    goldTaskValue,
    popupConfirm,
    saveDraft,
    deleteDraft,
    openAI,
  })
}

export type Release = ReturnType<typeof useRelease>
