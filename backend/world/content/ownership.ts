import type { Content } from './content'
import { refuse } from '../../handler'
import { demandEnded } from '../deals/running'
import { contentsBy, removeContent } from './publishing'

/** An item for its author to go on with, also while it waits for its time. */
export const ownContent = (user_id: string, id = ''): Content => contentsBy(user_id).find(content => content.id === id) ?? refuse(2001, '内容不存在或已删除')

export function removeOwn(user_id: string, id: string): '' {
  const content = ownContent(user_id, id)
  demandEnded(content)
  removeContent(content)
  return ''
}
