import type { Run } from '@/common/chat/markup'
import type { EmojiSet } from '@/common/emoji'
import { parseChatMessage } from '@/common/chat/markup'

export interface Mention { user_id: string, name: string }

/** What a field holds. An emoji is its name in brackets, with the picture that it shows. */
export type Piece = string | { emoji: string, url: string } | Mention

// A closing bracket would end the mention.
const wide = (name: string) => name.replaceAll('(', '（').replaceAll(')', '）')

/** A mention as the server and the other phones read it. */
export const mentionMarkup = ({ user_id, name }: Mention) => ` unite(${user_id}_${wide(name)})`

export function piecesToMarkup(pieces: Piece[]): string {
  return pieces.map(piece => typeof piece === 'string' ? piece : 'emoji' in piece ? `face${piece.emoji}` : mentionMarkup(piece)).join('')
}

/** The other way: what was written once, to write on. */
export function markupToPieces(text: string, emoji: EmojiSet = ''): Piece[] {
  // The blank before a mention belongs to its markup.
  return parseChatMessage(text.replaceAll(' unite(', 'unite('), { emoji }).map(toPiece)
}

function toPiece(run: Run): Piece {
  switch (run.type) {
    case 'text': return run.text
    case 'face': return run.url ? { emoji: run.alt, url: run.url } : `face${run.alt}`
    case 'unite': return { user_id: run.user_id, name: run.name }
    // A link that was typed as an address reads as one again.
    case 'a': return run.href === run.text ? run.href : `a(${run.href})[${run.text}]`
    case 'file': return `file(${run.href})[${run.text}]file_name[${run.fileName}]`
    case 'images': return `img[${run.path}]`
    case 'associate': return `associate(${run.path})[]`
  }
}
