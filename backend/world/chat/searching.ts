import type { Form, RecordFilter } from '../../../contract'
import type { Content } from '../content/content'
import type { Message } from './chats'
import { eventKinds, messageKind } from '../../../contract'
import { circleOf } from '../circles/circles'
import { yearsSince } from '../clock'
import { salaryOf } from '../content/cards'
import { contents, textOf, titleOf } from '../content/contents'
import { messageOf } from '../content/messages'
import { shownBy } from '../content/naming'
import { seenBy } from '../content/seen'
import { takesPlace } from '../content/time'
import { messages } from './chats'

type Filter = Partial<Form<RecordFilter>>

/** What the app sends for a kind that nobody has chosen. */
const ANY = '不限'

/** The steps in which people are looked for; each is known by its first figure. */
const steps = {
  age: [[18, 25], [26, 30], [31, 35], [36, 40], [41, 45], [46, Infinity]],
  height: [[150, 155], [156, 160], [161, 165], [166, 170], [170, Infinity]],
  weight: [[40, 45], [46, 50], [51, 55], [56, 60], [61, 65], [66, 70], [70, Infinity]],
} as const

/** Codes for the least that somebody earns, in 万 a year. */
const salaries: Record<string, number> = { 30: 10, 50: 30, 60: 50 }

/** `wanted` may be a step or the figure of somebody like whom others are looked for. */
function isInStep(step: keyof typeof steps, figure = '', wanted = '') {
  const [from, to] = steps[step].findLast(([from]) => from <= Number(wanted)) ?? [Number(wanted), Number(wanted)]
  return !wanted || (Number(figure) >= from && Number(figure) <= to)
}

/**
 * What the history page finds in a conversation: words, days, or content with certain marks. In a `room` also what it had
 * published before anybody listened.
 */
export function search(said: Message[], filter: Filter, reader: string, room = ''): Message[] {
  const label_id = filter.label_id === ANY ? '' : filter.label_id
  const { keyword = '', type_str, timeStar = '', timeEnd = '', sex, age, city, height, weight, salary } = filter
  const marks = [label_id, type_str, sex, age, city, height, weight, salary].some(Boolean)
  if (!marks && !keyword && !timeStar && !timeEnd)
    return said
  // Activities are looked for by the days on which they take place.
  const events = eventKinds.includes(label_id ?? '')

  const isMeant = (content: Content) => (!label_id || content.label_id === label_id)
    && (!type_str || content.tags.includes(type_str))
    && (!sex || content.sex === sex)
    && (!city || (content.city || circleOf(content.room_id)?.city) === city)
    && isInStep('age', yearsSince(content.age), age)
    && isInStep('height', content.height, height)
    && isInStep('weight', content.weight, weight)
    && (!salary || Number.parseInt(salaryOf(content.annual_salary) ?? '') >= (salaries[salary] ?? 0))
    && (!events || takesPlace(content, timeStar, timeEnd))

  return [...earlierIn(room), ...said].sort((a, b) => a.at - b.at).filter((message) => {
    const { status, at } = message
    const content = shownBy(message)
    const texts = content ? [message.message, titleOf(content), textOf(seenBy(content, reader))] : [message.message]
    return (content ? isMeant(content) : !marks)
      && (!keyword || (status !== messageKind.revoked && texts.some(text => text.includes(keyword))))
      && (events || ((!timeStar || at >= Date.parse(`${timeStar}T00:00`)) && (!timeEnd || at < Date.parse(`${timeEnd}T00:00`) + 86_400_000)))
  })
}

const earlierIn = (room: string) => contents.filter(({ room_id }) => room && room_id === room).map(messageOf).filter(message => !messages.includes(message))
