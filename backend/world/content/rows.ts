import type { Content } from './content'
import { stillOf } from '../../pictures/address'
import { textOf, titleOf } from './contents'
import { seenBy } from './seen'

/** An item as a row of a list: its words and its first picture, as far as its reader may see them. */
export function rowOf(item: Content, reader: string) {
  const content = seenBy(item, reader)
  const { id, label_id, files } = content
  return { id, label_id, title: titleOf(content), content: textOf(content), file: stillOf(files[0]?.url), count: files.length }
}
