import type { ContentCard, MediaEntry, ReleaseTask, StoredRelease } from '../../contract'
import type { Member } from './people'
import type { Post } from './posts'
import { messageKind } from '../../contract/chat/messages'
import { contentKinds } from '../../contract/content'
import { money } from '../../contract/money'
import { deliver } from '../delivery'
import { refuse } from '../handler'
import { cardOf } from './cards'
import { messages } from './chats'
import { giveBack } from './ledger'
import { personOf } from './people'
import { posts } from './posts'
import { salaries } from './profiles'
import { nextId, onReset, table } from './table'

/** A post with everything that its form has sent. */
interface Item { post: Post, details: StoredRelease }

/** What the form has sent, by the post that it has become: its author finds every field again. */
const kept = table<{ post: string, details: StoredRelease }>(() => [])

/** Tasks that are not paid for, new ones and changed ones. Their number lets them go. */
const unpaid = table<Item & { id: string, paid?: boolean }>(() => [])

/** What is to appear later: until then only its author knows it. */
const later = table<Item & { SignUrl: string }>(() => [])

/** Under which number a task's money waits for those who do it. */
const paid = table<{ post: string, mess_param: string }>(() => [])

/** A form as it arrives: texts, and lists of texts or records. */
type Sent = Record<string, unknown>
const text = (value: unknown) => typeof value === 'string' ? value : ''
const split = (value: unknown) => text(value).split(',').filter(Boolean)
const list = <T>(value: unknown) => Array.isArray(value) ? value as T[] : []

/** What an author gets back of what the form has sent. */
export function storedOf({ code, room_id, SignUrl, oss, label, scheduledRelease, certificate_image_list, ...fields }: Sent, love = false): StoredRelease {
  return {
    ...fields,
    id: text(fields.id),
    label_id: love ? '8' : text(label),
    scheduled_release: text(scheduledRelease),
    ...!love && {
      file: split(fields.file),
      cover: split(fields.cover),
      audio_file: split(fields.audio_file),
      file_certificate_image_list: split(certificate_image_list),
    },
  }
}

export function itemOf(user: Member, sent: Sent, love = false): Item {
  const details = storedOf(sent, love)
  const post = postOf(user, text(sent.room_id), details)
  post.id = sent.code === '2' ? text(sent.id) : nextId(posts, [...unpaid, ...later].map(({ post }) => post))
  return { post, details: { ...details, id: post.id } }
}

function keep({ post, details }: Item) {
  const before = kept.findIndex(entry => entry.post === post.id)
  kept.splice(before < 0 ? kept.length : before, 1, { post: post.id, details })
}

/** What changes in something that everybody knows already. */
function change(known: Post, item: Item) {
  keep(item)
  const { title, content, files, tags, facts, card } = item.post
  Object.assign(known, { title, content, files, tags, facts, card })
  const { bz } = cardOf(known)
  messages.filter(message => isCardOf(message, known.id)).forEach(message => message.bz = bz)
}

export function isCardOf({ status, bz }: { status: string, bz: string }, id: string) {
  return (status === messageKind.content || status === messageKind.loveCard) && (JSON.parse(bz || '{}') as { id?: string }).id === id
}

/** Everybody in the circle reads of it, now or at the time that its author has chosen. Says what the author reads. */
export function publish(item: Item, SignUrl: string): string {
  const known = posts.find(({ id }) => id === item.post.id)
  if (known) {
    change(known, item)
    return '修改成功'
  }
  const before = takeLater(item.post.id)
  if (before)
    item.post.room_id = before.post.room_id
  const time = text(item.details.scheduled_release)
  const rest = Date.parse(time.replace(' ', 'T')) - Date.now()
  if (!(rest > 0)) {
    appear(item, SignUrl)
    return '发布成功'
  }
  const entry = { ...item, SignUrl }
  later.unshift(entry)
  // Longer than a timer can wait, this world does not last.
  timers.push(setTimeout(() => later.includes(entry) && publish(entry, SignUrl), Math.min(rest + 1, 2 ** 31 - 1)).unref())
  return `${before ? '修改成功' : '已定时'}，将于${time}发布`
}

