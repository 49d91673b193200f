import type { Data, Envelope, Method, Params, Path } from '@contract'
import { dated } from '@/common/asOf'
import { isUnsent } from '@/common/feedback'
import { token } from '@/common/storage'
import { isObject } from '@/common/tool/data'
import { request } from '@/phone/http'
import { pages } from '@/phone/pages'
import { $config } from '@/settings'
import { apiUrl } from './address'
import { toForm } from './form'
import { defaultHeader } from './header'
import { neat } from './neat'
import { answeredWell, checkNetwork, networkAnswered, offline } from './offline'
import { handleReplyCode } from './replyCodes'

/** Resolves with the reply; rejects with it as well, or without a reason when the user has already been told. */
async function send(method: Method, path: string, data: object): Promise<Envelope<never>> {
  const url = apiUrl(path)
  const headers = defaultHeader($config.request[method === 'GET' ? 'get' : 'post'].header)
  const form = toForm(data)
  const asked = performance.now()
  const page = pages.top
  let answer
  try {
    answer = await request(method === 'GET'
      ? { url: form ? `${url}${url.includes('?') ? '&' : '?'}${form}` : url, method, headers }
      : { url, method, headers, body: form })
  }
  catch (failure) {
    void checkNetwork()
    throw method === 'POST' && isUnsent(failure) ? { ...failure as object, msg: `${offline}，没有提交` } : failure
  }
  networkAnswered()
  const current = headers.auth === (token.get() || '')
  // Meant for somebody who has left: not a word of it reaches the next person.
  if (headers.auth && !current)
    throw undefined
  const body = parse(answer.text)
  // No words for the user in there: callers have their own.
  if (answer.status !== 200)
    throw { code: answer.status, msg: '', data: body }
  // A refusal tells in its data what to do about it.
  const reply = (isObject(body) ? { ...body, data: neat(body.data) } : body) as Envelope<never>
  dated(handleReplyCode(reply, { withLogin: !!headers.auth, current, page }).data, asked)
  answeredWell()
  return reply
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text)
  }
  catch {
    return text
  }
}

/** The one road to the back end. */
export const $http = {
  get: <P extends Path<'GET'>>(path: P, data: Params<'GET', P>): Promise<Envelope<Data<'GET', P>>> => send('GET', path, data as object),
  post: <P extends Path<'POST'>>(path: P, data: Params<'POST', P>): Promise<Envelope<Data<'POST', P>>> => send('POST', path, data as object),
  defaultHeader,
}
