/*
 * Lists pages of the promotion centre as tips, and adds the details of the first person this user
 * has invited.
 */
import { tip } from '../tip'
import { invitedBy } from './promotion'

/** What the tabs of the promotion centre do not show. */
export function promotionTip(user_id: string) {
  // Undefined when nobody was invited; the last tip is then left out.
  const [invited] = invitedBy(user_id)
  const section = (text: string, code: string) => [text, 'subPack/user/invite/index', `&subsectionCode=${code}`] as const
  return tip([
    section('达人推广', '1'),
    section('活动推广', '2'),
    section('分红规则', '3'),
    section('我的分红', '5'),
    ...invited ? [[`${invited.name}的推广明细`, 'subPack/user/invite/promotionListItem', `&user_id=${invited.user_id}`] as const] : [],
  ])
}
