import { readdirSync, readFileSync } from 'node:fs'

const folder = new URL('./films/', import.meta.url)
const names = readdirSync(folder)

/** A short film over one of the illustrated covers, for `cover/kayak.mp4`. */
export function film(path: string): Blob | undefined {
  const name = path.replace(/^cover\//, '')
  return names.includes(name) ? new Blob([readFileSync(new URL(name, folder))]) : undefined
}
