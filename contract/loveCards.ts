/*
 * Joins a circle's love card with the shared content details; where both declare a field, the type
 * from the content details wins.
 */
import type { LoveCard } from './chat'
import type { ContentDetails } from './content'

/** A person who looks for somebody. */
export interface LoveCardDetails extends ContentDetails, Omit<LoveCard, keyof ContentDetails> {
  content: string
  chat_user_picture: string
  payment_method_txt?: string
}

export interface LoveCardEndpoints {
  'GET /circle-love/details': { params: { id: string }, data: LoveCardDetails }
}
