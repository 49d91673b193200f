import type { TaskCard, TaskTab } from '@contract'
import { $http } from '@/common/api/api'

const PAGE = 10

/** A task as the server knows it now. */
export async function findTask(tab: TaskTab, id: string): Promise<TaskCard | undefined> {
  for (let page = 1; ; page++) {
    const { list = [] } = (await $http.get('/release-custom/my-tasks-list', { tab, page, num: PAGE })).data
    const found = list.find(card => card.id === id)
    if (found || list.length < PAGE)
      return found
  }
}
