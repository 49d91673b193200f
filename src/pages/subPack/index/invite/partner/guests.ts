import type { Partner, PartnerChoices } from '@contract'
import type { BodyInfo } from '@/store/modules/index'
import { withAll } from '@/components/cards/choices'

/** Somebody who can be invited. `fee`: '' not decided, '1' comes for nothing, '2' pays for the activity. */
export interface Guest extends Partner { isPicked: boolean, fee: string }

export const fees = [{ id: '1', type: '无需支付' }, { id: '2', type: '需要支付' }]

/** Bare values, as people read them. */
const named = (list: (string | number)[] | undefined, name: (value: string | number) => string) => withAll(Array.isArray(list) ? list.map(value => ({ id: String(value), type: name(value) })) : [])

/** What the filter page offers. `hot`: what the app recommends goes by another name. */
export function choicesOf(data: PartnerChoices, hot: boolean): BodyInfo {
  return {
    ...data,
    type_list: withAll(data.type_list),
    sex_list: withAll(data.sex_list),
    height_list: named(data.height_list, value => `${value}cm`),
    weight_list: named(data.weight_list, value => `${value}kg`),
    hourly_wage_list: named(data.hourly_wage_list, value => `￥${value}`),
    age_list: named(data.age_list, value => `${value}岁`),
    quick_filtering: data.quick_filtering?.map(choice => hot && choice.id === 'suggest_2' ? { ...choice, type: '热门' } : choice),
  }
}

/** The place in the list, counted from 1, of the last one for whom nobody has decided about the fee; 0: all is said. */
export const undecided = (guests: Guest[]) => guests.findLastIndex(({ isPicked, fee }) => isPicked && !fee) + 1
