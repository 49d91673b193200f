import type { CircleForm } from '@contract'
import { $http } from '@/common/api/api'
import { persist } from '@/common/feedback'
import { once } from '@/common/once'
import { useChatStore } from '@/store/modules/chat'

/** Founds a circle once, and answers with its id. Where no answer came, it stands among the person's own. */
export function useFounding() {
  const chat = useChatStore()
  const rooms = () => chat.roomList.flatMap(({ list }) => list)
  if (!chat.historyLoading)
    chat.refreshChatData().catch(() => {})

  /** The new circle, once that stands. */
  let id = ''
  const found = once(async ({ name, before }: { name: string, before?: string[] }) => {
    await chat.refreshChatData()
    id = (before && rooms().find(room => room.name === name && !before.includes(room.id))?.id) ?? ''
    return before && !!id
  })

  return async (circle: CircleForm): Promise<{ msg: string, data: string }> => {
    if (!id) {
      const before = chat.historyLoading ? rooms().map(({ id }) => id) : undefined
      const { answer, earlier } = await found({ name: circle.name, before }, () => $http.post('/circle/operate', { ...circle, code: '1' }), 'circle')
      if (!earlier)
        return answer ?? { msg: '创建成功！', data: id }
    }
    // It gets what has been written since.
    await persist(() => $http.post('/circle/operate', { ...circle, code: '2', id }))
    return { msg: '创建成功！', data: id }
  }
}
