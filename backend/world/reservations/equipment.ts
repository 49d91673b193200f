import { cover } from '../../pictures/address'
import { weekday } from '../clock'
import { applicationOf, venues } from '../providers/applications'
import { table } from '../table'

/** What a venue lets people book. `working_period` holds the hours in which it can be had, by the ids of `periodsOf`. */
export interface Equipment {
  id: string
  owner: string
  name: string
  /** Its cover. */
  path: string
  details: string
  /** In yuan, for half an hour. */
  money: string
  /** How many there are. */
  quantity: string
  working_period: string[]
}

const twoDigits = (value: number) => String(value).padStart(2, '0')
const allDay = periods(9, 22).map(({ id }) => id)

export const equipment = table<Equipment>(() => [
  { id: '1', owner: '1007', name: '羽毛球场', path: cover('badminton-hall'), details: '塑胶地面，六片场地，灯光不晃眼。球和拍可以在前台借。', money: '30', quantity: '6', working_period: allDay },
  { id: '2', owner: '1007', name: '乒乓球台', path: cover('table-tennis'), details: '二楼，靠窗两张是新台。自带拍子，球免费。', money: '15', quantity: '3', working_period: allDay },
])

/** An hour each; its id is the hour in which it begins. */
function periods(from: number, to: number) {
  return Array.from({ length: Math.max(0, to - from) }, (_, index) => (from + index) % 24)
    .map(hour => ({ id: String(hour), title: `${twoDigits(hour)}:00-${twoDigits(hour + 1)}:00` }))
}

/** The hours and the days on which a venue is open. After midnight they go on: 2 in the morning is 26. */
function opening(owner: string) {
  const [days = '', time = ''] = (applicationOf(venues, owner)?.passed?.business_hours ?? '').split('+')
  const [from = 0, to = 24] = time.includes('-') ? time.split('-').map(clock => Number(clock.slice(0, 2)) + Number(clock.slice(3)) / 60) : []
  return { days: days.split(','), from: Math.ceil(from), to: Math.floor(to > from ? to : to + 24) }
}

/** What the equipment of a venue can be booked for. */
export function periodsOf(owner: string) {
  const { days, from, to } = opening(owner)
  return days.some(Boolean) ? periods(from, to) : []
}

/** The hours in which something can be had on a day, as it stands today. */
export function openHours({ owner, working_period }: Equipment, day: Date) {
  const { days, from, to } = opening(owner)
  const isOpen = (days_ago: number) => days.includes(`周${weekday(new Date(day).setDate(day.getDate() - days_ago))}`)
  return working_period.map(Number).sort((a, b) => a - b).filter(hour => (hour >= from && hour < to && isOpen(0)) || (hour + 24 < to && isOpen(1)))
}
