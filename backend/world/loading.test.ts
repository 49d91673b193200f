import { expect, it, vi } from 'vitest'

const modules = import.meta.glob(['./**/*.ts', '!./**/*.test.ts'])

// Tables fill while their module loads: in a circle of modules one finds another's still empty.
it('each module can be loaded first', async () => {
  const broken: string[] = []
  for (const [file, load] of Object.entries(modules)) {
    vi.resetModules()
    await load().catch(error => broken.push(`${file}: ${error}`))
  }
  expect(broken).toEqual([])
})
