import type { MediaEntry, TaskCard, TaskResult } from '../../../contract'
import type { Content } from '../content/content'
import type { Taken } from './taken'
import { contentKind, messageKind } from '../../../contract'
import { toCents } from '../../../contract/money'
import { refuse } from '../../handler'
import { messages } from '../chat/chats'
import { circleOf } from '../circles/circles'
import { joinedSince } from '../circles/life'
import { ago } from '../clock'
import { contents, keyOf } from '../content/contents'
import { beforeRefund, rewardsOf } from '../content/tasks'
import { templates } from '../content/templates'
import { handOn, heldFor } from '../money/ledger'
import { friendship } from '../people/friends'
import { personOf } from '../people/people'
import { asList } from './offered'
import { placeOf, taken, takenFrom } from './taken'

const MOST_FILES = 9

const said = ({ content, user_id, at }: Taken) => messages.filter(message => message.type === 'room' && message.to === content.room_id && message.from === user_id && message.at >= at)

/** How the app sees that one of its own proposals is done. */
const signs: Record<string, (row: Taken) => boolean> = {
  1: row => said(row).some(({ status }) => status === messageKind.text),
  2: row => said(row).some(({ status }) => status === messageKind.pictures),
  3: ({ content, user_id, at }) => joinedSince(content.room_id, at).some(newcomer => friendship(user_id, newcomer)),
}
const isOwn = (id: string) => templates.some(template => template.id === id)

function reward(row: Taken, order = rewardsOf(row.content)) {
  const amount = toCents(row.task.gold_coins)
  handOn(order, [{ user_id: row.user_id, account: 'money', amount, title: '任务奖励' }], amount)
  row.state = '2'
}

const passed = ({ content, task }: Taken) => takenFrom(content, task).filter(({ state }) => state === '2').length

/** Rewards are paid for as often as a task can be done. */
function isLeft(row: Taken) {
  const task = asList(row.content.taskTemplate)[placeOf(row)]
  return !!task && passed(row) < Number(task.upper_limit)
}

const isSeenDone = (row: Taken) => row.state === '0' && isOwn(row.task.id) && signs[row.task.id]!(row)

/** Passes what the app can see for itself. */
export function passDone() {
  for (const row of taken) {
    if (isSeenDone(row) && isLeft(row))
      reward(row)
  }
}

/** Whoever has done a task, or waits for an answer when it ends, has earned it: that does not go back. */
beforeRefund((content, order) => {
  for (const row of taken.filter(row => keyOf(row.content) === keyOf(content) && (row.state === '1' || isSeenDone(row)))) {
    if (heldFor(order) >= toCents(row.task.gold_coins))
      reward(row, order)
  }
})

/** As long as somebody waits for an answer, a task stays as it is. */
export function demandDecided(content: Content) {
  if (taken.some(row => keyOf(row.content) === keyOf(content) && row.state === '1'))
    refuse(2001, '还有待确认的任务结果，请先在“我的任务”中处理')
}

/** What somebody shows of a task, once more after a refusal. */
export function showResult(id: string, user_id: string, files: MediaEntry[]): Taken {
  const row = taken.find(row => row.id === id && row.user_id === user_id) ?? refuse(2001, '您还没有领取该任务')
  if (row.state === '1' || row.state === '2')
    refuse(2001, '结果已提交，请勿重复上传')
  if (isOwn(row.task.id))
    refuse(2001, '完成后系统会自动确认，无需上传')
  if (!isLeft(row))
    refuse(2001, '该任务已结束')
  if (!files.length || files.length > MOST_FILES)
    refuse(2001, files.length ? '图片与视频最多可上传数量9' : '请上传图片或视频')
  return Object.assign(row, { files, state: '1', reason: '', at: Date.now() })
}

/** The publisher decides, once; without a `reason` it passes. */
export function decide(id: string, publisher: string, reason?: string): Taken {
  const row = taken.find(row => row.id === id && row.content.user_id === publisher) ?? refuse(2001, '任务结果不存在')
  if (row.state !== '1')
    refuse(2001, '该结果已处理')
  if (reason !== undefined)
    return Object.assign(row, { state: '3', reason })
  if (!isLeft(row))
    refuse(2001, '该任务的奖励已全部发放')
  reward(row)
  return row
}

/** What somebody has taken. What ended before they had done it is gone. */
export function tasksOf(user_id: string): TaskCard[] {
  passDone()
  return taken.filter(row => row.user_id === user_id && (row.state === '2' || placeOf(row) >= 0)).map((row) => {
    const { id, content, task, state, reason, files } = row
    return { ...cardOf(content, task), id, money: state === '2' ? task.gold_coins : '', url: placeOf(row) >= 0 ? pageOf(content) : '', state, reason, file: files }
  })
}

/** What somebody offers, with all that they have been shown. */
export function tasksBy(user_id: string): TaskCard[] {
  passDone()
  return contents.filter(content => content.label_id === contentKind.task && content.user_id === user_id).flatMap(content => asList(content.taskTemplate).map((task, place) => {
    const rows = takenFrom(content, task)
    const paid = rows.filter(({ state }) => state === '2').length * toCents(task.gold_coins)
    const results = rows.filter(({ state }) => state !== '0').sort((one, other) => other.at - one.at)
    return { ...cardOf(content, task), id: `${content.id}-${place}`, gold_coins_pay: paid ? String(paid / 100) : '', url: pageOf(content), state: '0', task_res: results.map(resultOf) }
  }))
}

function cardOf(content: Content, { id, txt, gold_coins }: Taken['task']) {
  return { name_room: circleOf(content.room_id)?.name, txt, gold_coins, sys: isOwn(id) ? '1' : '0' }
}

const pageOf = ({ id, label_id }: Content) => `/pages/subPack/chat/room/makeOrder?id=${id}&code=${label_id}`

function resultOf({ id, user_id, state, reason, files, at }: Taken): TaskResult {
  const { name, picture } = personOf(user_id)!
  return { id, user_id, name, picture, creation_time: ago(at), state, reason, file: files }
}
