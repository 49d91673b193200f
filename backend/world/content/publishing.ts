import type { Content } from './content'
import { contentKinds } from '../../../contract'
import { deliver, takeBack } from '../../delivery'
import { refuse } from '../../handler'
import { messages } from '../chat/chats'
import { demandVoice, isMuted } from '../chat/mutes'
import { circleOf } from '../circles/circles'
import { personOf } from '../people/people'
import { onReset, table } from '../table'
import { contentOf, contents, keyOf, titleOf } from './contents'
import { names, naming } from './naming'

/** What is to appear later: until then only its author knows it. */
const later = table<{ content: Content, SignUrl: string }>(() => [])

/** What somebody has published, and what of theirs is still to appear. */
export const contentsBy = (user_id: string) => [...later.map(({ content }) => content), ...contents].filter(content => content.user_id === user_id)

/** Authors publish and change what is in their circles, as long as they belong there and may speak. */
export const belongs = ({ room_id, user_id }: Content) => !room_id || !!circleOf(room_id)?.members.includes(user_id)

export function demandPlace(content: Content) {
  if (!belongs(content))
    refuse(2001, '关注圈子后才能发布')
  demandVoice('room', content.room_id, content)
}

/** Everybody in the circle reads of it, now or at the time that its author has chosen. Says what the author reads. */
export function publish(content: Content, SignUrl: string): string {
  const known = contentOf(content)
  if (known) {
    const { at, likedBy, fans, views, shares, ...said } = content
    Object.assign(known, said)
    return '修改成功'
  }
  const waited = takeLater(content)
  const rest = Date.parse(content.appears.replace(' ', 'T')) - Date.now()
  if (!(rest > 0)) {
    appear(content, SignUrl)
    return '发布成功'
  }
  const entry = { content, SignUrl }
  later.unshift(entry)
  // An author who may not publish then keeps it. Longer than a timer can wait, this world does not last.
  const isDue = () => later.includes(entry) && belongs(content) && !isMuted('room', content.room_id, content.user_id)
  timers.push(setTimeout(() => isDue() && publish(content, SignUrl), Math.min(rest + 1, 2 ** 31 - 1)).unref())
  return `${waited ? '修改成功' : '已定时'}，将于${content.appears}发布`
}

const timers: NodeJS.Timeout[] = []
onReset(() => timers.splice(0).forEach(clearTimeout))

function appear(content: Content, SignUrl: string) {
  contents.unshift(Object.assign(content, { at: Date.now(), appears: '' }))
  if (content.room_id)
    deliver('room', personOf(content.user_id)!, content.room_id, { message: `[${contentKinds[content.label_id]!.title}]${titleOf(content)}`, SignUrl, ...naming(content) })
}

function takeLater(content: Content) {
  const at = later.findIndex(entry => keyOf(entry.content) === keyOf(content))
  return at >= 0 && !!later.splice(at, 1)
}

/** What a circle has shared, and what was to appear there. */
export function removeContentsOf(circle: string) {
  const own = [...later.map(({ content }) => content), ...contents].filter(({ room_id }) => room_id === circle)
  own.forEach(removeContent)
}

const listeners: ((content: Content) => void)[] = []

/** Whoever holds money or promises for items settles them once an item is gone. */
export const whenRemoved = (settle: (content: Content) => void) => listeners.push(settle)

/** It disappears from its circle and from every conversation that shows it. */
export function removeContent(content: Content) {
  if (!takeLater(content))
    contents.splice(contents.indexOf(content), 1)
  messages.filter(message => names(message, content)).forEach(takeBack)
  listeners.forEach(settle => settle(content))
}
