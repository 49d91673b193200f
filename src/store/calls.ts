import type { useCallStore } from './modules/tencentCallTool'

let loading: Promise<typeof useCallStore> | undefined
let use: typeof useCallStore | undefined
let loadService = async (): Promise<unknown> => undefined

async function load() {
  const [module] = await Promise.all([import('./modules/tencentCallTool'), loadService()])
  return use = module.useCallStore
}

/** Calls load with the first person who signs in: a guest's first page does not wait for them. */
export const calls = {
  /** The real-time service lies above the stores. */
  setUp(service: typeof loadService) {
    loadService = service
  },

  async get(): Promise<ReturnType<typeof useCallStore>> {
    loading ??= load()
    // Without a network, the next one tries again.
    loading.catch(() => loading = undefined)
    return (await loading)()
  },

  /** Nothing while nobody can be in a call. */
  now: (): ReturnType<typeof useCallStore> | undefined => use?.(),
}
