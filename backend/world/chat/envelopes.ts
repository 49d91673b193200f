import type { ChatType, GiftEnvelope } from '../../../contract'
import type { Message } from './chats'
import { table } from '../table'
import { membersOf } from './chats'
import { titled } from './gifts'

/** Pieces that a group's or room's members take, one each. */
export interface Envelope { id: string, message_id: string, type: ChatType, to: string, from: string, gift: string, num: number, claims: string[], seen: string[], expired: boolean }

/** The one in the badminton room is long over. */
export const envelopes = table<Envelope>(() => [
  { id: '1', message_id: '', type: 'room', to: '201', from: '1002', gift: titled('小蛋糕').id, num: 5, claims: ['1004', '1008'], seen: [], expired: true },
])

/** Envelopes of a conversation in which a piece may be left for this member, who has not been led to them yet. */
export function envelopesFor(reader: string, type: ChatType, to: string) {
  return envelopes.filter(({ num, claims, seen, expired, from, ...place }) =>
    place.type === type && place.to === to && from !== reader && !expired && claims.length < num && !claims.includes(reader) && !seen.includes(reader) && membersOf(type, to, reader).includes(reader))
}

/** An envelope's payload for one of its readers: what is left, and whether they have taken a piece. */
export function envelopeFor({ bz }: Message, reader: string) {
  const payload = JSON.parse(bz) as Partial<GiftEnvelope>
  const envelope = envelopes.find(({ id }) => id === payload.red_envelope_gift_id)
  return envelope
    ? JSON.stringify({
        ...payload,
        surplus_num: envelope.num - envelope.claims.length,
        ...envelope.claims.includes(reader) && { gift_collection: '1' },
        ...envelope.expired && { giftReceiveExpired: '1' },
      })
    : bz
}
