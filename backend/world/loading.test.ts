/*
 * Reads the non-test modules in and below this folder, maps each to its relative imports, and
 * walks that map depth first, noting every circle it closes.
 */
import { readdirSync, readFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { expect, it } from 'vitest'

const world = import.meta.dirname
const modules = readdirSync(world, { recursive: true, encoding: 'utf8' }).filter(file => file.endsWith('.ts') && !file.endsWith('.test.ts'))
const needs = new Map(modules.map((file) => {
  // Type imports are skipped: they are gone at run time and load nothing.
  const imports = readFileSync(join(world, file), 'utf8').matchAll(/^(?:import|export) (?!type)[^']*'(\.[^']+)'/gm)
  return [file, [...imports].map(([, path]) => `${join(dirname(file), path!)}.ts`)]
}))

// Tables fill while their module loads: in a circle of modules one finds another's still empty.
it('no module needs itself, also through others', () => {
  const circles: string[] = []
  const seen = new Set<string>()
  function follow(file: string, way: string[]) {
    if (way.includes(file))
      circles.push([...way.slice(way.indexOf(file)), file].join(' > '))
    else if (!seen.has(file))
      needs.get(file)?.forEach(next => follow(next, [...way, file]))
    seen.add(file)
  }
  modules.forEach(file => follow(file, []))
  expect(circles).toEqual([])
  // Without this a pattern that matches nothing would pass, since no imports make no circles.
  expect(needs.get('feed/feed.ts')).toContain('table.ts')
})
