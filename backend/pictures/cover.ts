import { readdirSync, readFileSync } from 'node:fs'

/** Covers of this world, and those that the app itself has for sports. */
const files = new Map(['./covers/', '../../public/pictures/sports/']
  .map(folder => new URL(folder, import.meta.url))
  .flatMap(folder => readdirSync(folder).map(name => [name.replace('.svg', ''), new URL(name, folder)] as const)))

export function readCover(name: string) {
  const file = files.get(name)
  return file && readFileSync(file, 'utf8')
}

/** A cover within another picture; `top`: where on it, 1000 high, what is shown begins. */
export function coverAt(name: string, x: number, y: number, width: number, height: number, top = 0) {
  return readCover(name)!.replace(/^<svg[^>]*>/, `<svg x="${x}" y="${y}" width="${width}" height="${height}" viewBox="0 ${top} 800 ${Math.round(800 * height / width)}" preserveAspectRatio="xMidYMid slice">`)
}
