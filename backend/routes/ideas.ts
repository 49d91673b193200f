/*
 * Shows, creates, edits and deletes the ideas of a circle, and lists who visited a piece of
 * content. Changes go through own, which builds on find, so a missing idea and somebody else's
 * idea are both refused before anything happens. Form values pass through read, and a new idea is
 * also announced in its circle's chat.
 */
import type { Form, Idea, IdeaEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import type { Member } from '../world/people/people'
import { messageKind } from '../../contract'
import { deliver } from '../delivery'
import { refuse, reply } from '../handler'
import { circleOf } from '../world/circles/circles'
import { ideas as all } from '../world/circles/ideas'
import { hears } from '../world/circles/seen'
import { keyOf } from '../world/content/contents'
import { demandPlace } from '../world/content/publishing'
import { visitorsTo } from '../world/content/visits'
import { pageOf } from '../world/pages'
import { personOf } from '../world/people/people'
import { nextId } from '../world/table'

export const ideas: Handlers<keyof IdeaEndpoints> = {
  'GET /circle/idea-details': ({ user, params: { id } }) => {
    const idea = find(id)
    const circle = circleOf(idea.room_id)
    // Only an existing circle that the reader does not hear blocks the idea. A guest is asked
    // about with an empty user id.
    return circle && !hears(circle, user?.user_id ?? '') ? refuse(2001, '关注圈子后才能查看') : { details: idea }
  },
  'GET /circle/idea': ({ user, params: { id } }) => ({ info: own(user, id) }),

  'POST /circle/idea': ({ user, params: { code, room_id, id, ...sent } }) => {
    if (code === '3') {
      // own has already found the idea in this list, so indexOf cannot give -1, which would make
      // splice remove the last idea instead.
      all.splice(all.indexOf(own(user, id)), 1)
      return reply(200, '', '删除成功')
    }
    const said = read(sent)
    // An edit works on the stored object; a new idea gets its id, circle and owner here, with
    // owner taken from the session and not from the form. An unknown circle ends the call before
    // an id is used.
    const idea = code === '2' ? own(user, id) : { ...said, id: nextId(all), room_id: circleOf(room_id)?.id ?? refuse(2001, '圈子不存在'), user_id: user.user_id }
    demandPlace(idea)
    if (code === '2') {
      // Changes the stored idea in place, so it keeps its position, id, circle and owner; read
      // returns none of those last three.
      Object.assign(idea, said)
      return reply(200, '', '修改成功')
    }
    // New ideas go to the front of the list, and are stored before the chat message that refers to
    // their id.
    all.unshift(idea)
    deliver('room', user, room_id, { message: `有个想法：${idea.title}`, status: messageKind.idea, bz: JSON.stringify({ id: idea.id }) })
    return reply(200, '', '发布成功')
  },

  'GET /circle/footprint': ({ params: { sid: id, label_id, ...paging } }) => ({
    list: pageOf(visitorsTo(keyOf({ id, label_id })), paging).flatMap((visitor) => {
      const { user_id, name, picture } = personOf(visitor) ?? {}
      // Visitors without a known person or name are left out after paging, so a page can be
      // shorter than asked for.
      return user_id && name ? [{ user_id, name, picture: picture ?? '' }] : []
    }),
  }),
}

const find = (id = '') => all.find(idea => idea.id === id) ?? refuse(2001, '想法不存在或已删除')

function own(user: Member, id?: string) {
  const idea = find(id)
  return idea.user_id === user.user_id ? idea : refuse(2001, '只能修改自己的想法')
}

/** What a form says; everything else that somebody sends has no say. */
function read({ title = '', cover = '', number = '', address = '', province = '', city = '', area = '', lat = '', lng = '' }: Partial<Form<Idea>>) {
  // A title of blanks counts as missing. Region and coordinates may be absent and become '', which
  // on an edit also overwrites the earlier values.
  if (!title.trim() || !cover || !number || !address)
    refuse(2001, '请完善想法的标题、封面图、人数和地址')
  return { title, cover, number, address, province, city, area, lat, lng }
}
