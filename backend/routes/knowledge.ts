/*
 * Opens knowledge articles and sells access, either to a single article or to a circle by
 * membership. Reading passes through opened and detailsFor, then long content is cut into
 * paragraphs. Guests may reach the details call, so the user can be undefined there.
 */
import type { KnowledgeEndpoints, ReadableDetails } from '../../contract'
import type { Handlers } from '../handler'
import { contentKind } from '../../contract'
import { admit } from '../world/circles/belonging'
import { detailsFor, opened } from '../world/content/details'
import { buyMembership, unlock } from '../world/content/unlocking'

const label_id = contentKind.knowledge

export const knowledge: Handlers<keyof KnowledgeEndpoints> = {
  'GET /knowledge/details': ({ user, params: { id } }) => withParagraphs(detailsFor(opened({ id, label_id }, user), user?.user_id)),

  'POST /knowledge/buy': ({ user, params: { id, money } }) => {
    unlock(id, user, money)
    return ''
  },

  'POST /circle/buy-vip': ({ user, params: { id, ...plan } }) => {
    // The purchase comes first, so a refused payment admits nobody. Someone renewing is already a
    // member and must not be admitted again.
    const circle = buyMembership(id, user, plan)
    // Whoever pays for a circle belongs to it.
    if (!circle.members.includes(user.user_id))
      admit(circle, user)
    return ''
  },
}

/** Longer texts can be heard piece by piece; their headings are only read. */
function withParagraphs(details: ReadableDetails): ReadableDetails {
  const paragraphs = details.content.split('\n').filter(Boolean)
  // Pieces over 12 characters are audio, and so is the last one whatever its length. Lines of 5,
  // 40 and 8 characters become text, audio, audio. With fewer than two non-empty lines the details
  // stay as they were.
  return paragraphs.length < 2 ? details : { ...details, content_audio: paragraphs.map((content, index) => ({ content, type: content.length > 12 || index === paragraphs.length - 1 ? 'audio' : 'text' })) }
}
