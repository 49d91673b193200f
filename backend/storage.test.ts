/*
 * Uploads files over HTTP to a running back end and checks who may store, read and delete them,
 * and how they are served. One helper asks for a key, signs a policy with it and posts to the
 * bucket; the other uploads through the API with a login. Each test starts from a reset world, so
 * `Im/a.mp4` can be taken anew.
 */
import { Buffer } from 'node:buffer'
import { createHmac } from 'node:crypto'
import { expect, it } from 'vitest'
import { sign, useBackend } from './testClient'

const { open, call, signIn } = useBackend()

/** Asks for a key and sends a file to the bucket with it. */
async function put(key: string, { content = '0123456789', until = '2034-01-01', most = 100, secret = '' } = {}, login?: { auth: string }) {
  const { data: { OSSAccessKeyId, OssAccesskeySercet } } = await call('/public/oss-configuration', undefined, login)
  // The bucket holds the file's size against this range: the default content has 10 bytes, so
  // `most = 9` ends in 400.
  const policy = btoa(JSON.stringify({ expiration: until, conditions: [['content-length-range', 1, most]] }))
  // The HMAC covers the Base64 text as it travels, not the JSON inside it.
  const signature = createHmac('sha1', secret || OssAccesskeySercet).update(policy).digest('base64')
  const form = new FormData()
  for (const [name, value] of Object.entries({ key, policy, OSSAccessKeyId, signature, success_action_status: '200' }))
    form.append(name, value)
  form.append('file', new Blob([content]), 'x')
  return (await open('/media/', { method: 'POST', body: form })).status
}

/**
 * `call` sends URL-encoded fields, so a file needs a form of its own. No content type is set,
 * because fetch has to add the boundary.
 */
async function send(path: string, name: string, content: string, login: { auth: string }) {
  const form = new FormData()
  form.append('file_name', name)
  form.append('file', new Blob([content]), 'x')
  return (await open(`/api${path}`, { method: 'POST', headers: { sign: sign(), ...login }, body: form })).json()
}

it('takes what the policy allows, signed with the key that it gave', async () => {
  expect(await put('Im/a.mp4')).toBe(200)
  expect(await put('Im/a.mp4')).toBe(409)
  expect(await put('b', { secret: 'guessed' })).toBe(403)
  expect(await put('b', { until: '2020-01-01' })).toBe(403)
  // `Date.parse` gives NaN here, and NaN is not greater than now, so it counts as expired.
  expect(await put('b', { until: 'someday' })).toBe(403)
  expect(await put('b', { most: 9 })).toBe(400)
  // None of the refused attempts has left a file behind.
  expect((await open('/media/b')).status).toBe(404)
})

it('plays what is the app\'s own, whoever uploads something under its name', async () => {
  await put('sound/5.wav')
  // `sendStored` looks for a recording before it looks among the uploads; otherwise this would
  // read 0123456789.
  expect(await (await open('/media/sound/5.wav')).text()).toMatch(/^RIFF/)
})

it('gives players the part that they ask for, and a still of a video', async () => {
  await put('Im/a.mp4')
  const part = async (range: string) => {
    const answer = await open('/media/Im/a.mp4', { headers: { range } })
    return [answer.status, answer.headers.get('content-range'), await answer.text()]
  }
  // Both ends of a range count: 0-1 becomes `slice(0, 2)`.
  expect(await part('bytes=0-1')).toEqual([206, 'bytes 0-1/10', '01'])
  expect(await part('bytes=7-')).toEqual([206, 'bytes 7-9/10', '789'])
  // The first byte asked for equals the size, so nothing is left to send.
  expect(await part('bytes=10-')).toEqual([416, 'bytes */10', ''])
  expect(await (await open('/media/Im/a.mp4?x-oss-process=video/snapshot,t_5000,m_fast')).text()).toContain('<svg')
})

it('never serves an upload as a page of the app', async () => {
  const login = await signIn()
  const script = '<svg xmlns="http://www.w3.org/2000/svg"><script>alert(1)</script></svg>'
  // The type follows the extension, whatever its case, and not the content: the script in `x.png`
  // goes out as a PNG.
  for (const [name, type] of [['x.html', 'application/octet-stream'], ['x.SVG', 'image/svg+xml'], ['x.png', 'image/png'], ['../x', 'application/octet-stream']] as const) {
    const { data } = await send('/public/dow', name, script, login)
    for (const base of ['/api/', '/media/']) {
      const { status, headers } = await open(base + data)
      expect([status, headers.get('content-type'), headers.get('x-content-type-options')]).toEqual([200, type, 'nosniff'])
      // Anchored at the end, so that a permission after `sandbox`, such as `allow-scripts`, would
      // fail.
      expect(headers.get('content-security-policy')).toMatch(/sandbox$/)
    }
  }
})

it('stores pictures sent as text, and nothing else', async () => {
  const { code, data } = await call('/public/dow64', { image: `data:image/png;base64,${Buffer.from('pixels').toString('base64')}` })
  expect([code, await (await open(`/api/${data}`)).text()]).toEqual(['200', 'pixels'])
  for (const image of ['data:text/html;base64,PGI+', 'data:image/svg+xml;base64,PGI+', ''])
    expect((await call('/public/dow64', { image })).code).toBe('2001')
})

it('deletes a file only for who uploaded it', async () => {
  const [lin, jie] = [await signIn(1), await signIn(2)]
  const { data: { url } } = await send('/chat/chat-upload-img', 'a.png', 'x', lin)
  await put('Im/a.mp4', {}, lin)
  for (const path of [url, 'http://phone.example/media/Im/a.mp4']) {
    expect((await call('/public/delete', { url: path }, jie)).code).toBe('2001')
    expect((await call('/public/delete', { url: path }, lin)).code).toBe('200')
    // Once the file is gone, its owner gets the same answer as a stranger.
    expect((await call('/public/delete', { url: path }, lin)).code).toBe('2001')
  }
})
