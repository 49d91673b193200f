import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { createApp, nextTick } from 'vue'
import { server } from '@/common/api/testing'
import { pageKey } from '@/phone/page'
import { ui } from '@/phone/ui'
import addAddress from './addAddress.vue'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))
vi.mock('@/services/places', () => ({ firstPlace: () => ({ address: '杭州市', lat: '30.2', lng: '120.1' }) }))

it('an address that was lost is not made again by the next page, and another one is', async () => {
  setActivePinia(createPinia())
  const stored: object[] = []
  let isOffline = false
  const lost = () => Promise.reject({ errMsg: 'request:fail' })
  server.reset()
  server.answers = {
    get '/home/address-list'() { return isOffline ? lost() : stored },
    get '/home/address-add'() {
      stored.push({ id: String(stored.length + 1), ...server.sentTo('/home/address-add').at(-1), default: '0' })
      isOffline = true
      return lost()
    },
  }

  async function write(detailed: string) {
    const place = document.createElement('div')
    const app = createApp(addAddress)
    app.provide(pageKey, { query: {}, listeners: {}, backHandlers: new Set() } as never)
    app.mount(place)
    const fields = place.querySelectorAll('input')
    ;['陈安', '13800000009', detailed].forEach((text, index) => {
      fields[index]!.value = text
      fields[index]!.dispatchEvent(new Event('input'))
    })
    await nextTick()
    ui.toast = undefined
    place.querySelector('form')!.dispatchEvent(new Event('submit'))
    await vi.waitFor(() => expect(ui.toast).toBeTruthy())
    app.unmount()
    isOffline = false
    return [ui.toast!.title, stored.length]
  }
  const silence = '网络异常，地址可能已经保存，请先查看常用地址'
  expect(await write('湖滨路9号')).toEqual([silence, 1])
  expect(await write('湖滨路9号')).toEqual(['操作成功！', 1])
  expect(await write('南山路1号')).toEqual([silence, 2])
})
