/*
 * Describes each kind of item as data: the rows it asks, the texts it takes, the checks before
 * sending and what it sends differently. `kindOf` picks the description, first by `isType`, then
 * by label, and the other helpers build on it. `whatIsMissing` runs the checks in order and gives
 * the first message. The sums for paid tasks are also made here, in cents, from the same
 * `chosenTasks` that are checked and sent, so the limit, the amount and the list agree.
 */
import type { ReleaseTask } from '@contract'
import type { FieldName } from './fields'
import type { ReleaseContent, ReleaseIdeaParams } from './record'
import { contentKind } from '@contract'
import { toCents } from '@contract/money'
import { myAge } from '@/common/tool/dates'
import { joinedUrls } from '@/components/media/uploads'

/** What is missing or wrong, in the words that the person reads. */
type Need = (content: ReleaseContent) => string | false | undefined

/**
 * Descriptions are shared: partner, talk and video are one and the same object, and others copy
 * its arrays by reference. Treat them as constants, since a change to one would show in the
 * others.
 */
export interface ReleaseKind {
  /** From the top. Some show only where they make sense. */
  rows: FieldName[]
  /** Where a row's own rule does not fit. */
  when?: Partial<Record<FieldName, (record: ReleaseIdeaParams) => boolean>>
  /** What people write themselves. */
  writes: ('type_str' | 'title' | 'content')[]
  /** Looked at one after the other before anything is sent. */
  needs: Need[]
  /** What it has besides pictures and videos. */
  files?: ('audio_file' | 'certificate_image_list')[]
  /** The field that has the addresses of pictures and videos. */
  media?: 'cover'
  /** What it does not send. */
  drops?: string[]
  /** What it sends in other words than the record has. */
  sends?: (content: ReleaseContent) => object
}

/**
 * Spaces alone count as empty, but '0' counts as an answer, which `frequency` relies on.
 */
const has = (field: keyof ReleaseIdeaParams, words: string): Need => ({ record }) => !String(record[field]).trim() && words

/**
 * Empty pieces fall away: '#a # b##' gives 'a' and 'b'.
 */
export const tagsOf = (text: string) => text.split('#').map(tag => tag.trim()).filter(Boolean)

/**
 * Nine tags pass and a tenth does not; a tag may have up to 10 characters, counted by `length`
 * after trimming. Returns false when all is well.
 */
function tags({ record }: ReleaseContent) {
  const all = tagsOf(record.type_str)
  if (!all.length)
    return '请填写标签'
  if (all.length > 9)
    return '请正确填写标签，最多9个标签'
  return all.some(tag => tag.length > 10) && '请正确填写标签，每个标签不超过10个字'
}

const title = has('title', '请输入标题')
/**
 * An audio file can stand in for the text.
 */
const content: Need = ({ record }) => !record.content.trim() && !record.audio_file.length && '请输入内容'
const media: Need = ({ record }) => !record.image_list.length && !record.video_list.length && '请上传图片或视频'
/**
 * New forms begin with '0', which counts as not answered, just as '' does.
 */
const sex: Need = ({ record }) => !(Number(record.sex) > 0) && '请先完善性别'
/** The party that gives the job, or the one that takes it. */
const role: Need = ({ record }) => !['1', '2'].includes(record.payment_method) && '请选择身份'
/**
 * Only the pair is refused: an empty `money` becomes 0 and passes, whatever `vip` says.
 */
const price: Need = ({ record }) => record.vip === '1' && Number(record.money) > 0 && '选择仅圈子付费会员可见后，不能再设置费用'

const writes: ReleaseKind['writes'] = ['type_str', 'title', 'content']
const written = [title, content, media, tags]

/**
 * The base that activity, group buying and lesson spread. An overriding `needs` replaces the whole
 * list, so group buying asks for neither time nor number.
 */
const event: ReleaseKind = {
  rows: ['time', 'place', 'number', 'sex', 'fee'],
  writes,
  needs: [
    has('frequency', '请选择时间'),
    ({ record }) => record.channel === '2' && !record.address && '请设置地点',
    has('number', '请设置人数'),
    ...written,
  ],
  media: 'cover',
  drops: ['file'],
  // With frequency '0' the two entries of `times` go out as start and end, and `times` itself is
  // blanked. Any other frequency changes nothing.
  sends: ({ record }) => record.frequency === '0' ? { start_time: record.times[0], end_time: record.times[1], times: undefined } : {},
}

/** Something to read, to talk about or to answer. */
const words: ReleaseKind = { rows: [], writes, needs: written, drops: ['cover', 'registration_deadline'] }

/**
 * `specifications` and `tasks` are used in this table before they are defined. That works because
 * they are function declarations; as `const` arrows they would throw while the module loads.
 * `asLists` may be a `const`, since it is only read when `sends` runs.
 */
