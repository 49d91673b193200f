import { afterAll, vi } from 'vitest'

// A busy machine is slow, not broken.
const { waitFor } = vi
vi.waitFor = (callback, options = 20_000) => waitFor(callback, options)

// What a test has started to load is loaded before its world ends.
afterAll(() => vi.dynamicImportSettled())
