/*
 * Describes the rows of the release form as data: an entry of `fields` turns a record into the
 * text of its row and asks the person for new values. `rowsOf` picks the rows a record shows, in
 * the order its kind gives. `choose` resolves to the values that change, and merging them into the
 * record is left to the caller. `wheel`, `text` and `offer` build entries that follow a pattern;
 * the others are written out, as they touch several values or read them in their own way.
 */
import type { ReleaseInfo } from '@contract'
import type { ReleaseIdeaParams } from './record'
import type { PickOption } from '@/components/pick/pick'
import { contentKind } from '@contract'
import { formatDate2 } from '@/common/tool/dates'
import { pickDate, pickValues } from '@/components/pick/pick'
import { selectLocation } from '@/services/pickers'
import { pickAddress } from '@/services/places'
import { kindOf } from './kinds'
import { chooseDeadline, chooseFee, chooseKnowledgeFee, chooseNumber, chooseOption, chooseOrderAmount, choosePlace, chooseServiceHours, chooseSpecifications, chooseTime, enterContact, enterText, optionText, timeSummary } from './sheets/sheets'

type Change = Partial<ReleaseIdeaParams> | undefined

/**
 * A row knows nothing of its position: which rows there are, and in what order, comes from the
 * kind of the record.
 */
export interface ReleaseField {
  label: string
  /** Without it the field always shows. */
  when?: (record: ReleaseIdeaParams, charges: string) => boolean
  /** What is set; '' for nothing. */
  text: (record: ReleaseIdeaParams, info: Partial<ReleaseInfo>) => string
  /** Stands there while nothing is set. */
  empty: string | ((record: ReleaseIdeaParams) => string)
  /** Asks the person: new values, or nothing when they went back. */
  choose: (record: ReleaseIdeaParams, info: Partial<ReleaseInfo>) => Promise<Change>
  /** A new item begins with what was chosen last. */
  remembers?: true
  /** What goes when the row goes: other kinds would take it for something that was said of them. Whatever begins with a choice made keeps it. */
  holds?: (keyof ReleaseIdeaParams)[]
}

/**
 * Names of plain texts only. Any other property maps to never and drops out of the union, so
 * ServicePeriodMorning, a list, cannot be given to `wheel` or `text`.
 */
type Texts = { [K in keyof ReleaseIdeaParams]-?: ReleaseIdeaParams[K] extends string ? K : never }[keyof ReleaseIdeaParams]

/**
 * Only undefined means that the person went back. An empty text is a change like any other, so a
 * value can be cleared.
 */
const only = <K extends keyof ReleaseIdeaParams>(name: K) => (value: ReleaseIdeaParams[K] | undefined): Change => value === undefined ? undefined : { [name]: value }

/** One of a few, on a wheel. */
function wheel(name: Texts, label: string, empty: string, options: (record: ReleaseIdeaParams, info: Partial<ReleaseInfo>) => PickOption[], first = ''): ReleaseField {
  return {
    label,
    empty,
    // The options are worked out from the record and info at hand, so a value that is not among
    // them reads as unset. A salary has no text until its list is there.
    text: (record, info) => options(record, info).find(({ value }) => value === record[name])?.text ?? '',
    // `first` only says where the wheel stands while nothing is set: height opens at 165, but the
    // record gets a value only when one is picked. There is a single wheel, hence the first of the
    // values.
    choose: (record, info) => pickValues({ title: label, options: options(record, info), values: [record[name] || first] }).then(values => only(name)(values?.[0])),
    holds: [name],
  }
}

/** Something to write. */
function text(name: Texts, label: string, maxLength: number, long = false): ReleaseField {
  return {
    label,
    empty: `请设置${label}`,
    text: record => record[name],
    choose: record => enterText({ title: label, value: record[name], maxLength, long, placeholder: `请设置${label}` }).then(only(name)),
    holds: [name],
  }
}

/** What goods offer. */
function offer(name: 'free_shipping' | 'return_without_reason' | 'expected_shipment', kind: Parameters<typeof chooseOption>[0], label: string): ReleaseField {
  // `kind` selects the options for both the text and the question, so it has to belong to `name`,
  // as 'shipping' does to free_shipping.
  return { label, empty: '', text: record => optionText(kind, record[name]), choose: record => chooseOption(kind, record[name]).then(only(name)) }
}

/**
 * Number-like keys become texts and come out in ascending order, however they are written: 0, 1, 2
 * for the sexes.
 */
const choices = (texts: Record<string, string>): PickOption[] => Object.entries(texts).map(([value, text]) => ({ value, text }))
/**
 * Both ends are included: 130 to 199 gives 70 options.
 */
