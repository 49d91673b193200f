import type { Content } from './content'
import { stillOf } from '../../pictures/address'
import { textOf, titleOf } from './contents'

/** An item as a row of a list: its words and its first picture. */
export function rowOf(content: Content) {
  const { id, label_id, files } = content
  return { id, label_id, title: titleOf(content), content: textOf(content), file: stillOf(files[0]?.url), count: files.length }
}
