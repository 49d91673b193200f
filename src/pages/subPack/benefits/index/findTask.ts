import type { TaskCard, TaskTab } from '@contract'
import { $http } from '@/common/api/api'
import { findRow } from '@/common/usePagedList'

/** A task as the server knows it now. */
export function findTask(tab: TaskTab, id: string): Promise<TaskCard | undefined> {
  return findRow(async page => (await $http.get('/release-custom/my-tasks-list', { tab, page, num: 10 })).data.list ?? [], card => card.id === id)
}
