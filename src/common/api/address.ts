import { $config } from '@/settings'

/** The address of an API path. The login travels with the request, so a path must not be able to leave the API. */
export function apiUrl(path: string): string {
  const url = `${$config.baseUrl}${path}`
  // Read as the browser will: a path can hold `../`, in more than one spelling.
  if (!path.startsWith('/') || !new URL(url).href.startsWith(new URL(`${$config.baseUrl}/`).href))
    throw new Error('A request may only go to the configured API')
  return url
}
