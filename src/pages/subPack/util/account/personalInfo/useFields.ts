/*
 * Builds the rows of the profile editor in two groups, one for each step. A tap either calls
 * `edit`, for fields with a sheet on the page, or opens a picker here that writes its result into
 * `form`. The rows are computed from the form, so a written value shows up in its row without
 * further work. Options for salary and occupation come from the loaded answer and are empty until
 * it arrives.
 */
import type { ProfileAnswer } from '@contract'
import type { Ref } from 'vue'
import type { ProfileForm } from './useProfile'
import type { Loaded } from '@/common/useLoaded'
import type { PickOption } from '@/components/pick/pick'
import { computed } from 'vue'
import { parserParameter } from '@/common/filters'
import { sex_option } from '@/common/options'
import { listOf } from '@/common/tool/data'
import { chooseAddress } from '@/components/forms/address'
import { pickDate, pickValues } from '@/components/pick/pick'

/** A row of the editor: what it shows, and what a tap on it opens. */
interface Field { label: string, text: string | false, open: () => unknown }

type InSheet = 'name' | 'sex' | 'type' | 'background' | 'introduction'

/**
 * Both ends are included: 130 to 199 gives 70 options, the first with the value '130' and the text
 * '130cm'.
 */
function numbers(from: number, to: number, unit: string): PickOption[] {
  return Array.from({ length: to - from + 1 }, (_, index) => ({ value: String(from + index), text: `${from + index}${unit}` }))
}

const signs = ['白羊座', '金牛座', '双子座', '巨蟹座', '狮子座', '处女座', '天秤座', '天蝎座', '射手座', '摩羯座', '水瓶座', '双鱼座']
  .map(text => ({ text, value: text }))
/** The fields of the two steps. `edit` opens those that have a sheet on the page. */
export function useFields(answer: Loaded<ProfileAnswer>, form: Ref<ProfileForm | undefined>, edit: (field: InSheet) => void) {
  // Values become text because the form holds text, and the row compares the two with `===`.
  const salaries = computed(() => listOf(answer.data?.annual_salary_list).map(({ title, value }) => ({ text: title, value: String(value) })))
  const occupations = computed(() => listOf(answer.data?.occupation_list).map(({ id, name, child }) => ({
    text: name,
    value: String(id),
    children: listOf(child).map(industry => ({ text: industry.name, value: String(industry.id) })),
  })))

  // `start` only decides where the picker opens. An empty height opens at 165 but stays empty
  // unless something is picked.
  async function choose(field: 'height' | 'weight' | 'annual_salary' | 'constellation', title: string, options: PickOption[], start = '') {
    // Without a value or a start the filter leaves an empty list, so nothing is preselected.
    const picked = await pickValues({ title, options, values: [form.value![field] || start].filter(Boolean) })
    if (picked)
      form.value![field] = picked[0]!
  }

  async function chooseBirthday() {
    // Without a picked date the old value stays, even an empty one: 2000-01-01 is just where the
    // picker opens. Months count from 0, so the range begins on 1 January 1970.
    form.value!.age = await pickDate({ title: '生日', value: form.value!.age || '2000-01-01', from: new Date(1970, 0, 1), to: new Date() }) ?? form.value!.age
  }

  async function chooseOccupation() {
    const { occupation, industry } = form.value!
    // An occupation without industries yields a single value. The industry is then emptied, or the
    // one of the former occupation would remain.
    const picked = await pickValues({ title: '职业', options: occupations.value, values: occupation ? [occupation, industry] : [] })
    if (picked)
      Object.assign(form.value!, { occupation: picked[0], industry: picked[1] ?? '' })
  }

  const occupationText = computed(() => {
    const occupation = occupations.value.find(({ value }) => value === form.value!.occupation)
    // Searched only among the children of the chosen occupation. An industry of '-1' is not shown,
    // so the text is the occupation alone, without a slash.
    const industry = occupation?.children.find(({ value }) => value === form.value!.industry && value !== '-1')
    return [occupation?.text, industry?.text].filter(Boolean).join('/')
  })

  // `Object.assign` skips undefined, so the form stays as it is if no address comes back.
  const chooseHome = async () => void Object.assign(form.value!, await chooseAddress(form.value!))

  // Needs a loaded form: reading the rows while `form` is undefined throws. Setting up `useFields`
  // earlier is fine, since a computed value waits until it is read.
  return computed<[Field[], Field[]]>(() => {
    const { name, sex, age, height, weight, address, type, images, videos, annual_salary, constellation, introduction } = form.value!
    return [
      [
        { label: '昵称', text: name, open: () => edit('name') },
        { label: '性别', text: sex && parserParameter(sex, { parserOption: sex_option, valueKey: 'code' }), open: () => edit('sex') },
        { label: '生日', text: age, open: chooseBirthday },
        { label: '身高', text: height && `${height}cm`, open: () => choose('height', '身高', numbers(130, 199, 'cm'), '165') },
        { label: '体重', text: weight && `${weight}kg`, open: () => choose('weight', '体重', numbers(3, 359, 'kg'), '50') },
        { label: '常住地址', text: address, open: chooseHome },
        { label: '标签', text: type.length > 0 && '已完善', open: () => edit('type') },
      ],
      [
        { label: '主页背景', text: images.length + videos.length > 0 && '已完善', open: () => edit('background') },
        { label: '职业', text: occupationText.value, open: chooseOccupation },
        { label: '年薪', text: salaries.value.find(({ value }) => value === annual_salary)?.text ?? '', open: () => choose('annual_salary', '年薪', salaries.value) },
        { label: '星座', text: constellation, open: () => choose('constellation', '星座', signs) },
        { label: '简介', text: introduction, open: () => edit('introduction') },
      ],
    ]
  })
}
