/*
 * Turns an activity form into an ordered list of checks, each with a field name, a condition that
 * has to hold and the message for when it does not. rulesOf puts the general checks around one of
 * two sets for the time, chosen by `frequency`. Building the list changes nothing in the form, so
 * cycleRules can also serve the cycle sheet by itself.
 */
import type { ActivityForm } from './form'
import type { Rule } from '@/components/forms/rules'
import { isBefore } from '@/components/release/sheets/time'
import { isShared } from './form'

const HOUR = 3_600_000
/**
 * With the T the text is read as local time. An empty moment gives NaN, which is never >= 3 *
 * HOUR, so a missing start fails that check as well.
 */
const timeOf = (moment: string) => Date.parse(moment.replace(' ', 'T'))

/**
 * Cycle '1' passes without chosen days; any other value needs at least one.
 */
export function cycleRules({ cycle, activity_day, start_time, end_time }: ActivityForm): Rule[] {
  return [
    ['cycle', cycle === '1' || activity_day.length, '请先完善周期的活动日'],
    ['cycle', start_time && end_time, '请先完善周期的活动时间段'],
    ['cycle', !isBefore(end_time, start_time), '周期的结束时间不能在开始时间之前'],
  ]
}

function onceRules({ times: [start = '', end = ''] }: ActivityForm): Rule[] {
  return [
    ['start', start && end, '请先完善活动时间'],
    ['end', start <= end, '开始时间不能大于结束时间'],
    ['start', timeOf(start) - Date.now() >= 3 * HOUR, '开始时间必须大于当前3小时'],
  ]
}

/** What an activity needs, in the order in which people hear of it. */
export function rulesOf(form: ActivityForm): Rule[] {
  const { type, cover, number, payment_method, per_capita_consumption, money, frequency, deadline, address, bonus, bonus_code, title, content, arr_img } = form
  return [
    ['type', type, '请先选择活动类型'],
    ['cover', cover.length, '请先选择活动封面'],
    ['number', number, '请先输入参与人数要求'],
    ['number', Number(number) > 0, '参与人数至少为1人'],
    ['payment', !isShared(form) || Number(per_capita_consumption) > 0, '请先完善付费方式中的预计人均消费且金额不能为0'],
    ['payment', payment_method !== '4' || money, '请先完善付费方式中的活动费'],
    ...frequency === '1' ? cycleRules(form) : onceRules(form),
    ['deadline', deadline, '请先选择活动报名截止时间'],
    ['place', address, '请先选择活动地址'],
    ['bonus', !bonus || bonus_code, '请先选择奖励范围'],
    ['payment', payment_method, '请先选择活动付费方式'],
    ['words', title.trim(), '请先输入活动标题'],
    ['words', content.trim() || arr_img.length, '活动详情或活动图片请至少完善一项！'],
  ]
}
