/*
 * Mounts the address page, fills it in as a person would and reads the toast that follows. The
 * server stores an address and then loses its answer, so the tests can tell whether a second
 * attempt makes a duplicate. They also check that a new address does not replace one that was
 * there before.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { createApp, nextTick } from 'vue'
import { server } from '@/common/api/testing'
import { pageKey } from '@/phone/page'
import { ui } from '@/phone/ui'
import addAddress from './addAddress.vue'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))
vi.mock('@/services/places', () => ({ firstPlace: () => ({ address: '杭州市', lat: '30.2', lng: '120.1' }) }))

const lost = () => Promise.reject({ errMsg: 'request:fail' })
const silence = '网络异常，地址可能已经保存，请先查看常用地址'

function open() {
  const place = document.createElement('div')
  const app = createApp(addAddress)
  app.provide(pageKey, { query: {}, listeners: {}, backHandlers: new Set() } as never)
  app.mount(place)
  return {
    close: () => app.unmount(),
    /** What the person is told. */
    async save(detailed: string) {
      const fields = place.querySelectorAll('input')
      ;['陈安', '13800000009', detailed].forEach((text, index) => {
        // Setting `value` from code fires no event, so the page would not notice the text without
        // the next line.
        fields[index]!.value = text
        fields[index]!.dispatchEvent(new Event('input'))
      })
      await nextTick()
      // An old message would end the wait below at once and be taken for the new one.
      ui.toast = undefined
      place.querySelector('form')!.dispatchEvent(new Event('submit'))
      await vi.waitFor(() => expect(ui.toast).toBeTruthy())
      return ui.toast!.title
    },
  }
}

beforeEach(() => {
  setActivePinia(createPinia())
  server.reset()
})

it('an address that was lost is not made again by the next page, and another one is', async () => {
  const stored: object[] = []
  let isOffline = false
  server.answers = {
    get '/home/address-list'() { return isOffline ? lost() : stored },
    get '/home/address-add'() {
      // The address is stored before the connection breaks, so the list holds it although the page
      // hears of a failure.
      stored.push({ id: String(stored.length + 1), ...server.sentTo('/home/address-add').at(-1), default: '0' })
      isOffline = true
      return lost()
    },
  }

  async function write(detailed: string) {
    const page = open()
    const told = await page.save(detailed)
    page.close()
    // The connection is back before the next page opens, which can then read the list.
    isOffline = false
    return [told, stored.length]
  }
  expect(await write('湖滨路9号')).toEqual([silence, 1])
  // The same address is found in the list: success is told, and the count stays at 1.
  expect(await write('湖滨路9号')).toEqual(['操作成功！', 1])
  expect(await write('南山路1号')).toEqual([silence, 2])
})

it('an address that was there already stays when another one is written after it', async () => {
  const known = { name: '陈安', sex: '0', tel: '13800000009', address: '杭州市', lat: '30.2', lng: '120.1', detailed_address: '湖滨路9号', area_code: '86' }
  // A change never gets its answer here, so a success further down cannot come from changing entry
  // 1.
  server.answers = { '/home/address-list': [{ id: '1', ...known }], get '/home/address-mod'() { return lost() } }
  const page = open()
  expect(await page.save('湖滨路9号')).toBe(silence)
  expect(await page.save('南山路1号')).toBe('操作成功！')
  // Just one address is added, the second; the first save sent no `address-add`, as that address
  // was in the list.
  expect(server.sentTo('/home/address-add')).toMatchObject([{ detailed_address: '南山路1号' }])
  page.close()
})
