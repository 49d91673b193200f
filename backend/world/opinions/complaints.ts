/*
 * Takes complaints, keeps them open until they are decided and reports the outcome to whoever
 * complained. `complain` stores one and asks for approval; the decision closes it, and until then
 * `amend` can change it. `nameOf` and `orderOf` check what a complaint could be about and put it
 * into words.
 */
import type { Member } from '../people/people'
import { serviceSays } from '../../delivery'
import { refuse } from '../../handler'
import { askApproval } from '../approvals'
import { circles } from '../circles/circles'
import { ordersOf } from '../myOrders'
import { isPerson, numberOf } from '../people/life'
import { people } from '../people/people'
import { nextId, table } from '../table'

interface Complaint { id: string, from: string, about: string, content: string, files: string[], contact: string, open: boolean }

const complaints = table<Complaint>(() => [])

/** Whoever complains hears from customer service how it ended. */
export function complain(sent: Pick<Complaint, 'from' | 'about' | 'content'> & Partial<Complaint>) {
  // Only an open complaint with the same sender, subject and text counts as a repetition; once it
  // is closed, the same words open a new one.
  const { from, about, content } = sent
  // Whoever got no answer says it again.
  if (complaints.some(complaint => complaint.open && complaint.from === from && complaint.about === about && complaint.content === content))
    return
  // `id` and `open` stand behind the spread, so nothing sent can set them, while `files` and
  // `contact` are mere defaults.
  complaints.push({ files: [], contact: '', ...sent, id: nextId(complaints), open: true })
  askApproval({ user_id: from, subject: 'complaint', decide: (refusal) => {
    // One decision answers every open complaint of this person, each with its own message. Closed
    // ones are skipped, so a later decision does not report them twice.
    for (const complaint of complaints.filter(complaint => complaint.from === from && complaint.open)) {
      complaint.open = false
      serviceSays(from, { message: `您对${complaint.about}的投诉${refusal ? `未成立：${refusal}` : '已核实处理，感谢您的反馈'}` })
    }
  } })
}

/** Changes what is still looked into. */
export function amend(from: string, id: string, changes: Pick<Complaint, 'content' | 'files' | 'contact'>) {
  // Unknown, closed and other people's complaints are all refused with the same words.
  const complaint = complaints.find(complaint => complaint.id === id && complaint.from === from && complaint.open) ?? refuse(2001, '投诉不存在或已处理')
  Object.assign(complaint, changes)
}

/** By its public number: a person or a circle. */
export function nameOf(number: string, { user_id }: Member) {
  // People are searched before circles, so a number found among both means the person.
  const person = people.find(person => isPerson(person.user_id) && numberOf(person.user_id) === number)
  if (person?.user_id === user_id)
    refuse(2001, '不能投诉自己')
  return person?.name ?? circles.find(circle => circle.number === number)?.name ?? refuse(2001, '没有找到该用户或圈子，请核对号码')
}

export function orderOf(reader: string, order: string) {
  // Any id in the row will do. Orders come latest first, so an item id shared by several finds the
  // latest.
  const { row } = ordersOf(reader).find(({ row: { id, application_id, commodity_buy_id, buy_id } }) => [application_id, commodity_buy_id, buy_id, id].includes(order)) ?? refuse(2001, '订单不存在')
  return `订单「${row.title}」`
}
