import type { Envelope, InvitationAnswers } from '@contract'
import { $http } from '@/common/api/api'

/** The endpoint answers something else for each code. */
export function readInvitation<C extends '' | '1' | '2' | '3'>(code: C) {
  return $http.get('/home/my-invitation-code', code ? { code } : {}) as Promise<Envelope<InvitationAnswers[C]>>
}
