import { afterAll, vi } from 'vitest'

// What a test has started to load is loaded before its world ends, however busy the machine.
afterAll(() => vi.dynamicImportSettled())
