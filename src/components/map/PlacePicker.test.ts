/*
 * Mounts the picker with a mocked map service and goes through a search, a tap, a confirmation and
 * a second search. Two rules are watched: a late answer does not replace what was asked for after
 * it, and a place that has left the list can't be confirmed.
 */
import type { MapPlace } from '@/common/mapService'
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { createApp, nextTick } from 'vue'
import { placesAround, searchPlaces } from '@/common/mapService'
import PlacePicker from './PlacePicker.vue'

vi.mock('@/common/mapService')
vi.mock('./MapCanvas.vue', () => ({ default: { render: () => null } }))

const place = (id: string, name: string): MapPlace => ({ id, name, address: '', longitude: '120.15', latitude: '30.25' })

it('shows what was asked for last and hands over what was tapped', async () => {
  let lateAnswer!: (places: MapPlace[]) => void
  // The places around stay pending until `lateAnswer` is called, which happens after the search
  // has filled the list.
  vi.mocked(placesAround).mockReturnValue(new Promise(resolve => lateAnswer = resolve))
  vi.mocked(searchPlaces).mockResolvedValue([place('1', '断桥'), place('2', '白堤')])
  const close = vi.fn()
  const element = document.createElement('div')
  const pinia = createPinia()
  setActivePinia(pinia)
  createApp(PlacePicker, { latitude: 30.25, longitude: 120.15, onClose: close }).use(pinia).mount(element)
  const confirm = element.querySelector<HTMLButtonElement>('.confirm')!
  expect(confirm.disabled).toBe(true)

  const input = element.querySelector('input')!
  input.value = '桥'
  input.dispatchEvent(new Event('input'))
  await vi.waitFor(() => expect(element.querySelectorAll('.place')).toHaveLength(2))
  lateAnswer([place('', '别处')])
  // A timer runs after the waiting promise callbacks; without this pause the check below could
  // pass before the late answer had been handled.
  await new Promise(resolve => setTimeout(resolve))
  expect(element.textContent).not.toContain('别处')

  // Taps the second place, so a picker that handed over the first by default would fail.
  element.querySelectorAll<HTMLButtonElement>('.place')[1]!.click()
  // The button is enabled only with the next render, and a click on a disabled button does
  // nothing.
  await nextTick()
  confirm.click()
  expect(close).toHaveBeenCalledWith(place('2', '白堤'))

  // What is no longer listed cannot be confirmed either.
  vi.mocked(searchPlaces).mockResolvedValue([place('3', '雷峰塔')])
  input.value = '塔'
  input.dispatchEvent(new Event('input'))
  await vi.waitFor(() => expect(element.textContent).toContain('雷峰塔'))
  expect(confirm.disabled).toBe(true)
})
