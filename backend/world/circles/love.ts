import { contentKind } from '../../../contract'
import { refuse } from '../../handler'
import { contentsBy } from '../content/publishing'
import { table } from '../table'
import { circles } from './circles'

/** As whom people look around in love circles. Matchmakers are looked at first, which takes a minute. */
const identities = table<{ user_id: string, matchmaker: boolean, at: number }>(() => [])
const REVIEW = 60_000

export function declareIdentity(user_id: string, matchmaker: boolean) {
  identities.splice(0, identities.length, ...identities.filter(identity => identity.user_id !== user_id), { user_id, matchmaker, at: Date.now() })
}

export function checkIdentity(circle: string, user_id: string) {
  if (circles.find(({ id }) => id === circle)?.circle_type !== '1')
    return
  const identity = identities.find(identity => identity.user_id === user_id) ?? refuse(2001, '请先选择身份', { Love_identity: 'no' })
  if (identity.matchmaker && Date.now() - identity.at < REVIEW)
    refuse(2001, '申请的身份审核中', { code: 'Love_identity_review' })
  if (!identity.matchmaker && !loveCardIn(circle, user_id))
    refuse(2001, '请先完善自己的卡片资料', { code: 'Love_improve_card', id: '' })
}

/** Somebody's own card in a love circle; elsewhere such cards are content like any other. */
export function loveCardIn(circle: string, user_id: string) {
  const love = circles.find(({ id }) => id === circle)?.circle_type === '1'
  // One that is to appear later is there for its author.
  return love ? contentsBy(user_id).find(({ room_id, label_id }) => room_id === circle && label_id === contentKind.love)?.id : undefined
}
