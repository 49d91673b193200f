import { $config } from '@/settings'

/** The address of an API path. The login travels with the request, so a path must not be able to leave the server. */
export function apiUrl(path: string): string {
  const base = new URL($config.baseUrl)
  const url = `${$config.baseUrl}${path}`
  if (!path.startsWith('/') || new URL(url).origin !== base.origin)
    throw new Error('A request may only go to the configured server')
  return url
}
