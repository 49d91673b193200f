import type { CircleForm } from '@contract'
import { $http } from '@/common/api/api'
import { once } from '@/common/once'
import { newcomer } from '@/services/newcomer'
import { useChatStore } from '@/store/modules/chat'

/** Founds a circle once, and answers with its id. Where no answer came, it stands among the person's own. */
export function useFounding() {
  const chat = useChatStore()
  const rooms = () => chat.roomList.flatMap(({ list }) => list)
  const found = once()
  /** Those that were there before the first try. */
  let before: string[] | undefined

  return async (circle: CircleForm): Promise<{ msg: string, data: string }> => {
    if (!chat.historyLoading)
      await chat.refreshChatData()
    before ??= rooms().map(({ id }) => id)
    const { answer, earlier } = await found(() => $http.post('/circle/operate', { ...circle, code: '1' }), newcomer(rooms, circle.name))
    return answer ?? { msg: earlier ? '刚才已经创建成功' : '创建成功！', data: rooms().find(({ id }) => !before!.includes(id))!.id }
  }
}
