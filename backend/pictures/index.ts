/*
 * Turns a server path into an SVG: the address is cleaned, looked up among the pictures already
 * drawn, and otherwise handed to the drawer that its first part names.
 */
import { drawBanner, drawTile } from './banner'
import { readCover } from './cover'
import { drawFace } from './face'
import { emojiAt, svg } from './icons'
import { drawPoster, drawReward } from './poster'
import { drawCircleCode } from './qrCode'
import { drawBadge, drawScene } from './scene'
import { drawStatic } from './static'

const drawn = new Map<string, string>()

/** The SVG behind a server path; `undefined` when there is no such picture. */
export function picture(address: string): string | undefined {
  // Addresses may end in orders to a picture service: `a.png!thumb`.
  const path = address.replace(/[!@][^/]*$/, '').replace(/^\/+/, '').replace(/\.\w+$/, '')
  // The ending is gone by now, so `cover/picnic.png` and `cover/picnic.mp4` share one entry. Only
  // pictures that exist are kept; a path without one is tried anew each time.
  const svg = drawn.get(path) ?? draw(path)
  if (svg)
    drawn.set(path, svg)
  return svg
}

function draw(path: string) {
  // An unknown kind matches no case and gives `undefined`.
  const [kind, ...rest] = path.split('/')
  switch (kind) {
    case 'face': return drawFace(rest.join('/'))
    case 'cover': return readCover(rest.join('/'))
    case 'banner': return drawBanner(rest.join('/'))
    case 'tile': return drawTile(rest.join('/'))
    case 'qr': return drawCircleCode(rest.join('/'))
    case 'badge': return drawBadge(rest)
    case 'poster': return drawPoster(rest)
    case 'points': return drawReward(rest)
    case 'gift': return drawGift(rest.join('/'))
    case 'scene': return drawScene(rest)
    case 'static': return drawStatic(rest.join('/'))
  }
}

function drawGift(name: string) {
  // Without such an emoji there is no body, and so no empty picture either.
  const body = emojiAt(name, 0, 0, 320)
  return body && svg(320, 320, body)
}