const timers: NodeJS.Timeout[] = []
onReset(() => timers.splice(0).forEach(clearTimeout))

function appear(item: Item, SignUrl: string) {
  keep(item)
  const { post } = item
  posts.unshift({ ...post, at: Date.now() })
  const { title } = contentKinds[post.label_id] ?? { title: '其他' }
  deliver('room', personOf(post.user_id)!, post.room_id, { message: `[${title}]${post.title}`, SignUrl, ...cardOf(post) })
}

/** What somebody has put off, with its time. */
export const laterOf = ({ user_id }: Pick<Member, 'user_id'>) => later.filter(({ post }) => post.user_id === user_id)

export function takeLater(id: string) {
  const at = later.findIndex(({ post }) => post.id === id)
  return at < 0 ? undefined : later.splice(at, 1)[0]
}

/** A task waits for its payment. Gives the number under which it can be let go. */
export function hold(item: Item) {
  const id = nextId([...unpaid, ...paid.map(({ mess_param }) => ({ id: mess_param }))])
  // Of several changes the last one counts.
  unpaid.unshift({ ...item, id })
  return id
}

/** Somebody's task that waits for its payment, and what all of it costs. */
export function unpaidTask(id: string) {
  const entry = unpaid.find(({ post, paid }) => post.id === id && !paid) ?? refuse(2001, '任务不存在')
  return { entry, title: entry.post.title, money: text(entry.details.money) }
}

/** The card of a paid task; asking twice posts it once. What a changed task has cost before goes back. */
export function letGo(user: Member, mess_param: string, SignUrl: string): string {
  const at = unpaid.findIndex(({ id, post }) => id === mess_param && post.user_id === user.user_id)
  if (at < 0 && paid.some(task => task.mess_param === mess_param))
    return '发布成功'
  const task = unpaid[at] ?? refuse(2001, '任务不存在')
  if (!task.paid)
    refuse(2001, '请先支付任务奖励金')
  unpaid.splice(at, 1)
  payBack(task.post.id)
  paid.push({ post: task.post.id, mess_param })
  return publish(task, SignUrl)
}

/** What is left of the money of a deleted task goes back. */
export function payBack(post: string) {
  const at = paid.findIndex(entry => entry.post === post)
  if (at >= 0)
    giveBack(`task ${paid.splice(at, 1)[0]!.mess_param}`, '任务奖励金退款')
}

/** Every field of an item; what the world begins with has the usual ones. */
export function detailsOf(post: Post): StoredRelease {
  const waits = later.find(entry => entry.post.id === post.id)
  if (waits)
    return { ...waits.details, is_del: '2' }
  const { details } = kept.find(entry => entry.post === post.id) ?? {}
  return details ?? usual(post) as StoredRelease
}

function usual({ id, label_id, title, content, tags, files, facts, user_id }: Post) {
  const addresses = files.map(({ url }) => url)
  const event = Number(label_id) <= 3
  const task = { id: 'custom_0', txt: title, gold_coins: '5', upper_limit: '10' }
  return {
    ...facts,
    id,
    label_id,
    title,
    content,
    type_str: (tags.length ? tags : ['运动']).join(','),
    [event ? 'cover' : 'file']: addresses,
    money: facts.money ?? { 2: '28', 3: '99', 4: '9.9', 5: '80', 9: '30' }[label_id] ?? '0',
    ...event && { frequency: '4', deadline: '0', channel: '2', number: '16', sex: '0', payment_method: '4' },
    ...label_id === '5' && { payment_method: '2', registration_deadline: '0' },
    ...label_id === '7' && { free_shipping: '1', return_without_reason: '1', expected_shipment: '1', num: '6', specifications: [{ title: '标准', money: facts.money ?? '', num: '6', color: '' }] },
    ...label_id === '8' && { file: addresses.join(','), sex: personOf(user_id)?.sex, age: bornBefore(Number(facts.age) || 26), annual_salary: '3', introduction: content, wechat: `zolvan_${user_id}` },
    ...label_id === '13' && { sex: personOf(user_id)?.sex, introduction: content || title, wechat: `zolvan_${user_id}` },
    ...label_id === '14' && { taskTemplate: [task] },
    ...label_id === '15' && { massage_category: [{ ...task, gold_coins: '128', upper_limit: '40' }], ServicePeriodEvening: ['19:00', '22:00'], file_certificate_image_list: addresses.slice(0, 1), address: facts.address ?? '滨江体育馆' },
  }
}

