/*
 * Joins the lists of rows into one and turns each row into a full item through newContent. The
 * position in the joined list yields id, age and figures, so the order of the lists matters as
 * much as that of their rows.
 */
import type { Content } from '../content'
import { contentKind } from '../../../../contract'
import { circleOf, clip, kindName, photo } from '../../circles/circles'
import { minutesAgo } from '../../clock'
import { newContent } from '../content'
import { activities } from './activities'
import { badminton } from './badminton'
import { favourites } from './favourites'
import { lately } from './lately'
import { library } from './library'
import { market } from './market'
import { singles } from './singles'
import { usual } from './usual'

/** What a row says, and the names of its pictures; one with a star is a video. */
export type Seed = [label_id: Content['label_id'], room_id: string, user_id: string, title: string, looks: string, more?: Partial<Content>]

export function seeds(): Content[] {
  const common = usual()
  // Later spreads win: figures from the index, then the defaults of the kind, then the row itself.
  // A kind without defaults spreads undefined, which adds nothing. Except for massage, room_id
  // must belong to an existing circle, or reading its kind throws.
  return [...favourites(), ...badminton(), ...library(), ...market(), ...activities(), ...singles(), ...lately()].map(([label_id, room_id, user_id, title, looks, more], index) => newContent({
    id: String(5001 + index),
    label_id,
    room_id,
    user_id,
    title,
    tags: label_id === contentKind.massage ? [] : [kindName(circleOf(room_id)!.kind)],
    files: looks.split(' ').map(look => look.endsWith('*') ? clip(look.slice(0, -1)) : photo(look)),
    fans: index * 7 % 23,
    views: 60 + index * 37 % 400,
    shares: index * 5 % 7,
    at: minutesAgo(90 + index * 490),
    ...common[label_id],
    ...more,
  }))
}
