import type { Params } from '@contract'
import { $http } from './api'

/** Sends an SMS code. Only code 2002 says that one is on its way; every other answer rejects. */
export async function shortMessage({ tel, pke, ...more }: Params<'POST', '/public/short-message'>) {
  const reply = await $http.post('/public/short-message', { tel, pke, ...more })
  if (Number(reply.code) !== 2002)
    throw reply
  return reply
}

export const shortEmailMessage = (params: Params<'POST', '/public/send-email'>) => $http.post('/public/send-email', params)

/** Puts a person on the user's blacklist. */
export const pullBlackUser = (id: string) => $http.post('/resource/report', { id, type: 1 })
