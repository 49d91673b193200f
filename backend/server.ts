/*
 * Serves the app's API, its media, the map, the face page and the dev calls from one HTTP handler,
 * and passes socket upgrades on. The first part of the path picks the branch; API calls go through
 * answer, which applies any rule set for a test, and then through call, which checks signature,
 * time and login before the route's handler runs. Refusals become ordinary replies, while other
 * errors travel up to handle and set the HTTP status. handle and upgrade can be plugged into
 * another server, or listen starts one for them.
 */
import type { IncomingMessage, ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import type { Duplex } from 'node:stream'
import type { Endpoint } from './handler'
import type { SigningKeys } from './signature'
import { once } from 'node:events'
import { createServer } from 'node:http'
import { setTimeout as wait } from 'node:timers/promises'
import { openPaths } from '../contract'
import { local } from '../contract/local'
import { devCall, nextRule, noteArrival } from './dev'
import { facePage } from './facePage'
import { readBody, readFields } from './form'
import { Refusal, refuse, Reply } from './handler'
import { userOf } from './logins'
import { mapService } from './map'
import { picture } from './pictures'
import { routes } from './routes'
import { agreementPage } from './routes/public'
import { isFresh, isSigned } from './signature'
import { upgrade as upgradeSocket } from './sockets'
import { putObject, sendStored } from './storage'
import { upgradeRoom } from './world/calls/rooms'
import { keepTime } from './world/duties'

export { keysOf } from './signature'

/** The back end without Vite. All back ends of a process share one world. */
export function createBackend(keys: SigningKeys = local) {
  async function handle(request: IncomingMessage, response: ServerResponse) {
    const url = new URL(`http://local${request.url}`)
    // '/api/home/info' gives root 'api' and path '/home/info'. Without a match root stays
    // undefined and the request ends up at sendFile with an empty path.
    const [, root, path = ''] = url.pathname.match(/^\/(api|media|dev|map|face)(\/.*)$/) ?? []
    try {
      // A falsy reply means that the service has no answer of its own, and the request goes on to
      // the branches below.
      const reply = root === 'dev' ? await devCall(request, url) : root === 'map' && mapService(url)
      if (reply)
        sendJson(response, reply)
      else if (root === 'api' && Object.hasOwn(routes, `${request.method} ${path}`))
        await answer(request, response, path, url)
      // Shared links start at the server and name a page of the app behind it.
      else if (root === 'api' && path === '/')
        response.writeHead(302, { location: '/' }).end()
      else if (root === 'face')
        facePage(request, response, path)
      else if (root === 'media' && request.method === 'POST')
        response.writeHead(putObject(await readBody(request))).end()
      else
        await sendFile(request, response, decodeURIComponent(path ?? ''))
    }
    catch (error) {
      // Text that does not parse, or an address with broken percent encoding, counts as the
      // sender's mistake; everything else is a 500 and is logged.
      response.statusCode = error instanceof SyntaxError || error instanceof URIError ? 400 : 500
      if (response.statusCode === 500)
        console.error(request.method, request.url, error)
      response.setHeader('content-type', 'text/plain; charset=utf-8')
      response.end(String(error))
    }
  }

  async function answer(request: IncomingMessage, response: ServerResponse, path: string, url: URL) {
    const fields = request.method === 'GET' ? readFields(url.searchParams) : await readBody(request)
    // Noted before any rule is looked up, so that tests also find the requests whose answer gets
    // lost.
    noteArrival({ method: request.method!, path, headers: request.headers, fields, time: Date.now() })

    const rule = nextRule(path)
    // With done the handler really runs although its answer may be lost or replaced: the change is
    // made, and the app does not hear of it. The result is kept so that the handler does not run a
    // second time below.
    const done = rule?.done && await call(request, path, fields)
    if (rule?.delay)
      await wait(rule.delay)
    if (rule?.drop) {
      // A body that nobody can read: where a connection ends, browsers may ask again by themselves.
      response.writeHead(200, { 'transfer-encoding': 'chunked' }).flushHeaders()
      // A chunk has to begin with its length in hexadecimal. 'lost' is no number, so the client
      // fails while reading the body, after it has received a 200.
      return void request.socket.write('lost\r\n')
    }
    // Compared with undefined so that null or an empty text still counts as a reply. A status
    // alone, such as 502, sends an empty body.
    if (rule?.status || rule?.reply !== undefined) {
      response.statusCode = rule.status ?? 200
      return typeof rule.reply === 'string' ? response.end(rule.reply) : sendJson(response, rule.reply)
    }

    // A 200 from /live-chat/ goes out as "200", one from /home/ as the number 200.
    const { code, msg, data } = done || await call(request, path, fields)
    // As in real life, some families write their codes as text.
    sendJson(response, { code: /^\/(?:live-chat|public)\//.test(path) ? String(code) : code, msg, data })
  }

  // Takes params that are already read, because the body of a request can be read just once. A
  // Refusal becomes a Reply here, so the HTTP status stays 200 and the code stands in the body.
  async function call(request: IncomingMessage, path: string, params: unknown): Promise<Reply<unknown>> {
    try {
      // An absent header becomes the text 'undefined', which fails the signature check like any
      // wrong one.
      const sign = String(request.headers.sign)
      if (!isSigned(sign, keys))
        refuse(2003, '签名错误')
      if (!isFresh(sign))
        refuse(2001, '手机时间不准确，请在系统设置中打开“自动设置时间”后再试')
      const token = String(request.headers.auth ?? '')
      const user = userOf(token)
      // Open paths go on without a user, even with an ended login, so their handlers must cope
      // with user being undefined. The token merely decides which of the two messages is sent.
      if (!user && !openPaths.some(open => path.startsWith(open)))
        refuse(530, token ? '登录已过期' : '请先登录')
      keepTime()
      const handler = routes[`${request.method} ${path}` as Endpoint] as unknown as (call: object) => unknown
      const result: unknown = await handler({ user, params, token, origin: `http://${request.headers.host}` })
      // Handlers may return plain data, which gets the code 200, or a Reply of their own when they
      // need another code or message.
      return result instanceof Reply ? result : new Reply(200, result, '操作成功！')
    }
    catch (error) {
      if (error instanceof Refusal)
        return error.reply
      // Left to the catch in handle, which answers with 400 or 500.
      throw error
    }
  }

  const upgrade = (request: IncomingMessage, stream: Duplex, head: Buffer) =>
    (request.url?.startsWith('/rooms') ? upgradeRoom : upgradeSocket)(request, stream, head)

  return {
    handle,
    upgrade,
    /** Starts on a free port of its own. */
    async listen() {
      const server = createServer(handle).on('upgrade', upgrade)
      // Port 0 lets the system choose a free one, and its number is known only once the server is
      // listening.
      await once(server.listen(0, '127.0.0.1'), 'listening')
      return {
        url: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
        // close alone would wait for connections that clients keep open, so these are ended as
        // well.
        close: () => server.close().closeAllConnections(),
      }
    },
  }
}

function sendJson(response: ServerResponse, body: unknown) {
  response.setHeader('content-type', 'application/json; charset=utf-8')
  response.end(JSON.stringify(body))
}

/** Pictures are drawn as SVG, whatever the address says, and agreements are pages. */
async function sendFile(request: IncomingMessage, response: ServerResponse, path: string) {
  // The path still has its leading slash here; pictures and stored files are looked up without it.
  const page = agreementPage(path)
  // Players get the film, everybody else its first picture.
  const file = page ?? (request.headers['sec-fetch-dest'] === 'video' ? undefined : picture(path.slice(1)))
  if (file === undefined) {
    // Stored files come last, after agreements and drawn pictures, and 404 is sent just when there
    // is none of that name either.
    if (!await sendStored(request, response, path.slice(1)))
      response.writeHead(404).end()
    return
  }
  response.setHeader('content-type', page ? 'text/html; charset=utf-8' : 'image/svg+xml')
  // 3600 seconds: clients may reuse a page or picture for an hour without asking again.
  response.setHeader('cache-control', 'max-age=3600')
  response.end(file)
}
