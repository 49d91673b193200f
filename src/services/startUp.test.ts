/*
 * Flips the simulated phone's location switch and shows the app again, expecting the root store to
 * follow both ways.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { phone } from '@/phone/simulate'
import { useRootStore } from '@/store/store'
import { lifecycle } from './startUp'

vi.mock('@/common/api/api', () => import('@/common/api/testing'))

beforeEach(() => setActivePinia(createPinia()))

it('looks at the phone\'s location switch each time the app is shown', async () => {
  const root = useRootStore()
  for (const enabled of [false, true]) {
    phone.location.enabled = enabled
    lifecycle.show()
    // `show` does not wait for the system settings, so the store is polled until it agrees.
    await vi.waitFor(() => expect(root.systemSet.locationEnabled).toBe(enabled))
  }
})
