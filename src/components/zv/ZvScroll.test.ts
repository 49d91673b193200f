/*
 * Checks when the endless list asks for a page and what it says at its end. `open` logs each wish
 * in `asked` and keeps the handle of each page in `loads`, so that a test can answer late. Answers
 * go through the component or through such a handle. A page is asked for 200 ms after its cause,
 * which the fake timers step over.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createApp, h, nextTick, ref } from 'vue'
import ZvScroll from './ZvScroll.vue'

/** Tells the list that its end has come into sight. */
let reachEnd: () => void

beforeEach(() => {
  vi.useFakeTimers()
  // Replaces the browser's observer with one that reports when a test calls `reachEnd`, which
  // belongs to the observer made last.
  vi.stubGlobal('IntersectionObserver', class {
    constructor(seen: (entries: { isIntersecting: boolean }[]) => void) {
      reachEnd = () => seen([{ isIntersecting: true }])
    }

    observe() {}
    unobserve() {}
    disconnect() {}
  })
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
})

function open() {
  const asked: string[] = []
  const loads: { endSuccess: (received: number, more: boolean) => void }[] = []
  const scroll = ref<InstanceType<typeof ZvScroll>>()
  const place = document.createElement('div')
  createApp(() => h(ZvScroll, {
    ref: scroll,
    onRefresh: () => asked.push('refresh'),
    onLoadData: (load) => {
      loads.push(load)
      asked.push(`page ${load.page}`)
    },
  })).mount(place)
  const said = async () => {
    // Lets what is pending settle without bringing the 200 ms any nearer.
    await vi.advanceTimersByTimeAsync(0)
    await nextTick()
    return place.textContent!.trim()
  }
  return { asked, loads, scroll: scroll.value!, said }
}

it('asks for one page at a time, after a refresh for the first', async () => {
  const { asked, scroll, said } = open()
  reachEnd()
  await vi.advanceTimersByTimeAsync(199)
  expect(asked).toEqual(['refresh'])
  await vi.advanceTimersByTimeAsync(1)
  expect(asked).toEqual(['refresh', 'page 1'])
  scroll.endSuccess(10, true)
  expect(await said()).toBe('')

  // Twice in sight within the delay still makes one request.
  reachEnd()
  reachEnd()
  await vi.advanceTimersByTimeAsync(200)
  scroll.endErr()
  expect(await said()).toBe('加载失败，点击重试')
  // After a failure the same page is asked for again, hence 'page 2' twice below. After the last
  // page the end asks for nothing.
  reachEnd()
  await vi.advanceTimersByTimeAsync(200)
  scroll.endSuccess(1, false)
  expect(await said()).toBe('--没有更多了--')
  reachEnd()
  await vi.advanceTimersByTimeAsync(200)
  expect(asked).toEqual(['refresh', 'page 1', 'page 2', 'page 2'])
})

// An empty list says so, and the closing line appears from five rows on; four get neither.
it.each([
  [0, '~ 空空如也 ~'],
  [4, ''],
  [5, '--没有更多了--'],
])('with %i rows in all it says "%s"', async (rows, text) => {
  const { scroll, said } = open()
  await vi.advanceTimersByTimeAsync(200)
  scroll.endSuccess(rows, false)
  expect(await said()).toBe(text)
})

it('begins again without a refresh, and ignores the answer to what it asked before', async () => {
  const { asked, loads, scroll, said } = open()
  await vi.advanceTimersByTimeAsync(200)
  scroll.resetUpScroll()
  // Comes after the reset and before the new request, so it must not count as an empty list.
  scroll.endSuccess(0, false)
  expect(await said()).toBe('')
  await vi.advanceTimersByTimeAsync(200)
  expect(asked).toEqual(['refresh', 'page 1', 'page 1'])
  // The late answer to the first request changes nothing; the same answer through the second
  // handle does.
  loads[0]!.endSuccess(0, false)
  expect(await said()).toBe('')
  loads[1]!.endSuccess(0, false)
  expect(await said()).toBe('~ 空空如也 ~')
})
