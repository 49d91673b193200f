/*
 * Serves a page that plays a face check and receives its result at the same URL. A GET returns the
 * page, or a notice if the face id isn't known. The page's button shows three prompts and then
 * sends a POST, which calls `recognize`; the status tells the script whether to message its parent
 * window or show that the link has expired.
 */
import type { IncomingMessage, ServerResponse } from 'node:http'
import { font } from './pictures/icons'
import { isFace, recognize } from './world/people/identities'

/** The outside service that compares faces. It tells the server how it went, and then its host that it has finished. */
export function facePage(request: IncomingMessage, response: ServerResponse, path: string) {
  const face = path.slice(1)
  if (request.method === 'POST') {
    // The script looks only at `ok`: 204 counts as success, 404 as an expired link.
    response.writeHead(recognize(face) ? 204 : 404).end()
    // Headers are already sent here; going on to `setHeader` would throw.
    return
  }
  response.setHeader('content-type', 'text/html; charset=utf-8')
  response.end(isFace(face) ? page : '<!doctype html><meta charset="utf-8"><p style="padding: 40px; text-align: center">链接已失效，请返回后重试')
}

/**
 * The ring fills in 2.4 s, the length of three prompts of 800 ms, so change both together. A
 * missing or refused camera leaves `camera` without a stream, hence the `?.` before its tracks are
 * stopped. The semicolon after `wait(600)` is needed: the next line opens with a parenthesis and
 * would be read as a call.
 */
const page = `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width, viewport-fit=cover">
<title>人脸识别</title>
<style>
body { display: flex; flex-direction: column; align-items: center; min-height: 100vh; padding: 32px 24px calc(env(safe-area-inset-bottom) + 32px); margin: 0; box-sizing: border-box; font: 16px/24px ${font}; color: #0e151d; text-align: center; background: #f6f7f9 }
h1 { margin: 0; font-size: 20px; line-height: 28px }
p { margin: 4px 0 32px; font-size: 14px; line-height: 20px; color: #4e5969 }
.frame { position: relative; width: 264px; height: 264px }
video, .nobody { position: absolute; inset: 12px; width: 240px; height: 240px; object-fit: cover; background: #e2f9f6; border-radius: 50%; transform: scaleX(-1) }
.ring { position: absolute; inset: 0; width: 264px; transform: rotate(-90deg) }
.ring circle { fill: none; stroke: #d5dae1; stroke-width: 4 }
.ring .way { stroke: #15ddc5; stroke-linecap: round; stroke-dasharray: 1; stroke-dashoffset: 1 }
.running .way { stroke-dashoffset: 0; transition: stroke-dashoffset 2.4s linear }
output { display: block; height: 24px; margin: 24px 0 auto; font-weight: 600 }
button { width: 100%; height: 44px; font: inherit; font-weight: 600; color: #053b35; background: #15ddc5; border: 0; border-radius: 22px }
button:disabled { color: #5f6975; background: #e8ebef }
</style>
<h1>请正对手机，露出完整的脸</h1><p>保持光线明亮，不要戴帽子和墨镜</p>
<div class="frame">
  <svg class="nobody" viewBox="0 0 240 240" fill="#9adfd5"><circle cx="120" cy="96" r="42"/><path d="M36 240c0-54 36-84 84-84s84 30 84 84z"/></svg>
  <video autoplay muted playsinline hidden></video>
  <svg class="ring" viewBox="0 0 264 264"><circle cx="132" cy="132" r="130"/><circle class="way" cx="132" cy="132" r="130" pathLength="1"/></svg>
</div>
<output></output>
<button>开始识别</button>
<script>
const [video, words, button] = ['video', 'output', 'button'].map(name => document.querySelector(name))
const wait = time => new Promise(resolve => setTimeout(resolve, time))
// Without a camera the page shows somebody all the same.
const camera = navigator.mediaDevices?.getUserMedia({ video: { facingMode: 'user' } }).then(stream => {
  video.srcObject = stream
  video.hidden = false
  return stream
}).catch(() => {})
button.onclick = async () => {
  button.disabled = true
  document.body.className = 'running'
  for (const word of ['请眨眨眼', '请张张嘴', '请点点头']) {
    words.textContent = word
    await wait(800)
  }
  const { ok } = await fetch(location.href, { method: 'POST' })
  words.textContent = ok ? '识别完成' : '链接已失效，请返回后重试'
  if (!ok)
    return
  await wait(600);
  (await camera)?.getTracks().forEach(track => track.stop())
  parent.postMessage('finished', '*')
}
</script>`
