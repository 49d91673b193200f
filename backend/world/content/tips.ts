import { circles } from '../circles/circles'
import { tip } from '../tip'
import { contents } from './contents'

/** Ways to propose an idea to one's circle, and to see who has looked at one's latest publication. */
export function contentTip(user_id: string) {
  const circle = circles.find(({ members }) => members.includes(user_id))
  const latest = contents.find(content => content.user_id === user_id)
  return tip([
    ...circle ? [[`给${circle.name}提个点子`, 'subPack/chat/idea/release', `&room_id=${circle.id}`] as const] : [],
    ...latest ? [['谁看过我的发布', 'subPack/chat/room/footprint', `&sid=${latest.id}&label_id=${latest.label_id}`] as const] : [],
  ])
}
