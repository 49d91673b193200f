import { readdirSync, readFileSync } from 'node:fs'

const folder = new URL('./covers/', import.meta.url)
const names = readdirSync(folder)

export const readCover = (name: string) => names.includes(`${name}.svg`) ? readFileSync(new URL(`${name}.svg`, folder), 'utf8') : undefined
