import type { RealPerson } from '@contract'
import { $http } from '@/common/api/api'

/** How the check of the user's photo stands. 0 may say that it is under review or that nothing was sent: the photo tells. */
export async function readRealPerson(): Promise<{ data: RealPerson }> {
  const { data } = await $http.get('/real-auth/real-person', { code: '1' })
  const { review_status, picture } = data
  return { data: { ...data, review_status: review_status || picture ? String(review_status ?? '') : '' } }
}
