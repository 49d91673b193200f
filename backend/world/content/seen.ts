import type { Content } from './content'
import { stillOf } from '../../pictures/address'
import { gatesFor, isClosed } from './gates'

/** So much of a text can be read before a gate. */
const BEGINNING = 120
const beginningOf = (text?: string) => text?.slice(0, Math.min(BEGINNING, Math.ceil(text.length * 0.6)))

/**
 * An item as one of its readers may see it. Its cards, rows, films and pages are made from this: before a gate people get
 * its title, the beginning of its text, and stills of its films.
 */
export function seenBy(content: Content, reader = ''): Content {
  if (!isClosed(gatesFor(content, reader), content))
    return content
  const { content: text, introduction, files, illustrations } = content
  return {
    ...content,
    content: beginningOf(text)!,
    introduction: beginningOf(introduction),
    files: files.map(({ url }) => ({ code: '1', url: stillOf(url) })),
    recordings: [],
    illustrations: illustrations && [],
  }
}