const kinds: Record<string, ReleaseKind> = {
  [contentKind.activity]: { ...event, rows: ['channel', ...event.rows] },
  [contentKind.groupBuy]: { ...event, rows: ['place', 'fee'], needs: [has('payment_method', '请设置费用'), ...written] },
  [contentKind.lesson]: { ...event, rows: ['channel', ...event.rows] },
  [contentKind.knowledge]: { rows: ['price'], writes, needs: [price, title, content, tags], files: ['audio_file'], drops: ['cover'] },
  [contentKind.order]: {
    rows: ['registration_deadline', 'role', 'amount'],
    writes,
    needs: [has('registration_deadline', '请设置报名截止'), has('money', '请设置金额'), role, ...written],
    drops: ['cover'],
  },
  [contentKind.share]: { ...words, needs: [price, ...written], files: ['audio_file'] },
  [contentKind.goods]: {
    rows: ['free_shipping', 'return_without_reason', 'expected_shipment', 'specifications'],
    writes,
    needs: [specifications, ...written],
    drops: ['cover'],
    // What was left unanswered goes out as '2'.
    sends: ({ record: { free_shipping, return_without_reason, expected_shipment } }) => ({
      free_shipping: free_shipping || '2',
      return_without_reason: return_without_reason || '2',
      expected_shipment: expected_shipment || '2',
    }),
  },
  [contentKind.consultation]: { ...words, rows: ['price'], needs: [has('money', '请设置费用'), ...written] },
  [contentKind.partner]: words,
  [contentKind.talk]: words,
  [contentKind.video]: words,
  [contentKind.modelCard]: {
    rows: ['gender', 'introduction', 'height', 'weight', 'three_dimensional', 'shoe_size', 'contact'],
    writes: ['type_str'],
    needs: [
      sex,
      has('introduction', '请先完善简介'),
      has('height', '请先完善身高'),
      has('weight', '请先完善体重'),
      has('three_dimensional', '请先完善三维'),
      has('shoe_size', '请先完善鞋码'),
      ({ record }) => !record.wechat && !record.tel && '请先完善联系方式',
      media,
      tags,
    ],
    drops: ['cover'],
  },
  [contentKind.task]: {
    rows: [],
    writes: ['type_str'],
    needs: [tasks, tags, media],
    // `money` is the total turned back from cents: 1500 cents go out as '15'. The prepayment
    // divides the same total, so the request and the cashier name one sum.
    sends: content => ({ ...asLists(content), money: String(totalOf(content) / 100), taskTemplate: chosenTasks(content) }),
  },
  [contentKind.massage]: {
    rows: ['serviceHours', 'position'],
    writes: ['content'],
    files: ['certificate_image_list'],
    needs: [
      ({ record }) => !record.certificate_image_list.length && '请上传证书',
      has('content', '请输入个人简介'),
      ({ massage_category }) => incomplete(massage_category, '请完善服务类目', '价格和时长都必须大于0'),
      ({ record }) => !record.ServicePeriodMorning.length && !record.ServicePeriodAfternoon.length && !record.ServicePeriodEvening.length && '请完善服务时段',
      media,
      has('address', '请设置位置'),
    ],
    // The certificates go out as joined addresses instead of the list of files that the record
    // holds.
    sends: content => ({
      ...asLists(content),
      type_str: content.record.type_str,
      massage_category: content.massage_category,
      certificate_image_list: joinedUrls(content.record.certificate_image_list),
    }),
  },
  [contentKind.information]: { ...words, rows: ['contact'], needs: [title, content, tags] },
}

/** A card of a love circle. */
const love: ReleaseKind = {
  rows: ['gender', 'occupation', 'annual_salary', 'hobby', 'introduction', 'height', 'weight', 'age', 'city', 'wechat'],
  writes: ['type_str'],
  needs: [
    sex,
    has('occupation', '请先完善职业'),
    has('annual_salary', '请先完善年薪'),
    has('hobby', '请先完善兴趣爱好'),
    has('height', '请先完善身高'),
    has('weight', '请先完善体重'),
    has('age', '请先完善生日'),
    ({ record }) => (!record.city || record.city === '不限') && '请先选择具体城市',
    has('wechat', '请先完善微信联系方式'),
    ({ record }) => !(myAge(record.age)![0] >= 18) && '未成年人不能发布卡片',
    tags,
    media,
  ],
}

/** What the assistant has written. */
const suggestions: Record<string, ReleaseKind> = {
  [contentKind.activity]: {
    ...event,
    rows: ['leader', ...event.rows],
    when: { place: () => true, fee: ({ leader }) => leader === '1' },
    needs: [
      has('address', '请设置地点'),
      has('number', '请设置人数'),
      ({ record }) => record.leader === '1' && !record.payment_method && '请设置费用',
      has('leader', '请选择领队'),
      ...written,
    ],
  },
  [contentKind.knowledge]: { rows: ['price'], when: { price: () => true }, writes, needs: [title, content, tags], drops: ['cover'] },
}

