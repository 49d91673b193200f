import type { Member } from './people'
import { refuse } from '../../handler'
import { admit } from '../circles/belonging'
import { circles } from '../circles/circles'
import { readTerms } from '../circles/terms'
import { daysAgo, stamp } from '../clock'
import { merchantOf } from '../providers/applications'
import { nextId, table } from '../table'
import { numberOf } from './life'
import { people, personOf } from './people'

/** Who has brought whom here, or whose merchant somebody works for. */
interface Invitation {
  inviter: string
  invitee: string
  bound: boolean
  /** One of them wants to be free, and is so from then on even without an answer. */
  until?: number
}

const invitations = table<Invitation>(() => [
  { inviter: '1001', invitee: '1002', bound: true },
  { inviter: '1001', invitee: '1008', bound: true },
  { inviter: '1001', invitee: '1011', bound: true },
  { inviter: '1001', invitee: '1004', bound: false },
  { inviter: '1003', invitee: '1005', bound: true },
])

const isBound = ({ bound, until }: Invitation) => bound && !(until && until < Date.now())
export const areBound = (inviter: string, invitee: string) => invitations.some(row => row.inviter === inviter && row.invitee === invitee && isBound(row))
export const inviterOf = (invitee: string) => invitations.find(row => row.invitee === invitee && isBound(row))?.inviter
export const invitedBy = (inviter: string) => invitations.filter(row => row.inviter === inviter).map(({ invitee }) => personOf(invitee)!)

/** The merchant that somebody works for: they publish in that merchant's circles only. */
export function merchantBehind(user_id: string) {
  const inviter = inviterOf(user_id)
  return inviter && merchantOf(inviter) ? inviter : undefined
}
const circlesLedBy = (user_id: string) => circles.filter(({ members }) => members[0] === user_id)

/** Nobody noted it: the demo people came three weeks apart. */
export const registered = (user_id: string) => stamp(daysAgo(Math.max(0, 1014 - Number(user_id)) * 21, '20:14')).slice(0, 10)

export const findPeople = (words: string) => people.filter(({ user_id, name }) => numberOf(user_id) === words || name === words)
export const merchantsFor = ({ user_id }: Member, words: string) => people.filter(person => person.user_id !== user_id && merchantOf(person.user_id) && (!words || findPeople(words).includes(person)))

/** What somebody was asked: to be bound ('1'), or free ('2'). */
interface Question { id: string, from: string, to: string, inviter: string, invitee: string, code: string }
const questions = table<Question>(() => [])

const WORKING_DAYS = 7

function afterWorkingDays(days: number) {
  const date = new Date()
  for (let left = days; left > 0;) {
    date.setDate(date.getDate() + 1)
    left -= [0, 6].includes(date.getDay()) ? 0 : 1
  }
  return date.getTime()
}

function demandFree({ inviter, invitee }: Pick<Question, 'inviter' | 'invitee'>) {
  if (inviterOf(inviter) === invitee)
    refuse(2001, '对方是您邀请的用户，不能互相绑定')
  if (inviterOf(invitee))
    refuse(2001, '该用户已有邀请人，请先解除关系')
}

/** Asks the other one. `asInviter`: whoever asks has invited them. Asking twice asks once: then there is no new question. */
export function askFor(from: string, to: string, code: string, asInviter: boolean): Question | undefined {
  if (from === to || !personOf(to))
    refuse(2001, '用户不存在')
  const [inviter, invitee] = asInviter ? [from, to] : [to, from]
  const bond = invitations.find(row => row.inviter === inviter && row.invitee === invitee && isBound(row))
  if (code === '1')
    bond ? refuse(2001, '您和对方已经绑定') : demandFree({ inviter, invitee })
  else if (!bond)
    refuse(2001, '您和对方没有绑定关系')
  if (questions.some(other => other.from === from && other.to === to && other.inviter === inviter && other.code === code))
    return undefined
  if (bond)
    bond.until ??= afterWorkingDays(WORKING_DAYS)
  const question = { id: nextId(questions), from, to, inviter, invitee, code }
  questions.push(question)
  return question
}

/** The other one agrees. Whoever works for a merchant from now on belongs to the merchant's circles. */
export function agree(id: string, user_id: string): Question {
  const question = questions.find(question => question.id === id && question.to === user_id) ?? refuse(2001, '该申请已处理')
  const { inviter, invitee, code } = question
  if (code === '1')
    demandFree(question)
  // What the two have asked each other before is settled as well.
  questions.splice(0, questions.length, ...questions.filter(other => other.inviter !== inviter || other.invitee !== invitee))
  const others = invitations.filter(row => row.inviter !== inviter || row.invitee !== invitee)
  invitations.splice(0, invitations.length, { inviter, invitee, bound: code === '1' }, ...others)
  if (merchantBehind(invitee) === inviter) {
    const worker = personOf(invitee)!
    circlesLedBy(inviter).filter(({ id, members }) => !members.includes(invitee) && !readTerms(id).closing).forEach(circle => admit(circle, worker))
  }
  return question
}