const range = (from: number, to: number, unit: string) => Array.from({ length: to - from + 1 }, (_, index) => ({ value: String(from + index), text: `${from + index}${unit}` }))

/**
 * Only these two kinds have channels; for others the channel row falls back to an empty list.
 */
const channels: Record<string, PickOption[]> = { [contentKind.activity]: choices({ 1: '线上活动', 2: '线下活动' }), [contentKind.lesson]: choices({ 1: '线上课程', 2: '线下课程' }) }
/**
 * Built once, as neither heights nor weights depend on the record.
 */
const heights = range(130, 199, 'cm')
const weights = range(3, 359, 'kg')
/**
 * An empty text is 0 as a number and would read as free, so the rows check that something is set
 * before they call this.
 */
const price = (money: string) => Number(money) === 0 ? '免费' : `￥${money}`

const anAmount: ReleaseField['holds'] = ['payment_method', 'money', 'money_code']
/**
 * The place, position and city rows all use these. They go together, so that no coordinates of an
 * old place are left beside a new name.
 */
const aPlace: ReleaseField['holds'] = ['address', 'province', 'city', 'area', 'lat', 'lng']

/** Every row of the form: what it says, and what a tap asks. */
export const fields = {
  channel: {
    ...wheel('channel', '形式', '', ({ label }) => channels[label] ?? []),
    // Has to follow the spread, as it replaces the empty text that `wheel` sets.
    empty: ({ label }) => label === contentKind.lesson ? '请选择课程形式' : '请选择活动形式',
  },
  leader: wheel('leader', '领队', '请选择领队', () => choices({ 1: '我是领队', 2: '我不是领队' })),
  time: {
    label: '时间',
    empty: '选择时间',
    text: record => timeSummary(record),
    choose: chooseTime,
    holds: ['frequency', 'times', 'cycle', 'activity_day', 'hours', 'start_time', 'end_time', 'deadline'],
  },
  place: {
    label: '地点',
    // What the assistant wrote has no form, but a place.
    when: ({ label, channel, address }) => label === contentKind.groupBuy || channel === '2' || (!channel && !!address),
    empty: '请设置地点',
    text: ({ address }) => address,
    choose: choosePlace,
    holds: aPlace,
  },
  number: {
    label: '人数',
    empty: '请设置人数',
    // '0' is a choice that was made, no limit, while '' means nothing has been set yet.
    text: ({ number }) => number === '0' ? '不限' : number,
    choose: ({ number }) => chooseNumber(number).then(only('number')),
    holds: ['number'],
  },
  sex: wheel('sex', '性别', '请选择性别', () => choices({ 0: '不限', 1: '仅男士', 2: '仅女士' })),
  fee: {
    label: '费用',
    // Hides the fee for online activities only; an activity whose channel is still open shows it.
    when: ({ label, channel }) => label !== contentKind.activity || channel !== '1',
    empty: '请设置费用',
    // With '2' the organiser pays and the amount is left out. An empty payment_method stays '', so
    // the row counts as unset even if money has a value; '1' with '30' reads ￥30.
    text: ({ payment_method, money }) => payment_method === '2' ? '发起人付费' : payment_method && price(money),
    choose: (record, { money_txt }) => chooseFee(record, { note: money_txt }),
    remembers: true,
    holds: anAmount,
  },
  price: {
    label: '费用',
    // Knowledge shows its price only where `charges` is '2'; for other kinds this condition holds
    // whatever the circle charges.
    when: ({ label }, charges) => label !== contentKind.knowledge || charges === '2',
    empty: '请设置费用',
    // '0' is a text that is not empty, so it passes the check and reads as free, while '' stays
    // unset.
    text: ({ money }) => money && price(money),
    choose: (record, { money_txt }) => chooseKnowledgeFee(record, { note: money_txt, consultation: record.label === contentKind.consultation }),
    holds: anAmount,
  },

  registration_deadline: {
    label: '报名截止',
    empty: '选择设置时间',
    text: ({ registration_deadline }) => registration_deadline === '0' ? '不限' : registration_deadline,
    choose: record => chooseDeadline(record.registration_deadline).then(only('registration_deadline')),
    holds: ['registration_deadline'],
  },
  role: wheel('payment_method', '身份', '请选择身份', () => choices({ 1: '我是发包方', 2: '我是接包方' })),
  amount: {
    label: '金额',
    empty: '请设置金额',
    // Unlike in the price row, '0' counts as unset here and not as free.
    text: ({ money }) => money && money !== '0' ? `￥${money}` : '',
    // Changes money alone: payment_method carries the role, which is chosen in a row of its own.
    choose: ({ money }) => chooseOrderAmount(money).then(only('money')),
    holds: anAmount,
  },

  free_shipping: offer('free_shipping', 'shipping', '包邮'),
  return_without_reason: offer('return_without_reason', 'return', '7天无理由退货'),
  expected_shipment: offer('expected_shipment', 'shipment', '预计发货'),
  specifications: {
    label: '商品规格',
    empty: '添加规格',
    // A length of 0 gives '', so that the row shows its invitation to add one.
    text: ({ specifications: { length } }) => length ? `已添加${length}个规格` : '',
    choose: chooseSpecifications,
    holds: ['specifications', 'money', 'num'],
  },

  serviceHours: {
    label: '服务时段',
    empty: '选择时间',
    // Parts of the day without hours are left out. Morning 09:00 and 12:00 with evening 18:00 and
    // 20:00 and no afternoon reads "09:00-12:00  18:00-20:00".
    text: record => [record.ServicePeriodMorning, record.ServicePeriodAfternoon, record.ServicePeriodEvening].filter(({ length }) => length).map(part => part.join('-')).join('  '),
    choose: chooseServiceHours,
    remembers: true,
    holds: ['ServicePeriodMorning', 'ServicePeriodAfternoon', 'ServicePeriodEvening'],
  },
  position: { label: '位置', empty: '请设置位置', text: ({ address }) => address, choose: () => pickAddress(), holds: aPlace },

  gender: wheel('sex', '性别', '请选择性别', () => choices({ 1: '男', 2: '女' })),
  occupation: text('occupation', '职业', 20),
  annual_salary: wheel('annual_salary', '年薪', '请设置年薪', (_, { annual_salary_list }) => Array.isArray(annual_salary_list) ? annual_salary_list.map(({ value, title }) => ({ value: String(value), text: title })) : []),
  hobby: text('hobby', '兴趣爱好', 20),
  introduction: text('introduction', '个人简介', 2000, true),
  height: wheel('height', '身高', '请设置身高', () => heights, '165'),
  weight: wheel('weight', '体重', '请设置体重', () => weights, '50'),
  three_dimensional: text('three_dimensional', '三维', 30),
  shoe_size: text('shoe_size', '鞋码', 30),
  age: {
    label: '生日',
    empty: '请设置生日',
    text: ({ age }) => age,
    // `age` holds the whole birthday as yyyy-MM-dd, not a number of years. While it is empty,
    // today is handed to the picker.
    choose: ({ age }) => pickDate({ title: '生日', value: age || formatDate2(new Date(), 'yyyy-MM-dd'), from: new Date(1970, 0, 1), to: new Date(2099, 11, 31) }).then(only('age')),
    holds: ['age'],
  },
  city: { label: '城市', empty: '请设置城市', text: ({ city }) => city, choose: chooseCity, holds: aPlace },
  wechat: {
    ...text('wechat', '微信', 30),
    // Replaces only the question, for the sake of its placeholder; label, text and `holds` stay
    // those of the helper.
    choose: ({ wechat }) => enterText({ title: '微信', value: wechat, maxLength: 30, placeholder: '仅自己可见和平台工作人员联系时使用' }).then(only('wechat')),
  },
  contact: { label: '联系方式', empty: '请设置联系方式', text: ({ wechat, tel }) => wechat || tel ? '已填写' : '', choose: enterContact, holds: ['wechat', 'tel'] },
} satisfies Record<string, ReleaseField>

/**
 * `satisfies` checks the entries but keeps their names, so this is a union of the real rows; a
 * type annotation on `fields` would make it any string.
 */
export type FieldName = keyof typeof fields

/** The rows of an item, from the top. `charges`: '1' where a circle charges for entry. */
export function rowsOf(record: ReleaseIdeaParams, charges: string): FieldName[] {
  const { rows, when: own } = kindOf(record)
  return rows.filter((name) => {
    const { when = () => true }: ReleaseField = fields[name]
    // A condition of the kind replaces that of the field and is not added to it: where a kind has
    // its own for price, the one in `fields` is not asked. A row with neither shows.
    return (own?.[name] ?? when)(record, charges)
  })
}

async function chooseCity(): Promise<Change> {
  let change: Change
  // The choice arrives through the callback, so `change` stays undefined, meaning no change,
  // unless `success` has run by the time this resolves.
  await selectLocation({
    isNeedAuthority: false,
    // The answer is used for a name and coordinates only, so province and area are emptied: those
    // of an earlier place would not fit the new city.
    success: ({ name, latitude = '', longitude = '' }) => change = { province: '', city: name, area: '', lat: latitude, lng: longitude },
  })
  return change
}
