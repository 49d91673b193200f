/** Ways into a circle. */
export interface JoiningEndpoints {
  /** Joins at once, or asks the owner. */
  'POST /circle/apply-to-join': { params: { room_id: string, content: { type: '3', content: string, from: string } }, data: '' }
  /** Paid in coins. `num`: months; `coiled` '1' renews itself. */
  'POST /circle/apply-to-join-money': { params: { room_id: string, money: string | number, coiled: string, num?: string }, data: '' }
  /** Who looks around in a love circle: '0' for themselves, '1' a matchmaker, who shows `qualifications` (paths joined by ","). */
  'POST /circle-love/love-identity': { params: { identity: '0' | '1', qualifications?: string }, data: '' }
}
