/*
 * Lists the activity types with their icons and finds a type's name by its id.
 */
import { gift } from '../../pictures/address'

/** What organisers choose from. */
export const activityTypes = [
  ['1', '羽毛球', 'badminton'],
  ['2', '骑行', 'person-biking'],
  ['3', '跑步', 'person-running'],
  ['4', '徒步露营', 'camping'],
  ['5', '篮球', 'basketball'],
  ['6', '足球', 'soccer-ball'],
  ['7', '瑜伽', 'person-in-lotus-position'],
  ['8', '桌游聚会', 'game-die'],
  ['9', '音乐现场', 'musical-notes'],
  ['10', '线上比赛', 'trophy'],
].map(([id = '', type = '', emoji = '']) => ({ id, type, icon: gift(emoji) }))

/**
 * An unknown or absent id gives '', which `activityFault` reports as no type chosen.
 */
export const typeName = (id?: string) => activityTypes.find(type => type.id === id)?.type ?? ''
