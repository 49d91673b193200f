/*
 * Lets a person pick the start, the end and the deadline, and writes each choice straight into the
 * form. A picker that gives nothing back leaves the form as it was. The start has to come first,
 * because the earliest end is reckoned from it.
 */
import type { ActivityForm } from './form'
import { formatDate2 } from '@/common/tool/dates'
import { pickDateTime, pickValues } from '@/components/pick/pick'
import { deadlines } from './choices'

const HOUR = 3_600_000
/** Whoever takes the first start that is offered still has the rest to write. */
const WRITING = 600_000

function open(title: string, value: string | undefined, from: number) {
  const now = new Date()
  const to = new Date(now)
  to.setFullYear(now.getFullYear() + 10)
  return pickDateTime({ title, value: value || formatDate2(now, 'yyyy-MM-dd hh:mm'), from: new Date(from), to })
}

/** Another start wants another end. */
export async function chooseStart(form: ActivityForm) {
  // At 10:00 the earliest start on offer is 13:10, so ten minutes later it still meets the three
  // hours that onceRules demands.
  const start = await open('开始时间', form.times[0], Date.now() + 3 * HOUR + WRITING)
  if (start)
    form.times = [start]
}

export async function chooseEnd(form: ActivityForm) {
  const [start = ''] = form.times
  // A start at 13:10 puts the earliest end at 14:10.
  const end = await open('结束时间', form.times[1], Date.parse(start.replace(' ', 'T')) + HOUR)
  if (end)
    form.times = [start, end]
}

export async function chooseDeadline(form: ActivityForm) {
  const [hours = form.deadline] = await pickValues({ title: '报名截止', options: deadlines, values: [form.deadline || '0'] }) ?? []
  form.deadline = hours
}
