/*
 * Mounts the fee review page on a fake server that refuses each decision, and checks which names
 * remain. The server's message and its list are set before each click, so both are in place when
 * the page asks.
 */
import { expect, it, vi } from 'vitest'
import { createApp } from 'vue'
import { server } from '@/common/api/testing'
import { customModal } from '@/common/customModal'
import { pageKey } from '@/phone/page'
import { ui } from '@/phone/ui'
import circleFee from './circleFee.vue'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))

it('what has been decided leaves the list, in the server\'s words; what is refused otherwise stays', async () => {
  vi.spyOn(customModal, 'showModal').mockResolvedValue()
  let waiting = ['1', '2']
  let refusal = {}
  server.reset()
  server.answers = {
    // A getter, so each request gets an answer of its own. A request with a `code` is a decision
    // and is refused; one without it loads the list.
    get '/review/circle-fee'() {
      return 'code' in server.sent.at(-1)![1] ? Promise.reject(refusal) : { list: waiting.map(id => ({ id, name: id, picture: '', reason: '' })) }
    },
  }
  const place = document.createElement('div')
  const app = createApp(circleFee)
  app.provide(pageKey, { query: {}, listeners: {}, backHandlers: new Set() } as never)
  app.mount(place)
  const names = () => [...place.querySelectorAll('h2')].map(({ textContent }) => textContent.trim()).filter(Boolean)
  await vi.waitFor(() => expect(names()).toEqual(['1', '2']))

  async function pass(msg: string, ...left: string[]) {
    refusal = { code: 2001, msg }
    waiting = left
    // Cleared so that the message of the step before can't end the wait below.
    ui.toast = undefined
    ;[...place.querySelectorAll('button')].find(({ textContent }) => textContent.trim() === '通过')!.click()
    await vi.waitFor(() => expect(ui.toast?.title).toBe(msg))
    // Read as soon as the message shows: the list has to be right by then.
    return names()
  }
  expect(await pass('系统繁忙', '1', '2')).toEqual(['1', '2'])
  // The refusal has the same code as the one before. Only the message and the server's list
  // differ.
  expect(await pass('该申请已处理', '2')).toEqual(['2'])
  app.unmount()
})
