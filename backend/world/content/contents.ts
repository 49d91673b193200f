import type { Content } from './content'
import { personOf } from '../people/people'
import { table } from '../table'
import { seeds } from './seeds'

/** Everything that is published, the newest first. What others keep of an item, they keep by `keyOf`. */
export const contents = table<Content>(seeds)

type Name = Pick<Content, 'id' | 'label_id'> | { id?: string, label_id?: string }

/** Kind and id: together they name an item everywhere. */
export const keyOf = ({ id, label_id }: Name) => `${label_id} ${id}`

export const contentOf = (name: Name) => contents.find(content => keyOf(content) === keyOf(name))

/** Its heading. Cards of people and tasks have none of their own. */
export function titleOf({ title, taskTemplate, massage_category, user_id }: Content) {
  return title || taskTemplate?.[0]?.txt || massage_category?.[0]?.txt || personOf(user_id)!.name
}

/** Something that the world begins with. */
export const seeded = (title: string) => contents.find(content => titleOf(content) === title)!

/** Its text: people introduce themselves. */
export const textOf = ({ content, introduction }: Content) => content || introduction || ''
