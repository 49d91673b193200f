/*
 * Serves the small tools of a circle's chat. One handler builds the tool menu from the circle's
 * type, one picks a ready-made list of answers to match on, and two give out the word practice and
 * keep its score. Where a circle is needed, an unknown room_id is refused with code 2001.
 */
import type { ToolEndpoints } from '../../../contract'
import type { Handlers } from '../../handler'
import { refuse } from '../../handler'
import { badge } from '../../pictures/address'
import { keepScore, practice } from '../../world/chat/words'
import { circleOf } from '../../world/circles/circles'
import { harmony } from '../../world/plates/tacit'

/**
 * Numbers the entries in their written order, as text: options(1, …) with six entries gives '1' to
 * '6'. Inserting an entry in the middle therefore shifts the ids of those after it.
 */
function options(first: number, entries: [title: string, icon?: string][]) {
  return entries.map(([title, icon], index) => ({ id: String(first + index), title, icon }))
}

const fate = options(1, [
  ['运动搭子', badge('teal', 'badminton')],
  ['旅行伙伴', badge('blue', 'mountain')],
  ['饭搭子', badge('orange', 'steaming-bowl')],
  ['心动对象', badge('pink', 'red-heart')],
  ['学习同桌', badge('purple', 'books')],
  ['聊得来的人', badge('yellow', 'speech-balloon')],
])

export const tools: Handlers<keyof ToolEndpoints> = {
  'GET /small-tools/get-small-tools': ({ params: { room_id } }) => {
    const circle = circleOf(room_id) ?? refuse(2001, '圈子不存在')
    const everywhere = [
      { name: '找搭子', type: 'findPartner', img: badge('teal', 'handshake') },
      { name: '测距离', type: 'distance', img: badge('blue', 'straight-ruler') },
      { name: '测缘分', type: 'predestination', img: badge('pink', 'crystal-ball') },
      { name: '测默契', type: 'tacitUnderstanding', img: badge('purple', 'puzzle-piece') },
      { name: '定位', type: 'positioning', img: badge('orange', 'round-pushpin') },
    ]
    // Circles of type '1' get the five common tools; the others get word practice as a sixth.
    return { list: circle.circle_type === '1' ? everywhere : [...everywhere, { name: '单词练习', type: 'wordTraining', img: badge('yellow', 'open-book') }] }
  },

  'GET /small-tools/get-tacit-understanding': ({ params }) => ({ matching_value_type_list: params.matching === '2' ? fate : harmony }),

  'GET /small-tools/word-practice': () => ({ url: practice() }),
  'POST /small-tools/word-practice': ({ user, params: { score, room_id } }) => {
    // The circle is looked up while the argument is built, so an unknown room is refused before
    // keepScore runs.
    keepScore({ user_id: user.user_id, room_id: (circleOf(room_id) ?? refuse(2001, '圈子不存在')).id, score: Number(score) })
    return ''
  },
}
