import type { CircleOfPeople } from './circles'
import { refuse } from '../../handler'
import { push } from '../../sockets'
import { entryOf, hide } from '../chat/lists'
import { announce, tellNotices } from '../chat/notices'
import { turnDown } from '../chat/requests'
import { dateTime } from '../clock'
import { removeContentsOf } from '../content/publishing'
import { dropTasksOf } from '../content/tasks'
import { requests } from '../people/friends'
import { circleOf, circles } from './circles'
import { hasPaid } from './payers'
import { dropTerms, ended, termsOf } from './terms'

const WEEK = 7 * 86_400_000

/** Members who have paid hear of it a week before; meanwhile nobody gets in. Says what the owner reads. */
export function giveUp(circle: CircleOfPeople): string {
  const { id, members: [owner, ...others] } = circle
  const terms = termsOf(id)
  if (terms.closing)
    refuse(2001, `圈子将于${dateTime(terms.closing)}解散`)
  if (!others.some(member => hasPaid(id, member))) {
    dissolve(circle)
    return ''
  }
  terms.closing = Date.now() + WEEK
  turnAway(id)
  announce('room', id, owner!, '圈子将在7天后解散，有异议请联系圈主')
  tellNotices('room', id)
  return '已在圈子中公告，7天后自动解散'
}

/** Before anything else is answered: circles whose week is over are gone. */
export function closeEnded() {
  ended().forEach(id => dissolve(circleOf(id)!))
}

/** Whoever waits to get in gets their money back. */
function turnAway(circle: string) {
  requests.filter(request => [request.circle, request.handsOver].includes(circle) && request.reply === '0').forEach(request => turnDown(request, '3', '已失效，圈子即将解散'))
}

/** The circle is gone for everybody, with all that it shared or was to share; what was paid ahead for its tasks goes back. */
function dissolve({ id, members }: CircleOfPeople) {
  turnAway(id)
  removeContentsOf(id)
  dropTasksOf(id)
  circles.splice(0, circles.length, ...circles.filter(circle => circle.id !== id))
  dropTerms(id)
  for (const member of members) {
    hide(entryOf(member, 'room', id))
    push(member, { type: 'DelRoom' })
  }
}
