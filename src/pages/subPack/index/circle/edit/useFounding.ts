import type { CircleForm } from '@contract'
import { $http } from '@/common/api/api'
import { sent } from '@/common/feedback'
import { useChatStore } from '@/store/modules/chat'

/** Founds a circle once, and answers with its id. Where no answer came, it stands among the person's own. */
export function useFounding() {
  const chat = useChatStore()
  const rooms = () => chat.roomList.flatMap(({ list }) => list)
  /** Those that were there before the first try. */
  let before: string[] | undefined

  async function find(name: string) {
    await chat.refreshChatData()
    return rooms().find(room => room.name === name && !before!.includes(room.id))?.id
  }

  return async (circle: CircleForm): Promise<{ msg: string, data: string }> => {
    let id = before && await find(circle.name)
    if (id)
      return { msg: '刚才已经创建成功', data: id }
    if (!chat.historyLoading)
      await chat.refreshChatData()
    before ??= rooms().map(({ id }) => id)
    return await sent($http.post('/circle/operate', { ...circle, code: '1' }), async () => !!(id = await find(circle.name))) ?? { msg: '创建成功！', data: id! }
  }
}
