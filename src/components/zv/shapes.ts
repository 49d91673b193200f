/** What a grey shape promises: lines with a face, the same on a card, a wall of cards, one large thing, settings, a person's own, posts, circles, what they share, a card with its rights, or a page about one thing, under its cover. */
export type Shape = 'rows' | 'people' | 'cards' | 'block' | 'fields' | 'person' | 'posts' | 'circles' | 'things' | 'offer' | 'item'
