import type { ContentKind } from '../../../contract'
import type { Content } from '../content/content'
import { refuse } from '../../handler'
import { contentOf } from '../content/contents'
import { gatesFor, isClosed } from '../content/gates'

/** Something that somebody else may take up: it is theirs to see. */
export function offered(id: string, label_id: ContentKind, taker: string): Content {
  const content = contentOf({ id, label_id }) ?? refuse(2001, '内容不存在或已删除')
  if (content.user_id === taker)
    refuse(2001, '这是您自己发布的内容')
  return isClosed(gatesFor(content, taker), content) ? refuse(2001, '请先关注圈子或开通圈子会员') : content
}

/** Anybody can send a form with something else in it. */
export const asList = <T>(value: T[] | undefined) => Array.isArray(value) ? value : []
