import { icons } from '@iconify-json/ph'
import svg2ttf from 'svg2ttf'
import SvgPath from 'svgpath'

/** Units of the font in a pixel of an icon: letters know no fractions. */
const FINE = 8
const size = icons.width! * FINE

/** Behind the private codes that the app itself uses. */
const codes = new Map(Object.keys(icons.icons).map((name, index) => [name, 0xF0000 + index]))

/** Letters that draw icons: one font costs the phone less than a small document for each of them. */
export function iconFont(family: string) {
  const drawn = new Map<number, string>()
  return {
    /** The letter of an icon, by the code that it has or shall have; nothing when there is no such icon. */
    letter(name: string, code = codes.get(name)) {
      // Joined, a line that begins with a relative step would start at the end of the one before.
      const lines = Array.from(icons.icons[name]?.body.matchAll(/ d="([^"]+)"/g) ?? [], ([, line = '']) => SvgPath(line).abs().toString())
      if (!code || !lines.length)
        return
      drawn.set(code, lines.join(''))
      return `"\\${code.toString(16)}"`
    },

    css() {
      const glyphs = Array.from(drawn, ([code, line]) => `<glyph unicode="&#${code};" d="${SvgPath(line).scale(FINE, -FINE).translate(0, size).round(0)}"/>`)
      const svg = `<svg xmlns="http://www.w3.org/2000/svg"><defs><font id="${family}" horiz-adv-x="${size}"><font-face font-family="${family}" units-per-em="${size}" ascent="${size}" descent="0"/><missing-glyph/>${glyphs.join('')}</font></defs></svg>`
      // Always the same bytes for the same icons.
      const { buffer } = svg2ttf(svg, { ts: 0 })
      return `@font-face{font-family:${family};src:url(data:font/ttf;base64,${Buffer.from(buffer).toString('base64')})}`
    },
  }
}
