/*
 * Builds the details of one love card by merging its list card, its general details and the
 * content as this reader may see it.
 */
import type { LoveCard, LoveCardEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import { contentKind } from '../../contract'
import { cardFor } from '../world/content/cards'
import { detailsFor, opened } from '../world/content/details'
import { seenBy } from '../world/content/seen'

export const loveCards: Handlers<keyof LoveCardEndpoints> = {
  'GET /circle-love/details': ({ user, params: { id } }) => {
    const card = opened({ id, label_id: contentKind.love }, user)
    const shown = cardFor(card, user?.user_id ?? '') as LoveCard
    // Later spreads win, so the order matters: content from seenBy must stay last to replace any
    // content carried by the two before it.
    return { ...shown, chat_user_picture: shown.picture, ...detailsFor(card, user?.user_id), content: seenBy(card, user?.user_id).content }
  },
}
