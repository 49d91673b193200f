import type { Content } from './content'
import { contentKinds } from '../../../contract'
import { deliver, takeBack } from '../../delivery'
import { refuse } from '../../handler'
import { later } from '../../later'
import { messages } from '../chat/chats'
import { demandVoice, isMuted } from '../chat/mutes'
import { circleOf } from '../circles/circles'
import { personOf } from '../people/people'
import { onReset, table } from '../table'
import { contentOf, contents, keyOf, titleOf } from './contents'
import { names, naming } from './naming'

/** What is to appear later: until then only its author knows it. */
const coming = table<{ content: Content, SignUrl: string }>(() => [])

/** What somebody has published, and what of theirs is still to appear. */
export const contentsBy = (user_id: string) => [...coming.map(({ content }) => content), ...contents].filter(content => content.user_id === user_id)

type Place = Pick<Content, 'room_id' | 'user_id'>
/** Authors publish and change what is in their circles, as long as they belong there and may speak. */
export const belongs = ({ room_id, user_id }: Place) => !room_id || !!circleOf(room_id)?.members.includes(user_id)

export function demandPlace(content: Place) {
  if (!belongs(content))
    refuse(2001, '关注圈子后才能发布')
  demandVoice('room', content.room_id, content)
}

/** Everybody in the circle reads of it, now or at the time that its author has chosen. Says what the author reads. */
export function publish(content: Content, SignUrl: string): string {
  const known = contentOf(content)
  if (known) {
    const { at, likedBy, fans, views, shares, ...said } = content
    const before = { ...known }
    Object.assign(known, said)
    changes.forEach(hear => hear(known, before))
    return '修改成功'
  }
  const waited = takeLater(content)
  const rest = Date.parse(content.appears.replace(' ', 'T')) - Date.now()
  if (!(rest > 0)) {
    appear(content, SignUrl)
    return '发布成功'
  }
  const entry = { content, SignUrl }
  coming.unshift(entry)
  // An author who may not publish then keeps it. Longer than a timer can wait, this world does not last.
  const isDue = () => coming.includes(entry) && belongs(content) && !isMuted('room', content.room_id, content.user_id)
  timers.push(later(() => isDue() && publish(content, SignUrl), Math.min(rest + 1, 2 ** 31 - 1)))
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
  const at = coming.findIndex(entry => keyOf(entry.content) === keyOf(content))
  return at >= 0 && !!coming.splice(at, 1)
}

/** What a circle has shared, and what was to appear there. */
export function removeContentsOf(circle: string) {
  const own = [...coming.map(({ content }) => content), ...contents].filter(({ room_id }) => room_id === circle)
  own.forEach(removeContent)
}

const changes: ((content: Content, before: Content) => void)[] = []
/** Whoever has promised something of an item tells what is new. */
export const whenChanged = (hear: typeof changes[number]) => void changes.push(hear)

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
