import type { AssistantTurn, ContentKind, Suggestion } from '../../../contract'
import type { CircleOfPeople } from '../circles/circles'
import type { Plan } from './wishes'
import { contentKind } from '../../../contract'
import { kindName, lookOf, photo } from '../circles/circles'
import { next } from '../content/seeds/times'
import { places } from '../places'
import { table } from '../table'
import { follow, usual } from './wishes'
import { doingOf, styles } from './words'

/** What the assistant has written for somebody, by circle and kind. */
interface Desk { name: string, plan: Plan, turn: number, said: { text: string, plan: Plan }[] }
const desks = table<Desk>(() => [])

function deskOf(name: string): Desk {
  const known = desks.find(desk => desk.name === name)
  return known ?? desks[desks.push({ name, plan: usual, turn: 0, said: [] }) - 1]!
}

/** Another text than all before, or what there is to say instead. */
export function write(circle: CircleOfPeople, label: ContentKind, user_id: string, turns: Partial<AssistantTurn>[]): Suggestion | string {
  const desk = deskOf(`${user_id} ${circle.id} ${label}`)
  const plan = planFor(desk, turns, label === contentKind.activity)
  if (typeof plan === 'string')
    return plan
  desk.plan = plan
  // After so many turns the sentences meet each other again.
  for (let tries = 0; tries < 60; tries++) {
    const suggestion = compose(circle, label, plan, desk.turn++)
    if (!desk.said.some(({ text }) => text === suggestion.fullText)) {
      desk.said.push({ text: suggestion.fullText, plan })
      return suggestion
    }
  }
  return '我能想到的写法都给您了，换一天或者换个长短再试试。'
}

/** People speak of the text that they last saw: one that got lost on its way changes nothing, and no wish since then is forgotten. */
function planFor({ said, plan: latest }: Desk, turns: Partial<AssistantTurn>[], isEvent: boolean): Plan | string {
  const at = turns.findLastIndex(({ role }) => role === 'system')
  const seen = said.find(({ text }) => text === turns[at]?.content)
  const wishes = turns.slice(at + 1).map(({ content = '' }) => content)
  const last = wishes.pop()
  if (last === undefined)
    return usual
  const plan = (seen ? wishes : []).reduce((plan, wish) => {
    const next = follow(plan, wish, isEvent)
    return typeof next === 'string' ? plan : next
  }, seen?.plan ?? latest)
  return follow(plan, last, isEvent)
}

const sportsGrounds = /体育|奥体/
const needsHall = /球|瑜伽|健身|攀岩|滑板/

/** Where a circle can meet in its city. The first spot of a city is its centre. */
function spotFor({ city, kind }: CircleOfPeople, turn: number) {
  const [centre, ...spots] = places.filter(place => place.city === city)
  const fitting = spots.filter(({ name }) => sportsGrounds.test(name) === needsHall.test(kindName(kind)) && !/站|大学/.test(name))
  return fitting[turn % fitting.length] ?? centre
}

function compose(circle: CircleOfPeople, label: ContentKind, { middles, weekday, hours, price }: Plan, turn: number): Suggestion {
  const isEvent = label === contentKind.activity
  const { start_time = '', end_time = '' } = isEvent ? next(weekday, ...hours) : {}
  const spot = isEvent ? spotFor(circle, turn) : undefined
  const kind = kindName(circle.kind)
  // People may read it days later: no "tomorrow".
  const subject = { doing: doingOf(kind), when: `周${weekday} ${hours[0]}`, place: spot?.name ?? circle.city, price }

  const style = styles[label]!
  const pick = <T>(list: T[], at = turn) => list[at % list.length]!
  const say = (words: (about: typeof subject) => string) => words(subject)
  const title = say(pick(style.titles))
  // What an event costs is always said.
  const between = isEvent ? [style.middles[0]!, ...turned(style.middles.slice(1), turn)] : turned(style.middles, turn)
  const content = [pick(style.openings), ...between.slice(0, Math.max(middles, isEvent ? 1 : 0)), pick(style.endings)].map(say).join('')
  return {
    identity: 'AI',
    fullText: `${title}\n${content}`,
    title,
    content,
    type_str: `#${kind}${pick(['#新手友好', '#周末', '#一起玩'])}`,
    label,
    start_time,
    end_time,
    address: spot?.name ?? '',
    province: spot?.province ?? '',
    city: spot?.city ?? '',
    area: spot?.district ?? '',
    lat: String(spot?.latitude ?? ''),
    lng: String(spot?.longitude ?? ''),
    file: [{ code: '1' as const, url: lookOf(circle.kind) }, ...circle.showcase.filter(({ code }) => code === '1'), photo('coffee-after-training')]
      .filter(({ url }, index, all) => all.findIndex(other => other.url === url) === index)
      .slice(0, 3),
  }
}

const turned = <T>(list: T[], turn: number) => list.map((_, index) => list[(index + turn) % list.length]!)
