/*
 * Decides whether an item may be published and, if not, which sentence its author reads. Each Need
 * looks at one aspect and gives back words or something falsy. faultOf runs the general needs,
 * then those listed for the kind, and stops at the first words, so the order within a list decides
 * which complaint comes first.
 */
import type { ReleaseTask } from '../../../contract'
import type { Content } from './content'
import { contentKind } from '../../../contract'
import { toCents } from '../../../contract/money'
import { yearsSince } from '../clock'

/** The words that its author reads; anything else for "all is well". */
type Need = (content: Content) => string | false | undefined

const title: Need = ({ title }) => !title.trim() && '请输入标题'
/**
 * Words, a recording or a picture in the text will do; spaces alone do not count as words.
 */
const text: Need = ({ content, recordings, illustrations = [] }) => !content.trim() && !recordings.length && !illustrations.length && '请输入内容'
const media: Need = ({ files }) => !files.length && '请上传图片或视频'
const written = [title, text, media]

/**
 * Written as a negation so that NaN counts as open too; "<= 0" would let it through.
 */
const isOpen = (value?: string) => !(toCents(value) > 0)
/**
 * Serves tasks and massage services alike. An empty list fails, and so does an upper_limit such as
 * '0', '05' or '1.5'.
 */
const tasks = (list: ReleaseTask[] = []) => (!list.length || list.some(({ txt, gold_coins, upper_limit }) => !txt || isOpen(gold_coins) || !/^[1-9]\d*$/.test(upper_limit))) && '请完善每一项的内容、价格和数量'
const sex: Need = ({ sex }) => !['1', '2'].includes(sex ?? '') && '请先完善性别'

function time({ frequency, start_time = '', end_time = '', cycle, days }: Content) {
  // The frequency picks one of these results; a missing or unknown one picks undefined and is
  // refused. For '0' the times are compared as text, which follows the calendar as long as both
  // are written "yyyy-MM-dd hh:mm". For '1', cycle '1' needs no days, while '2' and '3' need at
  // least one.
  const isSet = {
    0: !Number.isNaN(Date.parse(start_time.replace(' ', 'T'))) && start_time <= end_time,
    1: /^\d?\d:\d\d$/.test(start_time) && /^\d?\d:\d\d$/.test(end_time) && (cycle === '1' || (['2', '3'].includes(cycle ?? '') && days.length)),
    3: Number(cycle) > 0,
    4: true,
  }[frequency ?? '']
  return !isSet && '请选择时间'
}
const number: Need = ({ number = '' }) => !/^\d+$/.test(number) && '请设置人数'

const MOST_FOR_TASKS = 1_000_000

function rewards({ taskTemplate = [], money }: Content) {
  // Counted in cents: a reward of '5' for '10' times is 500 * 10 = 5000, which has to equal a
  // money of '50'. The limit is in cents as well, and a total of exactly 1,000,000 still passes.
  const total = taskTemplate.reduce((sum, { gold_coins, upper_limit }) => sum + toCents(gold_coins) * Number(upper_limit), 0)
  return total !== toCents(money) ? '任务奖励总金额有误，请重新发布' : total > MOST_FOR_TASKS && '任务奖励总金额不能大于1万元'
}

const kinds: Record<Content['label_id'], Need[]> = {
  [contentKind.activity]: [time, number, ...written],
  [contentKind.groupBuy]: written,
  [contentKind.lesson]: [time, number, ...written],
  [contentKind.knowledge]: [title, text],
  [contentKind.order]: [({ money }) => isOpen(money) && '请设置金额', ({ payment_method }) => !['1', '2'].includes(payment_method ?? '') && '请选择身份', ...written],
  [contentKind.share]: written,
  [contentKind.goods]: [({ specifications = [] }) => (!specifications.length || specifications.some(({ title, money, num }) => !title || !(toCents(money) >= 0) || !(Number(num) > 0))) && '请完善商品规格', ...written],
  [contentKind.love]: [sex, ({ age }) => !(Number(yearsSince(age)) >= 18) && '未成年人不能发布卡片', media],
  [contentKind.consultation]: written,
  [contentKind.partner]: written,
  [contentKind.talk]: written,
  [contentKind.video]: written,
  [contentKind.modelCard]: [sex, media],
  [contentKind.task]: [({ taskTemplate }) => tasks(taskTemplate), rewards, media],
  [contentKind.massage]: [({ massage_category }) => tasks(massage_category), text, media],
  [contentKind.information]: [title, text],
}

/**
 * Asked of every kind before its own needs. A money of '0' passes and an empty one is not looked
 * at.
 */
const always: Need[] = [
  ({ title, content }) => (title.length > 30 || content.length > 5000) && '标题最多30个字，内容最多5000字',
  ({ tags }) => (tags.length > 9 || tags.some(tag => tag.length > 10)) && '请正确填写标签，最多9个标签，每个标签不超过10个字',
  ({ money }) => !!money && !(toCents(money) >= 0) && '请正确填写费用',
]

/** What is wrong with an item, or ''. The app has looked too, but anybody can send a form. */
export function faultOf(content: Content): string {
  for (const need of [...always, ...kinds[content.label_id]]) {
    const words = need(content)
    if (words)
      return words
  }
  return ''
}
