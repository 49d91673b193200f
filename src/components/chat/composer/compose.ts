import type { Mention, Piece } from '@/components/writing/pieces'
import { piecesToMarkup } from '@/components/writing/pieces'

/** An address ends with a letter, a digit or one of a few signs: what follows belongs to the sentence. */
const link = /((?:https?|ftp|file):\/\/[-\w+&@#/%?=~|!:,.;]*[-\w+&@#/%=~|])/gi

/** What a field holds, as a message: with its links and with whom it mentions, each person once. */
export function compose(pieces: Piece[], people: Mention[]): { message: string, unite_id: string[] } {
  const found = pieces.flatMap(piece => typeof piece === 'string' ? readText(piece, people) : [piece])
  const ids = found.flatMap(piece => typeof piece === 'object' && 'user_id' in piece ? [String(piece.user_id)] : [])
  return { message: piecesToMarkup(found), unite_id: [...new Set(ids)] }
}

function readText(text: string, people: Mention[]): Piece[] {
  return text.split(link).flatMap((part, index) => index % 2 ? [`a(${part})[${part}]`] : findMentions(part, people))
}

/** Each "@" that the name of one of the people follows. Of several names that fit, the longest is meant. */
export function findMentions(text: string, people: Mention[]): Piece[] {
  const [start = '', ...rest] = text.split('@')
  const pieces: Piece[] = [start]
  for (const part of rest) {
    const person = people.reduce<Mention | undefined>((best, other) =>
      other.name && part.startsWith(other.name) && other.name.length > (best?.name.length ?? 0) ? other : best, undefined)
    pieces.push(...person ? [{ user_id: person.user_id, name: person.name }, part.slice(person.name.length)] : [`@${part}`])
  }
  return pieces.filter(piece => piece !== '')
}
