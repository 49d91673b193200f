import { $http } from '@/common/api/api'
import { persist } from '@/common/feedback'
import { sameId } from '@/common/tool/data'
import { useAction } from '@/common/useAction'
import { pageUrl } from '@/phone/address'
import { events } from '@/phone/events'
import { pages } from '@/phone/pages'
import { chat } from './chat'
import { signedIn } from './signedIn'

declare module '@/phone/events' {
  interface AppEvents {
    /** Without a visit to its room, which tells by itself. */
    circleJoined: []
  }
}

interface Opened { id: string, circle_type?: string, is_member?: string | number }

const entering = useAction(enter, { failure: '数据获取失败' })
const following = useAction(follow)

/** Into a circle's room; some love circles open their matching page instead. `roomOpen` '1' starts with its release form. */
export async function openCircle(circle: Opened, roomOpen = ''): Promise<void> {
  if (signedIn())
    await entering.run(circle, roomOpen)
}

/** Joins a circle, or goes there when its room has to say first what that takes. */
export async function followCircle(circle: Opened, roomOpen = ''): Promise<void> {
  if (signedIn())
    await following.run(circle, roomOpen)
}

async function enter(circle: Opened, roomOpen: string) {
  const room_id = circle.id
  if (sameId(circle.circle_type, 1) && (await $http.get('/circle-love/love-info', { room_id })).data === 'yes')
    return pages.open(pageUrl('/pages/subPack/index/indexFind', { room_id }))
  Object.assign(circle, { unread_prompt: '', ante: '', gift_ante: '' })
  return (await chat()).openChatCircle({ room_id, params: { ...circle, roomOpen } })
}

async function follow(circle: Opened, roomOpen: string) {
  const { data } = await persist(() => $http.post('/circle/follow-circle', { id: circle.id }))
  if (data?.res === 'join')
    return enter(circle, roomOpen)
  Object.assign(circle, { is_member: 1, message_num: 0 })
  events.emit('circleJoined')
}
