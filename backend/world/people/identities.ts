import type { IdentityPapers, RealName, RealPerson } from '../../../contract'
import type { Member } from './people'
import { randomInt, randomUUID } from 'node:crypto'
import { refuse } from '../../handler'
import { askApproval } from '../approvals'
import { yearsSince } from '../clock'
import { table } from '../table'
import { personOf } from './people'

/** How far somebody has come in proving who they are. What is proven already stands with the person. */
interface Identity {
  user_id: string
  /** '1' between the papers and the face. */
  status: '0' | '1'
  /** The number on the papers, for as long as the face is due. */
  identity: string
  /** Names the face page that was made for this person. */
  face: string
  review_status: string
  reason_failure: string
  verification_code: string
  picture: string
}

const identities = table<Identity>(() => [])
const newCode = () => String(randomInt(1000, 10_000))

function identityOf(user_id: string) {
  let row = identities.find(row => row.user_id === user_id)
  if (!row) {
    row = { user_id, status: '0', identity: '', face: '', review_status: '', reason_failure: '', verification_code: newCode(), picture: '' }
    identities.push(row)
  }
  return row
}

export function realNameOf({ user_id, real_name }: Member, business: boolean): RealName {
  return { status: real_name === '1' ? '3' : identityOf(user_id).status, skip: '', business: business ? '1' : '', txt: '' }
}

export function realPersonOf({ user_id, real_person, sex, picture: face }: Member): RealPerson {
  const { review_status, reason_failure, verification_code, picture } = identityOf(user_id)
  return { review_status: review_status || (real_person === '1' ? '1' : ''), reason_failure, verification_code, sex, picture: picture || (real_person === '1' ? face : '') }
}

export function comparePapers({ user_id }: Member, { name, identityType, identity }: Pick<IdentityPapers, 'name' | 'identityType' | 'identity'>) {
  if (!name || !identity || (identityType === '0' && !/^(?:\d{15}|\d{17}[\dX])$/i.test(identity)))
    refuse(2001, '姓名与证件号不一致')
  Object.assign(identityOf(user_id), { status: '1', identity })
}

/** The name of a new face page. Who is refused has to mend the papers first. */
export function startFace({ user_id }: Member) {
  const row = identityOf(user_id)
  if (row.status !== '1')
    refuse(2001, '请先填写个人身份信息')
  if (isMinor(row.identity)) {
    row.status = '0'
    refuse(2001, '未满18周岁，暂时不能实名认证。如果证件号填错了，请修改后再试')
  }
  return row.face = randomUUID()
}

/** Whoever still has a card with 15 digits has been grown up for long. */
function isMinor(identity: string) {
  const [, year, month, day] = identity.match(/^\d{6}(\d{4})(\d\d)(\d\d)\d{3}[\dX]$/i) ?? []
  return !!year && Number(yearsSince(`${year}-${month}-${day}`)) < 18
}

const waitsFor = (face: string) => identities.find(row => face && row.face === face)
export const isFace = (face: string) => !!waitsFor(face)

/** The face is that of the papers. */
export function recognize(face: string) {
  const row = waitsFor(face)
  if (row) {
    Object.assign(row, { status: '0', identity: '', face: '' })
    personOf(row.user_id)!.real_name = '1'
  }
  return !!row
}

/** Who has passed before stays a real person while another photo is looked at. */
export function sendPhoto(person: Member, picture: string) {
  const row = identityOf(person.user_id)
  Object.assign(row, { review_status: '0', reason_failure: '', picture })
  askApproval({
    user_id: person.user_id,
    subject: 'person',
    decide(refusal) {
      Object.assign(row, { review_status: refusal ? '2' : '1', reason_failure: refusal, verification_code: newCode() })
      if (!refusal)
        person.real_person = '1'
    },
  })
}
