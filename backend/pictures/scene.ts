/*
 * Draws covers and badges as SVG strings from short names for shape, ground and emoji. Both
 * functions check the names against the tables first, then place the emoji, and give no picture
 * when one of them is unknown. They share the gradient from slope, whose id the paths refer to, so
 * that id and those references must change together.
 */
import type { Ground, Shape } from './address'
import { grounds, shapes } from './address'
import { emojiAt, svg } from './icons'

function shadow(deep: string) {
  // The filter area is widened because the shadow would be cut off otherwise: it reaches about 12
  // + 3 * 14 = 54 below, while the default margin of 10% is only 28 on an emoji of 280.
  return `<filter id="shadow" x="-30%" y="-30%" width="160%" height="160%">
<feDropShadow dy="12" stdDeviation="14" flood-color="${deep}" flood-opacity=".5"/></filter>`
}
function slope(light: string, deep: string) {
  return `<linearGradient id="ground" x2=".6" y2="1"><stop stop-color="${light}"/><stop offset="1" stop-color="${deep}"/></linearGradient>`
}

/** A cover: emoji over hills of light. */
export function drawScene([shape = '', ground = '', emoji = '']: string[]) {
  // A second emoji may follow an underscore; what comes after another underscore is ignored.
  const [first = '', second] = emoji.split('_')
  if (!Object.hasOwn(shapes, shape) || !Object.hasOwn(grounds, ground))
    return undefined
  const [width, height] = shapes[shape as Shape]
  const [light, deep] = grounds[ground as Ground]
  const middle = emojiAt(first, width / 2 - 140, height / 2 - 150, 280)
  // An empty string means that no second emoji was asked for, undefined that its name is unknown.
  // The check below lets the first pass and refuses the whole cover for the second.
  const corner = second ? emojiAt(second, width - 130, 44, 90) : ''
  // A wave filled down to the lower edge. With a depth of 70 it dips 28 below its start at 65% of
  // the width and ends 42 above it on the right.
  const wave = (top: number, depth: number, opacity: number) =>
    `<path fill="#fff" opacity="${opacity}" d="M0 ${top}C${width * 0.25} ${top - depth} ${width * 0.4} ${top + depth} ${width * 0.65} ${top + depth * 0.4}S${width * 0.9} ${top - depth} ${width} ${top - depth * 0.6}V${height}H0Z"/>`
  return middle && corner !== undefined
    ? svg(width, height, `<defs>${slope(light, deep)}${shadow(deep)}</defs>
<path fill="url(#ground)" d="M0 0h${width}v${height}H0z"/>
<circle cx="${width * 0.88}" cy="${height * 0.12}" r="${width * 0.33}" fill="#fff" opacity=".14"/>
${wave(height * 0.68, 70, 0.16)}${wave(height * 0.84, 50, 0.2)}
<g filter="url(#shadow)">${middle}</g>${corner}`)
    : undefined
}

/** A circle's picture: one emoji on a pale ground. */
export function drawBadge([ground = '', emoji = '']: string[]) {
  if (!Object.hasOwn(grounds, ground))
    return undefined
  const [light, deep] = grounds[ground as Ground]
  const middle = emojiAt(emoji, 53, 53, 134)
  // The white layer beneath makes the half-transparent ground pale instead of see-through. The
  // emoji is centred: 53 + 134 / 2 = 120.
  return middle && svg(240, 240, `<defs>${slope(light, deep)}</defs>
<path fill="#fff" d="M0 0h240v240H0z"/><path fill="url(#ground)" opacity=".45" d="M0 0h240v240H0z"/>${middle}`)
}
