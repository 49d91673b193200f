import type { Server } from 'node:http'
import type { Plugin, PreviewServer, ViteDevServer } from 'vite'
import { local } from '../contract/local'
import { createBackend } from './server'

export { createBackend } from './server'
export { push } from './sockets'

/** The local back end inside the dev server and the preview: `/api`, `/media`, `/socket` and `/dev`. */
export function backend(): Plugin {
  function attach({ config, middlewares, httpServer }: ViteDevServer | PreviewServer) {
    const { handle, serveSockets } = createBackend({
      signSaltHead: config.env.VITE_SIGN_SALT_HEAD ?? local.signSaltHead,
      signSaltTail: config.env.VITE_SIGN_SALT_TAIL ?? local.signSaltTail,
      signAppKey: config.env.VITE_SIGN_APP_KEY ?? local.signAppKey,
    })
    middlewares.use(handle)
    if (httpServer)
      serveSockets(httpServer as Server)
  }
  return { name: 'zolvan-backend', configureServer: attach, configurePreviewServer: attach }
}
