import { readdirSync, readFileSync } from 'node:fs'

/** Covers of this world, and those that the app itself has for sports. */
const files = new Map(['./covers/', '../../public/pictures/sports/']
  .map(folder => new URL(folder, import.meta.url))
  .flatMap(folder => readdirSync(folder).map(name => [name.replace('.svg', ''), new URL(name, folder)] as const)))

export function readCover(name: string) {
  const file = files.get(name)
  return file && readFileSync(file, 'utf8')
}