const bornBefore = (years: number) => `${new Date().getFullYear() - years}-01-15`

function postOf(user: Member, room_id: string, details: StoredRelease): Post {
  const fields = details as Sent
  const { label_id } = details
  const tasks = list<ReleaseTask>(label_id === '14' ? fields.taskTemplate : fields.massage_category)
  const addresses = label_id === '8' ? split(fields.file) : [...list<string>(fields.file), ...list<string>(fields.cover)]
  const { address, sex, height, weight, three_dimensional, shoe_size, occupation, hobby, city, introduction } = Object.fromEntries(Object.entries(fields).map(([name, value]) => [name, text(value)]))
  const amount = money(fields.money)
  return {
    id: '',
    label_id,
    room_id,
    user_id: user.user_id,
    title: text(fields.title) || tasks[0]?.txt || user.name,
    content: text(fields.content) || introduction || '',
    files: addresses.map((url): MediaEntry => ({ code: /\.(?:mp4|mov|avi|flv|mkv)(?:\?|$)/i.test(url) ? '2' : '1', url })),
    tags: split(details.type_str),
    likedBy: [],
    fans: 0,
    views: 0,
    at: Date.now(),
    facts: {
      address,
      time: timeOf(fields),
      money: amount,
      height,
      weight,
      three_dimensional,
      shoe_size,
      ...label_id === '8' && {
        sex,
        city,
        occupation,
        hobby,
        age: String(new Date().getFullYear() - Number.parseInt(text(fields.age))),
        annual_salary: salaries.find(({ value }) => value === fields.annual_salary)?.title,
      },
    },
    card: label_id === '8' ? {} : cardFields(fields, amount),
  }
}

/** What the card in the room says in words of its own. */
function cardFields(fields: Sent, amount: string): Partial<ContentCard> {
  const { number, sex, label_id, payment_method, registration_deadline } = fields
  const costs = ['1', '2', '3', '4', '5', '7', '9', '14'].includes(text(label_id))
  const price = payment_method === '2' && Number(label_id) <= 3 ? '发起人付费' : Number(amount) ? `￥${Number(amount)}` : '免费'
  return {
    payment_method: costs ? price : '',
    gold_coins_payment_method: costs ? price : '',
    money: amount,
    gold_coins: Number(amount) * 10,
    number: number === '0' ? '不限' : text(number),
    // Only what counts its people says who they may be.
    sex: number ? { 1: '仅男士', 2: '仅女士' }[text(sex)] ?? '不限' : '',
    registration_deadline: registration_deadline === '0' ? '随时可报名' : text(registration_deadline),
    free_shipping: text(fields.free_shipping),
    return_without_reason: text(fields.return_without_reason),
    expected_shipment: text(fields.expected_shipment),
    num: text(fields.num),
    introduction: text(fields.introduction),
  }
}

function timeOf({ frequency, start_time, cycle, activity_day }: Sent): string {
  switch (frequency) {
    case '0': return text(start_time)
    case '1': return `${{ 1: '每天', 2: `每周${split(activity_day).map(day => '一二三四五六日'[Number(day) - 1]).join('、')}`, 3: `每月${text(activity_day)}日` }[text(cycle)] ?? ''} ${text(start_time)}`
    case '3': return `人满后${text(cycle)}小时`
    default: return frequency ? '时间待定' : ''
  }
}
