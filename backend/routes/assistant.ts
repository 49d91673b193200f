/*
 * Lets those who lead a circle have content written for it. The circle, the user's role and the
 * kind are checked in this order before write is called.
 */
import type { AssistantEndpoints } from '../../contract'
import type { Handlers } from '../handler'
import { contentKind, contentKinds } from '../../contract'
import { refuse } from '../handler'
import { write } from '../world/assistant/writing'
import { leads } from '../world/chat/roles'
import { circleOf } from '../world/circles/circles'

/**
 * Both the labels offered and the check of a sent label use this list, so whatever is offered is
 * accepted.
 */
const written = [contentKind.activity, contentKind.knowledge, contentKind.share]

export const assistant: Handlers<keyof AssistantEndpoints> = {
  'GET /zv-ai/get-label': () => ({ list: written.map(id => ({ id, title: contentKinds[id]!.title })) }),

  'POST /zv-ai/content-release': ({ user, params: { room_id, label_id, user_content = [] } }) => {
    const circle = circleOf(room_id) ?? refuse(2001, '圈子不存在')
    if (!leads('room', circle.id, user.user_id))
      refuse(2001, '您没有权限进行此操作')
    const label = written.find(kind => kind === label_id) ?? refuse(2001, '请选择类型')
    const answer = write(circle, label, user.user_id, user_content)
    // A plain string from write is a message to show; anything else is the finished content.
    return typeof answer === 'string' ? { res: 'info', txt: answer } : { res: 'ok', data: answer }
  },
}
