import type { CircleForm } from '@contract'
import { $http } from '@/common/api/api'
import { persist } from '@/common/feedback'
import { once } from '@/common/tries'
import { newcomer } from '@/services/newcomer'
import { useChatStore } from '@/store/modules/chat'

/** Founds a circle once, and answers with its id. Where no answer came, it stands among the person's own. */
export function useFounding() {
  const chat = useChatStore()
  const rooms = () => chat.roomList.flatMap(({ list }) => list)
  const found = once()
  /** Those that were there before the first try. */
  let before: string[] | undefined
  /** The name in the last try. */
  let tried: string | undefined
  /** Of one that an earlier tap has founded. */
  let id: string | undefined

  return async (circle: CircleForm): Promise<{ msg: string, data: string }> => {
    if (!id) {
      if (!chat.historyLoading)
        await chat.refreshChatData()
      before ??= rooms().map(({ id }) => id)
      const { answer, earlier } = await found(() => {
        tried = circle.name
        return $http.post('/circle/operate', { ...circle, code: '1' })
      }, newcomer(rooms, circle.name))
      const made = () => rooms().find(({ id, name }) => !before!.includes(id) && name === tried)!.id
      if (!earlier)
        return answer ?? { msg: '创建成功！', data: made() }
      id = made()
    }
    // It gets what has been written since.
    const about = { ...circle, code: '2', id } as const
    await persist(() => $http.post('/circle/operate', about))
    return { msg: '创建成功！', data: id }
  }
}
