/*
 * Keeps a table of call prices per minute and works out from it what one person asks or what
 * several cost together. An empty `audio` or `video` means that such calls are not taken, while a
 * price of 0 is a call for nothing.
 */
import { personOf } from '../people/people'
import { table } from '../table'

/** What a person asks for a minute, in coins, and which calls they take. */
export interface CallPrice { user_id: string, audio: string, video: string, audio_money: number, video_money: number }

const both = { audio: '1', video: '1' }

export const callPrices = table<CallPrice>(() => [
  { user_id: '1003', ...both, audio_money: 20, video_money: 30 },
  { user_id: '1006', ...both, audio_money: 0, video_money: 12 },
  { user_id: '1007', audio: '1', video: '', audio_money: 0, video_money: 0 },
  { user_id: '1008', ...both, audio_money: 6, video_money: 10 },
  { user_id: '1010', ...both, audio_money: 5, video_money: 9 },
  { user_id: '1012', ...both, audio_money: 4, video_money: 8 },
])

export const priceOf = (user_id: string) => callPrices.find(price => price.user_id === user_id) ?? { user_id, ...both, audio_money: 0, video_money: 0 }

/** What several people cost together. */
export function pricesOf(ids: string[]) {
  // Ids unknown to `personOf` drop out; with none left, both kinds count as taken, at 0.
  const prices = ids.filter(personOf).map(priceOf)
  const total = (kind: 'audio_money' | 'video_money') => prices.reduce((sum, price) => sum + price[kind], 0)
  // One refusal is enough: 1007 with 1010 gives video '', though `video_money` still adds up to 9.
  const taken = (kind: 'audio' | 'video') => prices.every(price => price[kind]) ? '1' : ''
  return { audio: taken('audio'), video: taken('video'), audio_money: total('audio_money'), video_money: total('video_money') }
}
