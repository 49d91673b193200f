/*
 * Two tips run on fake time, with the login arriving while both timers are still pending.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { effectScope, nextTick, reactive } from 'vue'
import { useUserStore } from '@/store/modules/user'
import { useFollowTip } from './useFollowTip'

it('suggests to follow others, not a guest who turns out to be the person', async () => {
  vi.useFakeTimers()
  setActivePinia(createPinia())
  const scope = effectScope()
  // The scope gives `onScopeDispose` somewhere to register outside a component.
  const of = (user_id: string) => scope.run(() => useFollowTip(() => reactive({ user_id, follow: '0' }) as never, 5000))!
  const [other, own] = [of('1'), of('2')]
  await vi.advanceTimersByTimeAsync(4000)
  useUserStore().SET_USER_INFO({ user_id: '2' })
  await vi.advanceTimersByTimeAsync(1000)
  expect([other.value, own.value]).toEqual([true, false])
  // This tip is already showing, so the watcher has to take it back, which happens by the next
  // tick.
  useUserStore().SET_USER_INFO({ user_id: '1' })
  await nextTick()
  expect(other.value).toBe(false)
  scope.stop()
  vi.useRealTimers()
})
