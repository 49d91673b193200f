/*
 * Mounts two tab pages and lets both ask for prompts, recording in `shown` which ones get their
 * turn. A prompt stays open until its answer is called.
 */
import { expect, it, vi } from 'vitest'
import { createApp, defineComponent, h } from 'vue'
import PageFrame from '@/phone/PageFrame.vue'
import { livePages, pages } from '@/phone/pages'
import { signIn } from '@/store/modules/chat/testing'
import { useInTurn } from './inTurn'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))

it('prompts come one after the other, and none waits for the page of another', async () => {
  await signIn()
  const shown: string[] = []
  const asks: Record<string, ReturnType<typeof useInTurn>> = {}
  // `useInTurn` needs the page around it, so it is called in the setup of a component that
  // PageFrame shows.
  const page = (route: string) => defineComponent(() => {
    asks[route] = useInTurn()
    return () => ''
  })
  const style = { bar: 'none', title: '', button: '', overlay: false, tab: true, quit: true, native: false, animation: 'none' } as const
  pages.setUp({ table: { home: style, circle: style }, load: async route => page(route), quit() {}, owner: () => '' })
  createApp(() => livePages.value.map(live => h(PageFrame, { key: live.id, page: live }))).mount(document.createElement('div'))
  const ask = (route: string, words: string) => {
    // `done` is only set once the prompt is shown, so the returned function looks it up when
    // called.
    let done = () => {}
    void asks[route]!(() => {
      shown.push(words)
      return new Promise<void>(resolve => done = resolve)
    })
    return () => done()
  }
  // Emptying the list leaves only new prompts for the next call; an empty text rejects, and
  // `waitFor` tries again.
  const seen = () => vi.waitFor(() => shown.splice(0).join() || Promise.reject(new Error('nothing')))

  await pages.switchTab('/home')
  await pages.switchTab('/circle')
  // Home is behind circle now, so this one waits without holding up the other two.
  ask('home', '打个招呼')
  const answer = ask('circle', '开启定位')
  ask('circle', '给个好评')
  expect(await seen()).toBe('开启定位')
  answer()
  expect(await seen()).toBe('给个好评')
})
