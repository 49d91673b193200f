import type { PublicEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import { refuse } from '../handler'
import { agreements, reportNotice } from '../world/agreements'

export const open: Handlers<keyof PublicEndpoints> = {
  'GET /public/get-user-agreement': ({ params }) =>
    Object.hasOwn(agreements, params.code) ? agreements[params.code] : refuse(2001, '协议不存在'),
}

const pages = new Map([['/agreements/user', agreements[1]], ['/agreements/report', reportNotice]])

/** The agreements that the app shows as web pages. */
export function agreementPage(path: string) {
  const text = pages.get(path)
  return text && `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<style>body { margin: 0; padding: 20px; font: 15px/1.7 system-ui, sans-serif; color: #4e5969 } h2, h3 { color: #0e151d; line-height: 1.4 }</style>
${text}`
}
