/*
 * Describes the form of a circle, checks it and turns it into a request, and lays a stored circle
 * back into it. `emptyForm` sets the keys for all of this: the field types name them, and `fill`
 * walks through them. `bodyOf` and `fill` are counterparts: labels are parted by "#" in the form
 * and by commas on the server, and the single price `zv_currency` is edited as `custom_currency`.
 * `cardsOf` depends on the current values, so its result holds only until the form changes.
 */
import type { CircleForm, GiftOffer } from '@contract'
import type { Option } from '@/components/circles/OptionField.vue'
import { hasPayingMembers, periodFault } from '@contract'
import { sameId } from '@/common/tool/data'
import { check } from '@/common/useAction'
import { chargeHints, chargeKinds } from '@/components/circles/charges'

/** What the form holds; the server gets the circle's fields of it and one price, see `bodyOf`. */
export function emptyForm() {
  // An empty string means that nothing was chosen yet, which the checks in `bodyOf` rely on. A key
  // left out here is not copied from a stored circle either.
  return {
    name: '',
    type_str: '',
    address: '',
    province: '',
    city: '',
    area: '',
    lat: '',
    lng: '',
    verification: '',
    giftOption: {} as Partial<GiftOffer>,
    circle_charges: '',
    charging_method: [] as string[],
    zv_currency_type: '',
    custom_currency: '',
    zv_currency_code: '',
    zv_currency_half_year: '',
    zv_currency_year: '',
    zv_currency_coiled: '',
    tourists_visible: '0',
    join_requirement: '',
    brief_introduction: '',
    type: '',
    reason: '',
    zv_currency_type_state: '',
  }
}
export type EditForm = ReturnType<typeof emptyForm>

/**
 * `bodyOf` does not read `required` or `shown`; a new obligatory field needs its own check there,
 * under the same condition.
 */
interface Common { label: string, required?: boolean, shown?: (form: EditForm) => boolean }
type TextField = Common & { kind: 'text', key: 'name' | 'type_str' | 'join_requirement' | 'brief_introduction', placeholder: string, max?: number, rows?: number }
type ChoiceField = Common & { kind: 'choice', key: 'verification' | 'circle_charges' | 'zv_currency_type' | 'tourists_visible', options: Option[], hints?: string[] }
type PriceField = Common & { kind: 'price', key: 'custom_currency' | 'zv_currency_half_year' | 'zv_currency_year' | 'zv_currency_coiled', placeholder: string, max: number }
/** Chosen elsewhere: a city, a gift, a type. */
type PickedField = Common & { kind: 'picked', key: 'address' | 'giftOption' | 'type' }
/**
 * `kind` tells the four apart, so each key can only appear with the kind that suits its value.
 */
export type Field = TextField | ChoiceField | PriceField | PickedField

/**
 * The price waits until a kind of charge is chosen, because its label depends on that kind.
 */
const isPriced = (form: EditForm) => hasPayingMembers(form) && !!form.zv_currency_type
const isMonthly = (form: EditForm) => hasPayingMembers(form) && form.zv_currency_type === '1'

/** The form from top to bottom, one card after the other. A new circle has no posts to choose from yet. */
export function cardsOf(form: EditForm, isNew: boolean): Field[][] {
  return [
    [
      { kind: 'text', key: 'name', label: '圈子名称', required: true, placeholder: '请输入圈子名称', max: 15 },
      { kind: 'text', key: 'type_str', label: '圈子标签', required: true, placeholder: '用#号分割，例如：#美食#旅行#骑行' },
      { kind: 'picked', key: 'address', label: '圈子地址', required: true },
    ],
    [
      { kind: 'choice', key: 'verification', label: '进圈验证', required: true, options: [{ id: '0', type: '无需验证' }, { id: '1', type: '圈主同意' }] },
      { kind: 'picked', key: 'giftOption', label: '礼物', required: true, shown: ({ verification }) => verification === '2' },
      {
        kind: 'choice',
        key: 'circle_charges',
        label: '进圈费用',
        required: true,
        options: [{ id: '2', type: '免费进入' }, { id: '1', type: '付费进入' }],
        hints: ['免费进入:无需支付费用即可申请进入圈子,部分内容可以设置收费', '付费进入:需要支付费用才能申请进入圈子,圈子内发布的数字内容如:知识,信息等不能再设置收费'],
      },
      {
        kind: 'choice',
        key: 'zv_currency_type',
        label: form.charging_method.includes('2') && form.circle_charges === '2' ? '圈子付费会员设置' : '收费设置',
        required: true,
        options: chargeKinds,
        hints: chargeHints,
        shown: hasPayingMembers,
      },
      { kind: 'price', key: 'custom_currency', label: form.zv_currency_type === '0' ? '收费价格' : '每月价格', required: true, placeholder: '请填写价格', max: 5, shown: isPriced },
      { kind: 'price', key: 'zv_currency_half_year', label: '半年价格', placeholder: '请填写半年的价格', max: 7, shown: isMonthly },
      { kind: 'price', key: 'zv_currency_year', label: '一年价格', placeholder: '请填写一年的价格', max: 10, shown: isMonthly },
      { kind: 'price', key: 'zv_currency_coiled', label: '连续包月单价', required: true, placeholder: '请填写连续包月的单价', max: 5, shown: isMonthly },
      {
        kind: 'choice',
        key: 'tourists_visible',
        label: '游客可见内容',
        required: true,
        options: [{ id: '0', type: '不可见' }, { id: '1', type: '帖子预览' }, { id: '4', type: '手动设置', disabled: isNew }],
        hints: ['手动设置:创建新圈子的时候不可选,请在创建圈子并发布了帖子内容后再设置'],
        shown: isPriced,
      },
    ],
    [
      { kind: 'text', key: 'join_requirement', label: '加入条件', placeholder: '请输入加入条件', max: 500, rows: 3 },
      { kind: 'text', key: 'brief_introduction', label: '圈子简介', required: true, placeholder: '请输入圈子简介', max: 500, rows: 6 },
      { kind: 'picked', key: 'type', label: '圈子类型', required: true },
    ],
  ]
}