/**
 * Its one check never passes, so an item without a kind can't be sent.
 */
const none: ReleaseKind = { rows: [], writes, needs: [() => '请选择类型'] }

export const isLoveCard = ({ isType }: Pick<ReleaseIdeaParams, 'isType'>) => isType === 'iconLove'
export const isSuggestion = ({ isType }: Pick<ReleaseIdeaParams, 'isType'>) => isType === 'suggestion'

/** Kinds that this version does not know are events. */
export function kindOf(record: Pick<ReleaseIdeaParams, 'label' | 'isType'>): ReleaseKind {
  // This comes before the labels, because a love card is told by `isType` alone, whatever its
  // label is.
  if (isLoveCard(record))
    return love
  // A suggestion has its own table; one whose label isn't in it is treated as plain words, not as
  // an event.
  if (isSuggestion(record))
    return Object.hasOwn(suggestions, record.label) ? suggestions[record.label]! : words
  // `Object.hasOwn` keeps a label such as 'constructor' from finding something inherited. Only an
  // empty label leads to `none`.
  return Object.hasOwn(kinds, record.label) ? kinds[record.label]! : record.label ? event : none
}

/**
 * Goes by the label alone, as `isType` is left empty. Only `event` and what spreads it have this
 * `media`, so an unknown label gives true and an empty one false.
 */
export const isEvent = (label: string) => kindOf({ label, isType: '' }).media === 'cover'

/** What keeps the item from being sent; '' when nothing does. */
export function whatIsMissing(content: ReleaseContent): string {
  // Stopping at the first message lets later checks build on earlier ones: the age check of a love
  // card reads a birthday that the check before it has already required. Keep that order when
  // adding needs.
  for (const need of kindOf(content.record).needs) {
    const words = need(content)
    if (words)
      return words
  }
  // The caller tests this for truth, so an empty string means that sending may go on.
  return ''
}

/** The tasks that are sent: the chosen templates, or the person's own. */
export function chosenTasks({ taskTemplate, gold_task, gold_task_value, gold_task_customize }: ReleaseContent): ReleaseTask[] {
  // Templates keep the order of `gold_task`, not the order of the taps, and a chosen id that is
  // not in that list is left out.
  return taskTemplate === '1' ? gold_task.filter(({ id }) => gold_task_value.includes(id)) : gold_task_customize
}

/** What all tasks together earn, in cents. */
export function totalOf(content: ReleaseContent): number {
  // Each reward is turned into cents before it is multiplied by its limit, so the sum adds cents:
  // 0.5 with a limit of 20 is 50 × 20 = 1000. No tasks give 0.
  return chosenTasks(content).reduce((sum, { gold_coins, upper_limit }) => sum + toCents(gold_coins) * Number(upper_limit), 0)
}

/**
 * Texts are checked in all tasks before any number is. The comparison is negated so that what
 * isn't a number fails too, as NaN is never above 0. An empty list passes, so `tasks` looks at the
 * length first.
 */
function incomplete(tasks: ReleaseTask[], withoutText: string, withoutNumbers: string) {
  if (tasks.some(({ txt }) => !txt))
    return withoutText
  return tasks.some(({ gold_coins, upper_limit }) => !(Number(gold_coins) > 0 && Number(upper_limit) > 0)) && withoutNumbers
}

function tasks(content: ReleaseContent) {
  const unpaid = '已选中的报酬和上限都必须大于0'
  const chosen = chosenTasks(content)
  if (!chosen.length)
    return '请至少选择一个任务'
  // The total is looked at only once each number is above 0, and a total of 0 is still refused.
  // The limit is in cents: a reward of 100 for 100 people makes exactly 1,000,000 and passes.
  return incomplete(chosen, '请完善自定义任务的内容', unpaid)
    || (!totalOf(content) && unpaid)
    || (totalOf(content) > 1_000_000 && '任务奖励总金额不能大于1万元')
}

function specifications({ record }: ReleaseContent) {
  if (!record.specifications.length)
    return '请添加商品规格'
  // Gives the message of the first incomplete specification, looking at name, price and stock in
  // that order. When all are complete `find` gives undefined, which counts as nothing missing.
  return record.specifications
    .map(({ title, money, num }) => !title ? '请填写规格名称' : !money ? '请填写规格价格' : !num && '请填写规格库存')
    .find(Boolean)
}

/** Two kinds send lists that the others join. */
const asLists = ({ record: { activity_day, audio_file } }: ReleaseContent) => ({ activity_day, audio_file })
