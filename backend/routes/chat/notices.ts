/*
 * Lists, adds, edits and deletes the announcements of a gathering. Anyone there who is not a guest
 * may read, and reading the list also marks it as read; writing needs the 'announce' right.
 * Members are told after the change is made, so that step has to stay last.
 */
import type { Gathering, LeadingEndpoints } from '../../../contract'
import type { Handlers } from '../../handler'
import type { Announcement } from '../../world/chat/notices'
import { refuse } from '../../handler'
import { announce, notices, noticesIn, tellNotices } from '../../world/chat/notices'
import { demand, gatheringOf, roleOf } from '../../world/chat/roles'
import { talkTime } from '../../world/clock'
import { pageOf } from '../../world/pages'

const MOST = 10
/**
 * Compared with the string's length, so an emoji can count as two or more.
 */
const LONGEST = 600

export const noticing = {
  'GET /live-chat/notice': ({ user: { user_id }, params: { sid, type, id, page = '1', num = '10' } }) => {
    const kind = gatheringOf(type)
    if (roleOf(kind, sid, user_id) === 'guest')
      refuse(2001, '您不在该会话中')
    if (id)
      return { content: find(kind, sid, id).content }
    const all = noticesIn(kind, sid)
    // Marks the whole list, not just the page sent back. The filter keeps a reader from being
    // entered twice.
    all.filter(notice => !notice.readBy.includes(user_id)).forEach(notice => notice.readBy.push(user_id))
    return { list: pageOf(all, { page, num }).map(({ id, content, at }) => ({ id, content, update_time: talkTime(at) })) }
  },

  'POST /live-chat/notice': ({ user, params: { code, sid, type, id = '', content = '' } }) => {
    const kind = gatheringOf(type)
    demand('announce', kind, sid, user)
    if (code !== '3' && (!content || content.length > LONGEST))
      refuse(2001, content ? `公告内容最多${LONGEST}字` : '请先输入公告内容！')
    // Only creating is limited: with 10 notices an eleventh is refused, but the ten can still be
    // edited.
    if (code === '1' && noticesIn(kind, sid).length >= MOST)
      refuse(2001, `最多只能创建${MOST}条公告，请先删除不必要公告后再试！`)
    // An edit starts readBy over with the editor alone, so the others have it unread again. The
    // lookup refuses an unknown id before splice could be handed an index of -1, which would
    // remove the last notice.
    if (code === '1')
      announce(kind, sid, user.user_id, content)
    else if (code === '2')
      Object.assign(find(kind, sid, id), { content, at: Date.now(), readBy: [user.user_id] })
    else
      notices.splice(notices.indexOf(find(kind, sid, id)), 1)
    tellNotices(kind, sid)
    return ''
  },
} satisfies Partial<Handlers<keyof LeadingEndpoints>>

function find(kind: Gathering, to: string, id: string): Announcement {
  return noticesIn(kind, to).find(notice => notice.id === id) ?? refuse(2001, '公告不存在或已删除')
}
