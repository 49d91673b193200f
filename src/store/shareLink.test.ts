/*
 * Feeds copied messages to `parserShareUlr` and checks which page opens, if any, and whether the
 * clipboard was emptied.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { pages } from '@/phone/pages'
import { phone } from '@/phone/simulate'
import { useSessionStore } from './session'

vi.mock('@/common/api/api')
const redirect = vi.spyOn(pages, 'redirect').mockResolvedValue(true)

beforeEach(() => {
  vi.clearAllMocks()
  setActivePinia(createPinia())
})

const intro = '【长按复制此消息，打开Zolvan即可查看该分享】\n 分享来源：招募分享 \n'
const page = '/pages/subPack/index/details?type=share&token='

// `YWJj` is Base64 for `abc`; `5L2g` holds three bytes, which the address carries as `%E4%BD%A0`.
// Of these rows only the last, without the app's name, leaves the clipboard alone.
it.each([
  ['in brackets', `${intro} SHARE：（YWJj）`, `${page}abc`, ''],
  ['in quotes', `${intro} share：'5L2g'`, `${page}%E4%BD%A0`, ''],
  ['that is no Base64', `${intro} SHARE：（&）`, undefined, ''],
  ['of another kind', '打开Zolvan即可查看该分享', undefined, ''],
  ['for another app', '查看该分享 SHARE：（YWJj）', undefined, 'kept'],
])('reads a shared link %s', async (_, text, opened, left) => {
  phone.clipboard = 'kept'
  await useSessionStore().parserShareUlr(text)
  expect([redirect.mock.calls[0]?.[0], phone.clipboard]).toEqual([opened, left])
})
