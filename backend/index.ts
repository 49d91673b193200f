import type { IncomingMessage, Server } from 'node:http'
import type { Duplex } from 'node:stream'
import type { Plugin, PreviewServer, ViteDevServer } from 'vite'
import type * as BackendServer from './server'
import { fileURLToPath } from 'node:url'
import { runnerImport } from 'vite'

const entry = fileURLToPath(new URL('./server.ts', import.meta.url))

/**
 * The local back end inside the dev server and the preview: `/api`, `/media`, `/map`, `/face`, `/socket`, `/rooms` and `/dev`.
 * It loads with the first call.
 */
export function backend(): Plugin {
  return {
    name: 'zolvan-backend',
    configureServer(server) {
      attach(server, () => server.ssrLoadModule(entry) as Promise<typeof BackendServer>)
    },
    /** A changed file begins the world anew, and the app with it: with half of the old one, seeded money would be booked twice. */
    hotUpdate({ modules, server }) {
      if (this.environment.name === 'ssr' && modules.length)
        void server.restart()
    },
    configurePreviewServer(server) {
      let loaded: Promise<typeof BackendServer> | undefined
      attach(server, () => loaded ??= runnerImport<typeof BackendServer>(entry, { configFile: false }).then(({ module }) => module))
    },
  }
}

function attach({ config, middlewares, httpServer }: ViteDevServer | PreviewServer, load: () => Promise<typeof BackendServer>) {
  const current = async () => {
    const { createBackend, keysOf } = await load()
    return createBackend(keysOf(config.env))
  }
  middlewares.use((request, response, next) => {
    if (/^\/(?:api|media|dev|map|face)\//.test(request.url ?? ''))
      current().then(backend => backend.handle(request, response)).catch(next)
    else
      next()
  })
  const server = httpServer as Server | null
  server?.on('upgrade', (request: IncomingMessage, stream: Duplex, head: Buffer) => {
    // Every other upgrade, hot reload among them, is left to its owner.
    if (['/socket', '/rooms'].includes(request.url?.split('?')[0] ?? ''))
      current().then(backend => backend.upgrade(request, stream, head)).catch(() => stream.destroy())
  })
}