const MOST_LABELS = 3
/**
 * Counted by string length, so an emoji usually takes two or more of the six.
 */
const LONGEST_LABEL = 6

/** What is sent of the form, once nothing is missing and nothing contradicts. */
export function bodyOf(form: EditForm, presets: { id: string, value: string }[]): CircleForm {
  // These three serve the form only; they come back below as one price and a gift id, and the rest
  // is sent under its own names.
  const { giftOption, zv_currency_code, custom_currency, ...body } = form
  // A check throws its words when its first argument is falsy, so the order of the checks decides
  // which message a person sees first.
  check(form.name, '请先输入圈子名称')
  // Chinese keyboards have a wide "#", and people put spaces between.
  const labels = form.type_str.split(/[#＃]/).map(label => label.trim()).filter(Boolean)
  // A lone "#" splits into two empty pieces, both filtered out, and counts as no label.
  check(labels.length, '请填写圈子标签')
  check(labels.length <= MOST_LABELS, `请正确填写圈子标签，每个圈子最多${MOST_LABELS}个标签`)
  check(labels.every(label => label.length <= LONGEST_LABEL), `请正确填写圈子标签，每个标签不超过${LONGEST_LABEL}个字`)
  check(form.address, '请先选择圈子地址')
  check(form.verification, '请先选择进入圈子')
  // The gift matters only for verification 2; the first half lets the others pass.
  check(form.verification !== '2' || giftOption.id, '请先选择进入圈子时所送的礼物')

  // Set by verification 3, by paying members, or not at all. If both apply, the later assignment
  // for members wins.
  let zv_currency: string | undefined
  if (form.verification === '3') {
    check(form.zv_currency_type, '请先选择圈子付费类型')
    // A preset that is no longer offered is no choice.
    const isOwn = zv_currency_code === '0'
    // With a preset of id 3 and value 50, code 3 gives 50. Code 9 finds nothing, and the check
    // below asks for a choice.
    zv_currency = isOwn ? custom_currency : presets.find(({ id }) => sameId(id, zv_currency_code))?.value
    check(zv_currency, isOwn ? '请先输入自定义圈子费用' : '请先选择圈子费用')
  }

  check(form.brief_introduction, '请先输入圈子简介')
  check(form.brief_introduction.length >= 5, '圈子简介不能低于5个字符')
  check(form.type, '请先选择圈子类型')
  check(form.circle_charges, '请选择进入圈子是否收费')
  if (hasPayingMembers(form)) {
    check(custom_currency, '请先输入圈子费用')
    // This stands before `periodFault`, which gets the price along with the form.
    zv_currency = custom_currency
    check(form.zv_currency_type, '请选择收费设置')
    // Only monthly charges have periods to compare. An empty fault means that they agree.
    const fault = form.zv_currency_type === '1' ? periodFault({ ...form, zv_currency }) : ''
    check(!fault, fault)
    check(Number(zv_currency) > 0, '金额不能小于0')
    // The text '0' is truthy, so hiding everything from visitors counts as an answer.
    check(form.zv_currency_type !== '1' || form.tourists_visible, '请选择游客可见内容')
  }
  // The joined lists come after `body` and so replace the raw ones. Price and gift are left out
  // altogether when there is none.
  return {
    ...body,
    type_str: labels.join(','),
    charging_method: form.charging_method.join(','),
    circle_vip: form.charging_method.includes('2') ? '1' : '0',
    ...zv_currency && { zv_currency },
    ...giftOption.id && { gift_id: giftOption.id },
  }
}

/** Here 0 is an answer. */
const withZero: (keyof EditForm)[] = ['verification', 'zv_currency_type', 'tourists_visible']

/**
 * The values are unknown because the same field may come as number, text or list.
 */
type Stored = Partial<Record<keyof EditForm, unknown>> & { zv_currency?: unknown }

/** Lays a stored circle into the form. */
export function fill(form: EditForm, info: Stored) {
  // Only keys of the form are taken. An empty or missing value leaves what the form already holds.
  for (const key of Object.keys(form) as (keyof EditForm)[]) {
    const value = info[key]
    // So a `verification` of 0 becomes '0', while a yearly price of 0 leaves the field empty.
    if (value || (value === 0 && withZero.includes(key)))
      Object.assign(form, { [key]: typeof value === 'number' ? String(value) : value })
  }
  // Some servers join what others list.
  if (!Array.isArray(form.charging_method))
    form.charging_method = String(form.charging_method).split(',').filter(Boolean)
  // A stored price without a preset code is shown as the person's own: 25 gives code '0' and a
  // custom price of '25'.
  if (!form.zv_currency_code)
    Object.assign(form, { zv_currency_code: '0', custom_currency: String(info.zv_currency ?? '') })
  // Replaces what the loop copied. `bodyOf` splits at "#" only, so with its commas "美食,旅行" would
  // be sent as a single label.
  form.type_str = String(info.type_str ?? '').replaceAll(',', '#')
}
